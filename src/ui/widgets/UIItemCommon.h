#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace engine {
class ParticleSystem;
}

namespace Kazven::Data {
struct ItemInfo;
struct MonsterInfo;
class Reward;
}  // namespace Kazven::Data

namespace Kazven::UI {

// One item in its frame, with so many of it. A tap tells what it is. Every part may be missing.
class UIItemCommon : public engine::Component {
public:
    engine::Ref<engine::Image> imgFrame, imgIcon, imgSelect, imgRank;
    std::vector<engine::Ref<engine::Image>> imgStars;
    engine::Ref<engine::Text> textName, textCount;
    engine::Ref<engine::Button> btn;

    void SetItem(int itemID, double count);
    void SetItem(const Data::Reward& reward);
    void SetItem(const Data::ItemInfo& info, double count);
    const Data::ItemInfo* Info() const { return mItemInfo; }
    void SetCountText(const std::string& strCnt);
    void SetSelectedItem(bool bActive);
    void SetBtn(bool bActive);
    void SetActive(bool b) { Owner().SetActive(b); }
    virtual void OnClickItem();

    void Describe(engine::Fields& f) override;

private:
    const Data::ItemInfo* mItemInfo = nullptr;
};

// Shines in the light of its rank.
class UIItemCommon_Vfx final : public UIItemCommon {
public:
    engine::Ref<engine::SceneObject> tfEffect;
    // Templates of the lights, from C to EX; D and no rank use the first.
    engine::Ref<engine::SceneObject> VfxTemplate_C, VfxTemplate_B, VfxTemplate_A, VfxTemplate_S,
        VfxTemplate_SS, VfxTemplate_SSS, VfxTemplate_EX;

    void PlayVfx();
    void Describe(engine::Fields& f) override;

private:
    std::vector<std::pair<const engine::SceneObject*, engine::Ref<engine::ParticleSystem>>> made_;
};

// A monster in its frame.
class UIItemMonsterInfo final : public engine::Component {
public:
    engine::Ref<engine::Image> imgFrame, imgIcon;
    engine::Ref<engine::SceneObject> objBoss;

    void SetItem(const Data::MonsterInfo& info);
    void SetActive(bool b) { Owner().SetActive(b); }
    void OnClickItem();

    void Describe(engine::Fields& f) override;

private:
    const Data::MonsterInfo* mMonsterInfo = nullptr;
};

// Fills a row of cells: those that are there are used again, missing ones are made, the rest hide.
void ShowRewards(const std::vector<Data::Reward>& rewards, engine::SceneObject* parent,
                 engine::SceneObject* cellTemplate);

}  // namespace Kazven::UI
