#include "battle/directors/kzGameDirector_GoldDungeon.h"

#include <stdexcept>

#include "battle/core/GameManager.h"
#include "battle/hud/GoldDungeonManager.h"
#include "battle/presentation/VFXController.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/units/MonsterBehaviour.h"
#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "engine/data/Numbers.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "ui/AudioController.h"

namespace Kazven::Ingame {

using Data::StagesData;

namespace {

constexpr int Waves = 5;
constexpr const char* Explosion = "GoldExplosion";

engine::Vec3 ParsePlace(const std::string& entry) {
    std::vector<std::string> parts = engine::Split(entry, ';');
    auto number = [&parts](size_t i) {
        return i < parts.size() ? KZUtils::GetFloatFromString(parts[i]) : 0.0f;
    };
    return {number(0), number(1), 0};
}

}  // namespace

kzGameDirector_GoldDungeon::kzGameDirector_GoldDungeon() = default;
kzGameDirector_GoldDungeon::~kzGameDirector_GoldDungeon() = default;

void kzGameDirector_GoldDungeon::StartStage(const StageStart& start) {
    StagesData& stages = *StagesData::Instance();
    _dungeonInfo = &dynamic_cast<const Data::GoldDungeonInfo&>(*start.info);
    stages.SetGoldDungeonInfo(*_dungeonInfo);
    stages.ChallengeStage = false;
    AudioController::PlayBgm(EBGM::GOLD_DUNGEON);
    StartLoad(true, stages.GoldDungeonInstance->selectDeckType, true);
}

engine::Task<> kzGameDirector_GoldDungeon::BeforeLoad() {
    RefGoldDungeonManager = PutOnScreen<GoldDungeonManager>("GoldDungeonManager", RefGameManager->Owner());
    if (RefGoldDungeonManager) RefGoldDungeonManager->Initialize();
    co_return;
}

// --- waves

engine::Task<> kzGameDirector_GoldDungeon::LoadWaveInfoChild() {
    waves_ =
        std::make_unique<Data::GoldDungeonWaveInfo>(co_await LoadWaveScript(_dungeonInfo->wave_json_name));
    if (waves_->monster_spawn_pool.empty() || waves_->monster_id_pool.empty())
        throw std::runtime_error("the wave script has no monster");
    HideBossBar();
}
engine::Task<> kzGameDirector_GoldDungeon::StartWaveChild() {
    RefGameManager->OnStartWave();
    Spawn(SpawnWaves());
    co_return;
}

engine::Task<> kzGameDirector_GoldDungeon::SpawnWaves() {
    MonsterProducer& producer = *RefGameManager->RefMonsterProducer;
    for (int wave = 0; wave < Waves; ++wave) {
        int monster = KZUtils::GetIntFromString(waves_->GetRandomMonsterID());
        float hpRate = _dungeonInfo->hp_add_rate * static_cast<float>(wave);
        for (const std::string& place : waves_->monster_spawn_pool) {
            bool isMade = producer.MakeGoldDungeonMonster(
                monster, ParsePlace(place), hpRate,
                WhileItRuns([this](MonsterBehaviour& unit) { RemoveMoveMonster(unit); }));
            if (isMade) ++_totalCnt;
            co_await engine::NextFrame();
        }
        while (_totalCnt > 0) co_await engine::NextFrame();
    }
    FinishStage(true);
}

void kzGameDirector_GoldDungeon::RemoveMoveMonster(MonsterBehaviour& bh) {
    --_totalCnt;
    if (IsFinishing()) return;
    ++_totalKill;
    if (VFXController* effects = VFXController::Existing())
        effects->Trigger(Explosion, bh.GetTransform().Position());
    if (RefGoldDungeonManager) RefGoldDungeonManager->SetCount(_totalKill);
}

void kzGameDirector_GoldDungeon::UpdateWaveChild(float) {
    if (LapTime > _dungeonInfo->LIMIT_TIME()) FinishStage(true);
}

// --- the end: also who loses the witch is paid for the kills so far

void kzGameDirector_GoldDungeon::_FinishStage(bool) {
    StagesData& stages = *StagesData::Instance();
    if (RefGoldDungeonManager) RefGoldDungeonManager->IsDoneStage = true;
    StageOutcome outcome;
    outcome.kills = _totalKill;
    outcome.rank = stages.GetGoldDungeonRankRate(_totalKill);
    outcome.rewards = _dungeonInfo->GetClearReward(_totalKill);
    Data::ItemsData::Instance()->AcquireReward(outcome.rewards, eItemLogResult::I_GET_GOLD_DUNGEON_REWARD);
    stages.GoldDungeonInstance->ClearGoldDungeon(_dungeonInfo->stageIdx, _totalKill);
    BehaviourTracker::Append(EBehaviour::play_gold_dg, 1, 0);
    BehaviourTracker::Append(EBehaviour::reach_gold_dungeon, 1, 0);
    ShowWin("UIContentsResult_Gold", std::move(outcome));
}
void kzGameDirector_GoldDungeon::_ForceFinishStage() { ShowFail("UIContentsFail_Exp"); }

void kzGameDirector_GoldDungeon::EndStage_Win(EStageEndType type) {
    if (type == EStageEndType::None) return ReturnToMainStage(EContents::GoldDungeon);
    const Data::GoldDungeonInfo* next =
        type == EStageEndType::Next ? StagesData::Instance()->GetGoldDUngeonInfo(_dungeonInfo->stageIdx + 1)
                                    : _dungeonInfo;
    RefGameManager->StartStage(EStageType::GoldDungeon, {.info = next});
}
void kzGameDirector_GoldDungeon::EndStage_Fail() { ReturnToMainStage(EContents::GoldDungeon); }

void kzGameDirector_GoldDungeon::ClearChild() {
    if (RefGoldDungeonManager) engine::Destroy(RefGoldDungeonManager->Owner());
}

}  // namespace Kazven::Ingame
