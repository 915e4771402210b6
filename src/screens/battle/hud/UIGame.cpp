#include "screens/battle/hud/UIGame.h"

#include "battle/core/GameManager.h"
#include "engine/motion/Animator.h"
#include "engine/templates/Fields.h"
#include "foundation/KZLocalization.h"
#include "items/stages/StagesData.h"
#include "screens/battle/hud/CharacterSkillPlate.h"
#include "screens/battle/hud/StageLimitTimeUI.h"
#include "screens/battle/hud/TotalStatusUI.h"
#include "screens/battle/hud/kzUIBossWarning.h"
#include "screens/battle/hud/kzUICharacterSkill_TimeLine.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIGame);

void UIGame::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefMenuAnim", RefMenuAnim)("ObjMenuSliderBtn", ObjMenuSliderBtn)("ObjMenuBtnNoti", ObjMenuBtnNoti);
    f("RefStageLimitTimeUI", RefStageLimitTimeUI)("RefTotalStatusUI", RefTotalStatusUI);
    f("objStageWaveInfoGroup", objStageWaveInfoGroup)("objStageGroup", objStageGroup);
    f("HideContentsGroups", HideContentsGroups)("RefCharacterSkillPlate", RefCharacterSkillPlate);
    f("Test_mode", Test_mode)("RefBossWarning", RefBossWarning);
    f("RefCharacterSkillTimeline", RefCharacterSkillTimeline);
    f.Operation("HandleDungeonFinish", &UIGame::HandleDungeonFinish)
        .Operation("HandleSlider", &UIGame::HandleSlider)
        .Operation("HandleBtnClose", &UIGame::HandleBtnClose)
        .Operation("OnClickRewardList", &UIGame::OnClickRewardList);
}

void UIGame::Awake() {
    if (Test_mode) Test_mode->SetActive(false);
}

void UIGame::Initialize() {
    if (RefTotalStatusUI) RefTotalStatusUI->Clear();
    if (RefBossWarning) RefBossWarning->Owner().SetActive(false);
    if (RefCharacterSkillTimeline) RefCharacterSkillTimeline->Clear();
    if (RefCharacterSkillPlate) RefCharacterSkillPlate->Initialize();
    SetInGameAdReward(false);
}
void UIGame::Clear() {
    if (RefTotalStatusUI) RefTotalStatusUI->Clear();
}

// --- the stage

void UIGame::RefreshStageInfo() {
    if (RefStageLimitTimeUI) RefStageLimitTimeUI->SetStageInfo();
    SetBossInfo(true, false, 0, "");
}
void UIGame::SetBossInfo(bool activeGroup, bool activeboss, float totalHp, const std::string& bossName) {
    for (const auto& group : {objStageWaveInfoGroup, objStageGroup})
        if (group) group->SetActive(activeGroup);
    if (!RefTotalStatusUI) return;
    RefTotalStatusUI->Owner().SetActive(activeboss);
    if (!activeboss) return;
    RefTotalStatusUI->SetMaxHp(static_cast<double>(totalHp));
    if (!bossName.empty()) RefTotalStatusUI->SetBossText(bossName);
}
void UIGame::SetPlayContents(bool isContents) {
    for (const auto& group : HideContentsGroups)
        if (group) group->SetActive(!isContents);
}
engine::Task<> UIGame::ShowBossWarning(int bossID, int bossLv) {
    if (RefBossWarning) co_await RefBossWarning->StartAnimation(bossID, bossLv);
}

void UIGame::UpdateUI(float dt) {
    if (RefTotalStatusUI) RefTotalStatusUI->UpdateSlider(dt);
}
void UIGame::UpdateLimitTime(float lapTime) {
    const Data::StageInfo* stage = Data::StagesData::Instance()->CurrStageInfo;
    if (stage && RefStageLimitTimeUI)
        RefStageLimitTimeUI->UpdateTime(stage->LIMIT_TIME() - lapTime, stage->LIMIT_TIME());
}

}  // namespace Kazven::UI
