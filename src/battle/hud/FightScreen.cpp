#include "battle/hud/FightScreen.h"

#include "battle/hud/CharacterSkillPlate.h"
#include "battle/hud/IngameAdReward.h"
#include "battle/hud/StageLimitTimeUI.h"
#include "battle/hud/TotalStatusUI.h"
#include "battle/hud/kzUIBossWarning.h"
#include "battle/hud/kzUICharacterSkill_TimeLine.h"
#include "data/stages/StagesData.h"
#include "engine/templates/Fields.h"

namespace Kazven::UI {

void FightScreen::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefStageLimitTimeUI", RefStageLimitTimeUI)("RefTotalStatusUI", RefTotalStatusUI);
    f("objStageWaveInfoGroup", objStageWaveInfoGroup)("objStageGroup", objStageGroup);
    f("HideBossGroups", HideBossGroups)("RefCharacterSkillPlate", RefCharacterSkillPlate);
    f("refIngameAd", refIngameAd)("RefBossWarning", RefBossWarning);
    f("RefCharacterSkillTimeline", RefCharacterSkillTimeline);
}

void FightScreen::RefreshStageInfo() {
    if (RefStageLimitTimeUI) RefStageLimitTimeUI->SetStageInfo();
    SetBossInfo(true, false, 0, "");
}
void FightScreen::UpdateUI(float dt) {
    if (RefTotalStatusUI) RefTotalStatusUI->UpdateSlider(dt);
}
void FightScreen::SetBossInfo(bool activeGroup, bool activeboss, float totalHp, const std::string& bossName) {
    for (const auto& group : {objStageWaveInfoGroup, objStageGroup})
        if (group) group->SetActive(activeGroup);
    for (const auto& group : HideBossGroups)
        if (group) group->SetActive(!activeboss);
    if (!RefTotalStatusUI) return;
    RefTotalStatusUI->Owner().SetActive(activeboss);
    if (!activeboss) return;
    RefTotalStatusUI->SetMaxHp(static_cast<double>(totalHp));
    if (!bossName.empty()) RefTotalStatusUI->SetBossText(bossName);
}
engine::Task<> FightScreen::ShowBossWarning(int bossID, int bossLv) {
    if (RefBossWarning) co_await RefBossWarning->StartAnimation(bossID, bossLv);
}

void FightScreen::ShowSkill(const std::shared_ptr<Data::Pet>& pet) {
    if (RefCharacterSkillTimeline) RefCharacterSkillTimeline->SetData(pet);
}
void FightScreen::EndSkills() {
    if (RefCharacterSkillTimeline) RefCharacterSkillTimeline->DropQueue();
}
void FightScreen::RefreshBossBuff(const std::shared_ptr<Ingame::_Buff>& buff) {
    if (RefTotalStatusUI) RefTotalStatusUI->RefreshBuffIcon(buff);
}
void FightScreen::RemoveBossBuff(const std::shared_ptr<Ingame::_Buff>& buff) {
    if (RefTotalStatusUI) RefTotalStatusUI->RemoveBuffIcon(buff);
}

void FightScreen::SetInGameAdReward(bool bEnable) {
    if (refIngameAd) refIngameAd->SetBalloonActive(bEnable);
}
void FightScreen::UpdateInGameAdRewardPos() {
    if (refIngameAd) refIngameAd->UpdateBalloonPos();
}

void FightScreen::UpdateLimitTime(float lapTime) {
    const Data::StageInfo* stage = Data::StagesData::Instance()->CurrStageInfo;
    if (stage && RefStageLimitTimeUI)
        RefStageLimitTimeUI->UpdateTime(stage->LIMIT_TIME() - lapTime, stage->LIMIT_TIME());
}

}  // namespace Kazven::UI
