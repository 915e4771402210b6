#include "ui/widgets/UIAcquisition.h"

#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIAcquisition);
ENGINE_COMPONENT(UIAcquisition_Effect);

using Data::Reward;

constexpr float BetweenCells = 0.1f;  // seconds

void UIAcquisition::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TextTitle", TextTitle)("ObjItem", ObjItem)("TfContents", TfContents);
}
void UIAcquisition::SetTitle(bool bUseItem) {
    const char* key = bUseItem ? "UIACQUISITION_TITLE_USEITEM" : "UIACQUISITION_TITLE_REWARD";
    if (TextTitle) TextTitle->SetText(KZLocalization::GetConstString(key));
}
void UIAcquisition::SetRewardInfo(const std::vector<Reward>& rewardArary, bool bUseItem) {
    SetTitle(bUseItem);
    StopRoutine(showing_);
    showing_ = StartRoutine(ShowUI(rewardArary));
}
void UIAcquisition::SetRewardInfo(const std::vector<Data::dReward>& rewardArary, bool bUseItem) {
    SetTitle(bUseItem);
    for (const Reward& reward : rewardArary) AddCell(reward);
}
void UIAcquisition::SetRewardInfo(const std::vector<Reward>& rewardArray, const std::string& title) {
    if (TextTitle) TextTitle->SetText(title);
    for (const Reward& reward : rewardArray) AddCell(reward);
}
void UIAcquisition::AddCell(const Reward& reward) {
    if (reward.id == 0 || !ObjItem) return;
    engine::SceneObject& made = engine::Instantiate(*ObjItem, TfContents.get());
    if (auto* cell = made.GetComponentInChildren<UIItemCommon>(true)) cell->SetItem(reward);
}
engine::Task<> UIAcquisition::ShowUI(std::vector<Reward> rewards) {
    for (const Reward& reward : rewards) {
        if (reward.id == 0) continue;
        co_await engine::Seconds(BetweenCells);
        AddCell(reward);
    }
}

void UIAcquisition_Effect::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("RTContents", RTContents)("ObjItem", ObjItem)("RefSkeleton", RefSkeleton)(
        "RefScrollView", RefScrollView)("RefGrid", RefGrid);
}
void UIAcquisition_Effect::ShowResult(const std::vector<Reward>& res) {
    if (RefSkeleton) RefSkeleton->Play("summon_eff_blue", false);
    resList = res;
}
void UIAcquisition_Effect::OnScaledEnd() {
    if (!resList.empty()) StartRoutine(ShowUI(resList));
}
engine::Task<> UIAcquisition_Effect::ShowUI(std::vector<Reward> rewards) {
    if (!ObjItem || !RefScrollView || !RefGrid) co_return;
    float view = RefScrollView->ViewSize().x, row = -RefGrid->Spacing.x;
    RefScrollView->SetEnabled(false);
    for (const Reward& reward : rewards) {
        co_await engine::Seconds(BetweenCells);
        engine::SceneObject& made = engine::Instantiate(*ObjItem, RTContents.get());
        if (auto* cell = made.GetComponent<UIItemCommon_Vfx>()) {
            cell->SetItem(reward);
            cell->PlayVfx();
        }
        row += RefGrid->CellSize.x + RefGrid->Spacing.x;
        if (row <= view) continue;
        RefScrollView->SetEnabled(true);
        co_await engine::NextFrame();
        RefScrollView->SetOffset({row - view, 0});  // the newest one stays in sight
    }
}

}  // namespace Kazven::UI
