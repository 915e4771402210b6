#include "screens/battle/UIPetDamageMeter.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "foundation/KZUtils.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIPetDamageMeterUnit);
ENGINE_COMPONENT(UIPetDamageMeter);

using Ingame::IngameBattleRecorder;
using Ingame::IngameBattleRecorderInfo;

void UIPetDamageMeterUnit::Describe(engine::Fields& f) {
    f("imgCharIcon", imgCharIcon)("imgShare", imgShare)("TextTotalDamage", TextTotalDamage);
    f("TextLvAndName", TextLvAndName);
}
void UIPetDamageMeterUnit::Initialize(const IngameBattleRecorderInfo& info) {
    currCharId = info.CharId;
    auto pet = Data::PetsData::Instance()->PetObjectDic.Get(info.CharId);
    Write(TextLvAndName, engine::Format("Lv. {0} {1}", pet ? pet->Lv : 1, info.PetName));
    Picture(imgCharIcon, UIManager::GetPetIconSprite(info.IconName));
}
void UIPetDamageMeterUnit::UpdateShowDamage(float totalDamage, float most) {
    Write(TextTotalDamage, KZUtils::ConvertDoubleToDisplay(totalDamage));
    if (imgShare) imgShare->FillAmount = most > 0 ? totalDamage / most : 0;
}

void UIPetDamageMeter::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("damageMeterUnit", damageMeterUnit)("startDelay", startDelay)("delay", delay);
    f("BtnTestStart", BtnTestStart)("BtnTestStop", BtnTestStop)("BtnTestDestroy", BtnTestDestroy);
    f.Operation("BtnRecorderStart", &UIPetDamageMeter::BtnRecorderStart)
        .Operation("BtnRecorderStop", &UIPetDamageMeter::BtnRecorderStop)
        .Operation("BtnDestroyDamageMeter", &UIPetDamageMeter::BtnDestroyDamageMeter);
}
void UIPetDamageMeter::OnStart() {
    if (!showing_.IsRunning()) Initialize(EStageType::Main, static_cast<int>(damageMeterUnit.size()));
}
void UIPetDamageMeter::Initialize(EStageType stageType, int showUnitCount) {
    mShowUnitCount = std::min(static_cast<size_t>(std::max(showUnitCount, 0)), damageMeterUnit.size());
    IngameBattleRecorder& recorder = *IngameBattleRecorder::Instance();
    recorder.StartBattleRecorder();
    recorder.StartBattleRecord();
    recorder.InitInfoDic(stageType);
    for (const auto& unit : damageMeterUnit) Show(unit, false);
    StartDamageRankingShow(stageType);
}
void UIPetDamageMeter::StartDamageRankingShow(EStageType stageType) {
    showing_.Stop();
    showing_ = StartRoutine(ShowRanking(stageType));
}
engine::Task<> UIPetDamageMeter::ShowRanking(EStageType stageType) {
    co_await engine::Seconds(static_cast<double>(startDelay));
    while (IngameBattleRecorder::Instance()->GetIsRecorder()) {
        Refresh(stageType);
        co_await engine::Seconds(static_cast<double>(delay));
    }
    Refresh(stageType);
}
void UIPetDamageMeter::Refresh(EStageType stageType) {
    auto ranking = IngameBattleRecorder::Instance()->GetDescendingDic(stageType);
    std::erase_if(ranking, [](const auto& info) { return info->charType == ECharType::Witch; });
    float most = ranking.empty() ? 0 : ranking.front()->GetTotalDamage();
    for (size_t i = 0; i < std::min(mShowUnitCount, ranking.size()); ++i) {
        UIPetDamageMeterUnit* unit = damageMeterUnit[i].get();
        if (!unit) continue;
        if (unit->currCharId != ranking[i]->CharId) unit->Initialize(*ranking[i]);
        unit->UpdateShowDamage(ranking[i]->GetTotalDamage(), most);
        unit->Owner().SetActive(true);
    }
}

void UIPetDamageMeter::StartTest() {
    for (const auto& button : {BtnTestStart, BtnTestStop, BtnTestDestroy}) Show(button, true);
    BtnRecorderStop();
}
void UIPetDamageMeter::BtnRecorderStart() { IngameBattleRecorder::Instance()->StartBattleRecord(); }
void UIPetDamageMeter::BtnRecorderStop() { IngameBattleRecorder::Instance()->StopBattleRecord(); }
void UIPetDamageMeter::BtnDestroyDamageMeter() { IngameBattleRecorder::Instance()->StopBattleRecorder(); }

}  // namespace Kazven::UI
