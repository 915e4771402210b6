#include "battle/directors/kzGameDirector_Tower.h"

#include <stdexcept>

#include "battle/core/GameManager.h"
#include "battle/hud/FightScreen.h"
#include "battle/hud/kzUITowerClearCondition.h"
#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/units/MonsterBehaviour.h"
#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/Const.h"
#include "foundation/ContainerExtension.h"
#include "ui/AudioController.h"

namespace Kazven::Ingame {

using Data::StagesData;

namespace {

Data::TowerSaveData& Record() { return *StagesData::Instance()->towerSaveData; }

}  // namespace

void kzGameDirector_Tower::StartStage(const StageStart& start) {
    StagesData& stages = *StagesData::Instance();
    _buffStack = start.buffStack;
    stages.SetTowerStageInfo(start.stage);
    stages.ChallengeStage = false;
    _info = dynamic_cast<const Data::TowerStageInfo*>(stages.CurrStageInfo);
    AudioController::PlayBgm(EBGM::TOWER);
    AudioController::PlaySound(ESFXSound::tower);
    StartLoad(true, Record().selectDeckType, true);
}

bool kzGameDirector_Tower::IsBossFloor() const { return _info->eClearType == ETowerClearType::Boss_Kill; }

engine::Task<> kzGameDirector_Tower::BeforeLoad() {
    if (!_info) throw std::runtime_error("the tower has no such floor");
    if (!Screen() || IsBossFloor() || _info->eClearType == ETowerClearType::NONE) co_return;
    _conditionUI = PutOnScreen<UI::kzUITowerClearCondition>("UITowerClearCondition", Screen()->Owner());
    if (!_conditionUI) co_return;
    _conditionUI->Owner().SetAsFirstSibling();
    _conditionUI->SetData(*this);
}

// --- waves

engine::Task<> kzGameDirector_Tower::LoadWaveInfoChild() {
    if (IsBossFloor()) {
        ShowBossBar(*co_await PrepareBoss());
        co_return;
    }
    HideBossBar();
    const Data::StageGroupInfo* group = StagesData::Instance()->GetStageGroupInfo(_info->group_id);
    if (!group) throw std::runtime_error("the floor has no group of monsters");
    ArrangeWaveInfo(WaveInfo(co_await LoadWaveScript(group->jsonKey)), *group);
}

void kzGameDirector_Tower::ArrangeWaveInfo(const WaveInfo& script, const Data::StageGroupInfo& group) {
    bool hasMonster = false;
    for (const auto& places : script.Groups) {
        Wave& wave = mWaveInfoList.emplace_back();
        for (const std::string& place : places) wave.emplace_back(group.GetRandomMonsterId(), place, 0);
        hasMonster = hasMonster || !wave.empty();
    }
    if (!hasMonster) throw std::runtime_error("the wave script has no monster");
}

engine::Task<> kzGameDirector_Tower::StartWaveChild() {
    // Of attack, defence, hit points and recovery.
    float help = static_cast<float>(_buffStack) * Const::TOWER_BUFF_VALUE;
    for (const auto& unit : RefGameManager->RefCharacterProducer->CharacterBhList) {
        if (!unit || help <= 0) continue;
        Data::StatusRate& rates = unit->BuffStatusRate;
        for (float* rate : {&rates.AtkRate, &rates.DefRate, &rates.HpRate, &rates.RecoveryRate})
            *rate += help;
    }
    if (IsBossFloor()) {
        co_await SpawnBoss(_info->stageIdx);
    } else {
        RefGameManager->OnStartWave();
        Spawn(SpawnWaves());
    }
}

bool kzGameDirector_Tower::MakeUnit(const SpawnMonsterInfo& info) {
    return RefGameManager->RefMonsterProducer->MakeTowerMonster(info);
}

// The monsters of a wave show up one a frame.
engine::Task<> kzGameDirector_Tower::SpawnWaves() {
    MonsterProducer& producer = *RefGameManager->RefMonsterProducer;
    while (true) {
        for (const SpawnMonsterInfo& info : ContainerExtension::GetRandom(mWaveInfoList)) {
            bool isMade = producer.MakeTowerMonster(
                info, WhileItRuns([this](MonsterBehaviour& unit) { RemoveMoveMonster(unit); }));
            if (isMade) ++_totalCnt;
            co_await engine::NextFrame();
        }
        do co_await engine::NextFrame();
        while (_totalCnt > 0);
    }
}

void kzGameDirector_Tower::RemoveMoveMonster(MonsterBehaviour&) {
    --_totalCnt;
    if (IsFinishing()) return;
    ++_totalKill;
    if (_conditionUI && _info->eClearType == ETowerClearType::Count_Kill) _conditionUI->Refresh();
}

void kzGameDirector_Tower::UpdateWaveChild(float) {
    if (LapTime > _info->LIMIT_TIME()) FinishStage(_info->eClearType == ETowerClearType::Time_Survival);
    if (_info->eClearType == ETowerClearType::Count_Kill && _totalKill >= _info->target_kill_count)
        FinishStage(true);
    if (IsBossFloor() && RefGameManager->RefMonsterProducer->Empty()) FinishStage(true);
}

// --- the end

void kzGameDirector_Tower::_FinishStage(bool isWin) {
    if (!isWin) {
        Record().TowerBuffStackUp();
        return ShowFail("UIContentsFail_Tower");
    }
    if (_info->stageIdx == Record().totalClear + 1) Record().TowerClear(*_info);
    BehaviourTracker::Append(EBehaviour::reach_tower, _info->stageIdx, 0);
    StageOutcome outcome;
    outcome.rewards = _info->ClearRewardArray;
    ShowWin("UIContentsResult_Tower", std::move(outcome));
}

void kzGameDirector_Tower::EndStage_Win(EStageEndType type) {
    if (type == EStageEndType::Next)
        RefGameManager->StartStage(EStageType::Tower,
                                   {.stage = Record().totalClear + 1, .buffStack = Record().buffStack});
    else
        ReturnToMainStage(EContents::Tower);
}
void kzGameDirector_Tower::EndStage_Fail() { ReturnToMainStage(EContents::Tower); }

void kzGameDirector_Tower::ClearChild() {
    if (_conditionUI) engine::Destroy(_conditionUI->Owner());
}

}  // namespace Kazven::Ingame
