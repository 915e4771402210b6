#pragma once

#include <memory>

#include "ui/KazvenUI.h"

namespace engine {
class ParticleSystem;
class SkeletonGraphic;
class Text;
}  // namespace engine

namespace Kazven::Data {
class Witch;
}

namespace Kazven::UI {

class CurrencyCost;
class kzUICharacterPower;
class UIWitchManagement2;
class UIWitchManagement_StatGroup;

// One part of the witch's screen.
class UIWitchManagement_GroupBase : public engine::Component {
public:
    virtual void Initialize(UIWitchManagement2& parent, std::shared_ptr<Data::Witch> witchData);
    void SetActive(bool isOn) { Owner().SetActive(isOn); }
    const std::shared_ptr<Data::Witch>& WitchData() const { return mWitchData; }

protected:
    engine::Ref<UIWitchManagement2> mRefParent;
    std::shared_ptr<Data::Witch> mWitchData;
};

// The witch as she looks, and how strong she is.
class UIWitchManagement_WitchGroup final : public UIWitchManagement_GroupBase {
public:
    engine::Ref<kzUICharacterPower> RefCharacterStatus;
    engine::Ref<engine::SkeletonGraphic> SkeletonWitch;
    std::vector<engine::Ref<engine::ParticleSystem>> VfxLevelup_Star, VfxLevelup_Front;  // used in turn

    void Initialize(UIWitchManagement2& parent, std::shared_ptr<Data::Witch> witchData) override;
    void RefreshStat();
    void PlayVfxLevelup();
    void StopAllVfxLevelup();
    void OnClickSkeleton();  // she shows her skill

    void Describe(engine::Fields& f) override;

private:
    size_t mvfxIdx = 0, mvfxIdx_front = 0;
};

// Where the player makes the witch stronger. Gold buys her training.
class UIWitchManagement2 final : public KazvenUI {
public:
    engine::Ref<UIWitchManagement_WitchGroup> RefWitchGroup;
    engine::Ref<UIWitchManagement_StatGroup> RefStatGroup;
    engine::Ref<CurrencyCost> Gold;

    void RefreshStat();
    void PlayVfxLevelup();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void RefreshGold();
};

}  // namespace Kazven::UI
