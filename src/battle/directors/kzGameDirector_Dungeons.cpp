#include "battle/directors/kzGameDirector_Dungeons.h"

#include <utility>

#include "battle/core/GameManager.h"
#include "battle/units/MonsterProducer.h"
#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "engine/routines/Waits.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "ui/AudioController.h"

namespace Kazven::Ingame {

using Data::StagesData;

namespace {

constexpr double FallSeconds = 1;  // until who has lost lies on the ground

ESFXSound SoundOf(EAttr attr) {
    switch (attr) {
        case EAttr::Water: return ESFXSound::attr_water;
        case EAttr::Fire: return ESFXSound::attr_fire;
        case EAttr::Nature: return ESFXSound::attr_nature;
        case EAttr::Light: return ESFXSound::attr_light;
        case EAttr::Dark: return ESFXSound::attr_dark;
        default: return ESFXSound::None;
    }
}

}  // namespace

// --- what they share

engine::Task<> BossDungeonDirector::LoadWaveInfoChild() { ShowBossBar(*co_await PrepareBoss()); }

// Time goes first: a boss who falls when it is over has not been beaten.
void BossDungeonDirector::UpdateWaveChild(float) {
    if (LapTime > CurrentRow().LIMIT_TIME()) FinishStage(false);
    if (RefGameManager->RefMonsterProducer->Empty()) FinishStage(true);
}

// --- attributes

void kzGameDirector_AttrDungeon::StartStage(const StageStart& start) {
    StagesData& stages = *StagesData::Instance();
    const Data::AttrDungeonInfo* row = stages.SetAttrDungeonInfo(start.stage);
    stages.ChallengeStage = false;
    AudioController::PlayBgm(EBGM::ATTR_DUNGEON);
    EAttr attr = row ? row->attribute : EAttr::Water;
    AudioController::PlaySound(SoundOf(attr));
    StartLoad(true, stages.attrDungeonSaveData->selectDeckTypeArray.at(static_cast<size_t>(attr)), true);
}
engine::Task<> kzGameDirector_AttrDungeon::StartWaveChild() { return SpawnBoss(CurrentRow().stageIdx); }

void kzGameDirector_AttrDungeon::_FinishStage(bool isWin) {
    if (!isWin) return ShowFail("UIContentsFail_Attr");
    const auto& row = dynamic_cast<const Data::AttrDungeonInfo&>(CurrentRow());
    StageOutcome outcome;
    outcome.rewards = StagesData::Instance()->attrDungeonSaveData->ClearAttrDungeon();
    BehaviourTracker::Append(EBehaviour::play_attr, 1, 0);
    switch (row.attribute) {
        case EAttr::Water: BehaviourTracker::Append(EBehaviour::reach_attr_dg_water, row.stageIdx, 0); break;
        case EAttr::Fire: BehaviourTracker::Append(EBehaviour::reach_attr_dg_fire, row.stageIdx, 0); break;
        case EAttr::Nature:
            BehaviourTracker::Append(EBehaviour::reach_attr_dg_nature, row.stageIdx, 0);
            break;
        case EAttr::Light: BehaviourTracker::Append(EBehaviour::reach_attr_dg_light, row.stageIdx, 0); break;
        case EAttr::Dark: BehaviourTracker::Append(EBehaviour::reach_attr_dg_dark, row.stageIdx, 0); break;
        default: break;
    }
    GameManager::ForceSave();
    ShowWin("UIContentsResult_Attr", std::move(outcome));
}

void kzGameDirector_AttrDungeon::EndStage_Win(EStageEndType type) {
    Data::AttrDungeonSaveData& record = *StagesData::Instance()->attrDungeonSaveData;
    const Data::AttrDungeonInfo* next = record.currAttrDungeonInfo;
    if (next && type == EStageEndType::Next) next = StagesData::Instance()->GetAttrDungeonInfo(next->nextId);
    if (type == EStageEndType::None || !next) return ReturnToMainStage(EContents::AttrDungeon);
    record.currAttrDungeonInfo = next;
    RefGameManager->StartStage(EStageType::AttrDungeon, {.stage = next->stageId});
}
void kzGameDirector_AttrDungeon::EndStage_Fail() { ReturnToMainStage(EContents::AttrDungeon); }

// --- experience

void kzGameDirector_ExpDungeon::StartStage(const StageStart& start) {
    StagesData& stages = *StagesData::Instance();
    _info = &dynamic_cast<const Data::ExpDungeonInfo&>(*start.info);
    stages.SetExpDungeonInfo(*_info);
    stages.ChallengeStage = false;
    AudioController::PlayBgm(EBGM::EXP_DUNGEON);
    StartLoad(true, stages.ExpDungeonSaveInst->selectDeckType, true);
}
engine::Task<> kzGameDirector_ExpDungeon::StartWaveChild() { return SpawnBoss(_info->stageIdx + 1); }

void kzGameDirector_ExpDungeon::_FinishStage(bool isWin) {
    if (!isWin) return ShowFail("UIContentsFail_Exp");
    BehaviourTracker::Append(EBehaviour::play_exp_dg, 1, 0);
    StageOutcome outcome;
    outcome.rewards = _info->ClearRewardArray;
    StagesData::Instance()->ExpDungeonSaveInst->Clear(*_info);
    BehaviourTracker::Append(EBehaviour::reach_exp_dungeon, 1, 0);
    GameManager::ForceSave();
    ShowWin("UIContentsResult_Exp", std::move(outcome));
}

void kzGameDirector_ExpDungeon::EndStage_Win(EStageEndType type) {
    if (type == EStageEndType::None) return ReturnToMainStage(EContents::ExpDungeon);
    const StagesData& stages = *StagesData::Instance();
    const Data::ExpDungeonInfo* next =
        type == EStageEndType::Next ? stages.GetExpDungeonInfo(stages.ExpDungeonSaveInst->currStage + 1)
                                    : _info;
    RefGameManager->StartStage(EStageType::ExpDungeon, {.info = next});
}
void kzGameDirector_ExpDungeon::EndStage_Fail() { ReturnToMainStage(EContents::ExpDungeon); }

// --- the witch's trial

void kzGameDirector_StepupDungeon::StartStage(const StageStart& start) {
    StagesData& stages = *StagesData::Instance();
    stages.SetWitchStepupDungeonInfo(dynamic_cast<const Data::WitchStepupDungeonInfo&>(*start.info));
    stages.ChallengeStage = false;
    StartLoad(true, Data::WitchsData::Instance()->CurrentWitch()->SelectDeckType, true);
}
engine::Task<> kzGameDirector_StepupDungeon::LoadWaveInfoChild() { boss_ = co_await PrepareBoss(); }
engine::Task<> kzGameDirector_StepupDungeon::StartWaveChild() {
    ShowBossBar(*boss_);
    MakeBoss();
    co_return;
}

// The step is taken before anything is shown: whatever becomes of the result, the trial was won.
void kzGameDirector_StepupDungeon::_FinishStage(bool isWin) {
    RefGameManager->ClearBulletAll();
    Run(HoldBattle());
    if (!isWin) return ShowFail("UIContentsResult_Fail");
    StageOutcome outcome;
    outcome.rewards = dynamic_cast<const Data::WitchStepupDungeonInfo&>(CurrentRow()).rewardArray;
    for (const Data::Reward& reward : outcome.rewards)
        Data::ItemsData::Instance()->AcquireReward(reward,
                                                   eItemLogResult::I_GET_WITCH_STEPUP_DUNGEON_CLEAR_REWARD);
    Data::WitchsData::Instance()->CurrentWitch()->StepupWitch();
    Data::GlobalBuffManager::Instance()->ComputeWitchSkinBuffRuntime();
    GameManager::ForceSave();
    ShowWin("UIContentsResult", std::move(outcome));
}

// The result waits for the player. Until then nobody is hurt, but who has fallen is seen falling.
engine::Task<> kzGameDirector_StepupDungeon::HoldBattle() {
    co_await engine::Seconds(FallSeconds);
    isHolding_ = true;
    RefGameManager->PauseGame2();
}
void kzGameDirector_StepupDungeon::ClearChild() {
    if (std::exchange(isHolding_, false)) RefGameManager->ResumeGame2();
}

void kzGameDirector_StepupDungeon::Leave() {
    const Data::WitchsData& witches = *Data::WitchsData::Instance();
    bool hasNext = !witches.IsMaxWitchStep(witches.CurrentWitch()->WitchStep + 1);
    if (hasNext && !RefGameManager->isReserveUI()) GameManager::AddReserveUI(EContents::WitchStepup);
    RefGameManager->StartGame();
}

}  // namespace Kazven::Ingame
