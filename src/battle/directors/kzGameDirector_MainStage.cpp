#include "battle/directors/kzGameDirector_MainStage.h"

#include <algorithm>
#include <stdexcept>

#include "battle/core/BackgroundProducer.h"
#include "battle/core/GameManager.h"
#include "battle/core/OuterBattle.h"
#include "battle/hud/FightScreen.h"
#include "battle/hud/StageLimitTimeUI.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/damage/Damageable.h"
#include "combatants/units/MonsterBehaviour.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/data/Numbers.h"
#include "engine/routines/Waits.h"
#include "foundation/Const.h"
#include "foundation/ContainerExtension.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "stats/decks/DeckData.h"
#include "ui/AudioController.h"

namespace Kazven::Ingame {

using Data::StagesData;

namespace {

constexpr float BossBgSpeed = 5;
constexpr float AdRewardSoonest = 600, AdRewardLatest = 900;  // real seconds
constexpr float BetweenGroups = 0.2f;                         // seconds, whatever the game's speed

UI::StageLimitTimeUI* Header(UI::FightScreen* screen) {
    return screen ? screen->RefStageLimitTimeUI.get() : nullptr;
}

// An empty deck counts as one pet, or the boss would come with the first kill.
float KillsForBoss() {
    return static_cast<float>(std::max(Data::DeckData::Instance()->CurrDeck()->Count(), 1)) *
           Const::STAGE_PROGRESS_WAIT_Kill;
}

}  // namespace

void kzGameDirector_MainStage::StartStage(const StageStart& start) {
    StagesData& stages = *StagesData::Instance();
    int frontier = Data::UserData::Instance()->HighestStage() + 1;
    if (stages.CurrStage() > frontier) stages.SetCurrStage(frontier);
    stages.SetMainStageInfo();

    _isBossBattle = stages.ChallengeStage;
    _isStageProgressing =
        !_isBossBattle && !stages.mStage->BossBattle && stages.CurrStageInfo->stageIdx == frontier;
    if (auto* header = Header(Screen()); header && _isStageProgressing) header->UpdateStageProgress(LapTime);
    AudioController::PlayBgm(_isBossBattle ? EBGM::MAIN_STAGE_BOSS : EBGM::MAIN_STAGE);
    CaclAdShowTime();

    BackgroundProducer* background = RefGameManager->RefBgProducer.get();
    bool isNewPlace = background && background->CheckBgChange(stages.CurrStageInfo->bgPrefab);
    StartLoad(start.reload, stages.GetMainStageDeck(), start.reload || isNewPlace);
}

void kzGameDirector_MainStage::SetBgSpeed() {
    kzGameDirector::SetBgSpeed();
    if (RefScollerManager && _isBossBattle) RefScollerManager->SpeedFactor = BossBgSpeed;
}

// --- waves

engine::Task<> kzGameDirector_MainStage::LoadWaveInfoChild() {
    if (_isBossBattle) {
        ShowBossBar(*co_await PrepareBoss());
        co_return;
    }
    HideBossBar();
    const Data::StageGroupInfo* group =
        StagesData::Instance()->GetStageGroupInfo(StagesData::Instance()->CurrStageInfo->group_id);
    if (!group) throw std::runtime_error("the stage has no group of monsters");
    ArrangeWaveInfo(WaveInfo(co_await LoadWaveScript(group->jsonKey)), *group);
}

void kzGameDirector_MainStage::ArrangeWaveInfo(const WaveInfo& script, const Data::StageGroupInfo& group) {
    mWaveInfoList.clear();
    bool hasMonster = false;
    for (const auto& texts : script.Groups) {
        Wave& wave = mWaveInfoList.emplace_back();
        for (const std::string& places : texts) {
            SpawnGroup& together = wave.emplace_back();
            for (const std::string& place : engine::Split(places, ';'))
                together.emplace_back().ParseMove(group.GetRandomMonsterId(), place, 0);
            hasMonster = true;
        }
    }
    if (!hasMonster) throw std::runtime_error("the wave script has no monster");
}

engine::Task<> kzGameDirector_MainStage::StartWaveChild() {
    if (_isBossBattle)
        co_await SpawnBoss(StagesData::Instance()->CurrStageInfo->stageIdx);
    else
        Spawn(SpawnWaves());
    Outer().CheckContentsTuto(EBehaviour::reach_stg);
    if (UI::FightScreen* screen = Screen()) screen->CheckButtonLock();
}

engine::Task<> kzGameDirector_MainStage::SpawnWaves() {
    MonsterProducer& producer = *RefGameManager->RefMonsterProducer;
    while (true) {
        RefGameManager->RestoreDragonAll(true);
        RefGameManager->OnStartWave();
        Wave wave = ContainerExtension::GetRandom(mWaveInfoList);
        while (engine::Get<OuterBattle>().IsPlayingDialogue()) co_await engine::NextFrame();
        for (const SpawnGroup& together : wave) {
            for (const SpawnMonsterInfo& info : together)
                producer.MakeMonster(info,
                                     WhileItRuns([this](MonsterBehaviour& unit) { RemoveMonster(unit); }));
            co_await engine::Seconds(BetweenGroups);
        }
        do co_await engine::NextFrame();
        while (!producer.Empty());
        BehaviourTracker::Append(EBehaviour::clr_wave, 1, 0);
    }
}

void kzGameDirector_MainStage::RemoveMonster(MonsterBehaviour& bh) {
    if (!_isStageProgressing || isStopLabTime) return;
    if (!bh.RefDamageable || bh.RefDamageable->CurrentHp > 0) return;  // taken off the field
    ++_monsterKill;
    if (auto* header = Header(Screen())) header->UpdateStageProgress(_monsterKill);
    if (static_cast<float>(_monsterKill) >= KillsForBoss()) StartBossBattle();
}

void kzGameDirector_MainStage::StartBossBattle() {
    if (!CanFinish()) return;
    StagesData::Instance()->ChallengeStage = true;
    Restart();
    Outer().CheckContentsTuto(EBehaviour::condition_drag);
}

// --- while it is fought

void kzGameDirector_MainStage::CaclAdShowTime() {
    _adRewardShowTime = 0;
    _adRewardTimeCalc = engine::Random::Range(AdRewardSoonest, AdRewardLatest);
}

void kzGameDirector_MainStage::UpdateWaveChild(float dt) {
    StagesData::Instance()->AppendStageClearTime(dt);
    _adRewardShowTime += engine::Time::UnscaledDelta();
    if (UI::FightScreen* screen = Screen(); screen && _adRewardShowTime >= _adRewardTimeCalc) {
        screen->UpdateInGameAdRewardPos();
        screen->SetInGameAdReward(true);
    }
    if (!_isBossBattle) return;
    if (RefGameManager->RefMonsterProducer->Empty()) FinishStage(true);
    if (LapTime > StagesData::Instance()->CurrStageInfo->LIMIT_TIME()) FinishStage(false);
}

// --- the end

void kzGameDirector_MainStage::_FinishStage(bool isWin) {
    StagesData& stages = *StagesData::Instance();
    StageOutcome outcome;
    if (isWin) {
        outcome.rewards = RefGameManager->AddWaveReward();
        stages.ProceedStage();
        GameManager::ForceSave();
        if (UI::FightScreen* screen = Screen()) screen->CheckButtonLock();
    } else {
        if (UI::FightScreen* screen = Screen(); screen && _isBossBattle) screen->BossHasWon();
        if (_isBossBattle && !stages.mStage->BossBattle) {
            stages.mStage->SetBossBattle(true);
            GameManager::ForceSave();
        }
        Data::ItemsData::Instance()->CheckShopLimitProductAll(EBehaviour::condition_fail_by_stg, 0);
    }
    // First: without its screen the next stage begins at once.
    stages.ChallengeStage = false;
    if (isWin)
        ShowWin("UIContentsResult_Main", std::move(outcome));
    else
        ShowFail("UIContentsFail_Main");
}

void kzGameDirector_MainStage::Restart() { RefGameManager->StartStage(EStageType::Main, {.reload = false}); }
void kzGameDirector_MainStage::EndStage_Win(EStageEndType) { Restart(); }
void kzGameDirector_MainStage::EndStage_Fail() { Restart(); }

}  // namespace Kazven::Ingame
