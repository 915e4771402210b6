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

class kzUICharacterPower;
class UITab_2;
class UIWitchManagement2;
class UIWitchManagement_EquipGroup;
class UIWitchManagement_SkinGroup;
class UIWitchManagement_StatGroup;
class UIWitchManagement_StepupGroup;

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
    engine::Ref<engine::Text> TextName;
    engine::Ref<kzUICharacterPower> RefCharacterStatus;
    engine::Ref<engine::SkeletonGraphic> SkeletonWitch;
    std::vector<engine::Ref<engine::ParticleSystem>> VfxLevelup_Star, VfxLevelup_Front;  // used in turn

    void Initialize(UIWitchManagement2& parent, std::shared_ptr<Data::Witch> witchData) override;
    void RefreshStat();
    void RefreshSkeleton();
    void PlayVfxLevelup();
    void StopAllVfxLevelup();
    void SetHeight(float height);
    void OnClickSkeleton();    // she shows her skill
    void OnClickShowDetail();  // where her strength comes from

    void Describe(engine::Fields& f) override;

private:
    size_t mvfxIdx = 0, mvfxIdx_front = 0;
};

// Where the player makes the witch stronger: training, books, staffs, her next step, her looks.
class UIWitchManagement2 final : public KazvenUI {
public:
    engine::Ref<UITab_2> RefTab;
    engine::Ref<UIWitchManagement_WitchGroup> RefWitchGroup;
    engine::Ref<UIWitchManagement_StatGroup> RefStatGroup;
    engine::Ref<UIWitchManagement_EquipGroup> RefEquipGroup;
    engine::Ref<UIWitchManagement_StepupGroup> RefStepupGroup;
    engine::Ref<UIWitchManagement_SkinGroup> RefSkinGroup;

    static int GetTab(EContents type);
    void Initialize(int forceSelect);
    void SetWitchGroup(bool isOn);

    void ShowWitchStat();
    void ShowEquipment_Book();
    void ShowEquipment_Staff();
    void ShowStepeup();
    void ShowSkin();

    // For the parts, after something has changed: her strength, and what can be done in each tab.
    void RefreshStat();
    void PlayVfxLevelup();
    void RefreshWitchSkeleton();

    void OnStart() override;
    void OnGotoContents(EContents contents) override { Initialize(GetTab(contents)); }
    void Describe(engine::Fields& f) override;

private:
    struct TabOf;
    static const std::vector<TabOf>& Tabs();
    bool Enter(int tab);  // false when it is locked
    void CheckLocks();
    void RefreshTabNoti();

    std::shared_ptr<Data::Witch> mWitchData;
    int mSelectTab = 0;
};

}  // namespace Kazven::UI
