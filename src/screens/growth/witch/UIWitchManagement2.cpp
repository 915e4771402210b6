#include "screens/growth/witch/UIWitchManagement2.h"

#include "data/profile/WitchsData.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "items/inventory/ItemsData.h"
#include "screens/growth/witch/UIWitchManagement_StatGroup.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/StatWidgets.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement2);
ENGINE_COMPONENT(UIWitchManagement_WitchGroup);

using Data::ItemsData;

void UIWitchManagement_GroupBase::Initialize(UIWitchManagement2& parent, std::shared_ptr<Data::Witch> witchData) {
    mRefParent = parent;
    mWitchData = std::move(witchData);
}

// --- the screen

void UIWitchManagement2::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefWitchGroup", RefWitchGroup)("RefStatGroup", RefStatGroup)("Gold", Gold);
}
void UIWitchManagement2::OnStart() {
    std::shared_ptr<Data::Witch> witch = Data::WitchsData::Instance()->CurrentWitch();
    if (RefWitchGroup) RefWitchGroup->Initialize(*this, witch);
    if (RefStatGroup) RefStatGroup->Initialize(*this, witch);
    ItemsData::Instance()->RegisterItemCB(ItemsData::ITEM_ID_GOLD, *this, [this](Data::Item&) { RefreshGold(); });
    RefreshGold();
}
void UIWitchManagement2::RefreshGold() {
    if (Gold)
        Gold->SetItemCount(ItemsData::ITEM_ID_GOLD, ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_GOLD));
}
void UIWitchManagement2::RefreshStat() {
    if (RefWitchGroup) RefWitchGroup->RefreshStat();
}
void UIWitchManagement2::PlayVfxLevelup() {
    if (RefWitchGroup) RefWitchGroup->PlayVfxLevelup();
}

// --- the witch

namespace {

constexpr float CalmPace = 0.7f;

void PlayNext(const std::vector<engine::Ref<engine::ParticleSystem>>& effects, size_t& next) {
    if (effects.empty()) return;
    engine::SceneObject& effect = effects[next % effects.size()]->Owner();
    effect.SetActive(false);
    effect.SetActive(true);
    next = (next + 1) % effects.size();
}

}  // namespace

void UIWitchManagement_WitchGroup::Describe(engine::Fields& f) {
    f("RefCharacterStatus", RefCharacterStatus)("SkeletonWitch", SkeletonWitch);
    f("VfxLevelup_Star", VfxLevelup_Star)("VfxLevelup_Front", VfxLevelup_Front);
    f.Operation("OnClickSkeleton", &UIWitchManagement_WitchGroup::OnClickSkeleton);
}
void UIWitchManagement_WitchGroup::Initialize(UIWitchManagement2& parent, std::shared_ptr<Data::Witch> witchData) {
    UIWitchManagement_GroupBase::Initialize(parent, std::move(witchData));
    RefreshStat();
    if (SkeletonWitch) SkeletonWitch->TimeScale = CalmPace;
    StopAllVfxLevelup();
}
void UIWitchManagement_WitchGroup::RefreshStat() {
    if (mWitchData && RefCharacterStatus) RefCharacterStatus->SetStatus_ConvertString(*mWitchData);
}
void UIWitchManagement_WitchGroup::PlayVfxLevelup() {
    PlayNext(VfxLevelup_Star, mvfxIdx);
    PlayNext(VfxLevelup_Front, mvfxIdx_front);
}
void UIWitchManagement_WitchGroup::StopAllVfxLevelup() {
    for (const auto* effects : {&VfxLevelup_Star, &VfxLevelup_Front})
        for (const auto& effect : *effects) effect->Owner().SetActive(false);
}
void UIWitchManagement_WitchGroup::OnClickSkeleton() {
    if (!SkeletonWitch) return;
    SkeletonWitch->Play("Skill", false);
    SkeletonWitch->Queue("Pose", true);
}

}  // namespace Kazven::UI
