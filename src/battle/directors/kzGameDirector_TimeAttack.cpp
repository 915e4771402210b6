#include "battle/directors/kzGameDirector_TimeAttack.h"

#include <algorithm>
#include <limits>
#include <memory>

#include "battle/core/GameManager.h"
#include "battle/hud/FightScreen.h"
#include "battle/hud/TotalStatusUI.h"
#include "battle/hud/kzUITimeAttackTotalDamage.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/damage/Damageable.h"
#include "combatants/units/MonsterBehaviour.h"
#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "engine/input/InputGates.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "online/services/RankingSystemManager.h"
#include "stats/monsters/MonsterInfo.h"
#include "ui/AudioController.h"
#include "ui/MiniLoading.h"

namespace Kazven::Ingame {

using Data::StagesData;

namespace {

constexpr double LayerGrowth = 50;  // each layer of the bar ends at so many times the last end

}  // namespace

void kzGameDirector_TimeAttack::StartStage(const StageStart& start) {
    StagesData& stages = *StagesData::Instance();
    _info = &dynamic_cast<const Data::TimeAttackStageInfo&>(*start.info);
    stages.SetTimeAttackStageInfo(*_info);
    stages.ChallengeStage = false;
    AudioController::PlayBgm(EBGM::TIMEATTACK);
    AudioController::PlaySound(ESFXSound::timeattack);
    if (const auto& season = RankingSystemManager::Instance()->TimeAttackServerData)
        _startSeasonIndex = season->seasonIndex;
    StartLoad(true, stages.timeAttackSaveData->selectDeckType, true);
}

engine::Task<> kzGameDirector_TimeAttack::BeforeLoad() {
    UI::FightScreen* screen = Screen();
    if (!screen || !screen->RefTotalStatusUI) co_return;
    _totalDamageUI = PutOnScreen<UI::kzUITimeAttackTotalDamage>("UITimeAttackTotalDamage",
                                                                *screen->RefTotalStatusUI->Owner().Parent());
    if (_totalDamageUI) _totalDamageUI->Owner().SetActive(false);
}

engine::Task<> kzGameDirector_TimeAttack::LoadWaveInfoChild() {
    const Data::MonsterInfo* boss = co_await PrepareBoss();
    HideBossBar();
    if (!_totalDamageUI) co_return;
    _totalDamageUI->Owner().SetActive(true);
    _totalDamageUI->Init(_maxDamage, boss->Name());
    _totalDamageUI->SetHighStage(false);
}

engine::Task<> kzGameDirector_TimeAttack::StartWaveChild() {
    co_await SpawnBoss(_info->stageIdx + 1);
    Damageable& boss = *RefGameManager->RefMonsterProducer->MonsterBhList.front()->RefDamageable;
    boss.OnTakeDamage.Add([this, self = weak_from_this()](float damage, Damageable&) {
        auto director = self.lock();
        if (director && !IsCleared() && !IsFinishing()) TakeDamage(damage);
    });
}

void kzGameDirector_TimeAttack::TakeDamage(float damage) {
    double counted = static_cast<double>(std::min(damage, std::numeric_limits<float>::max()));
    _totalDamage += counted;
    _damageForUI -= counted;
    while (_maxDamage <= _totalDamage) {
        double end = _maxDamage * LayerGrowth;
        _damageForUI = end - _maxDamage;  // a new layer begins full
        _maxDamage = end;
        if (_totalDamageUI) _totalDamageUI->SetMaxHp(_damageForUI);
    }
    if (!_totalDamageUI) return;
    _totalDamageUI->OnDamage(_totalDamage, _damageForUI);
    const auto& ranking = RankingSystemManager::Instance()->TimeAttackRankingData;
    if (ranking && ranking->requesterScore < _totalDamage) _totalDamageUI->SetHighStage(true);
}

void kzGameDirector_TimeAttack::UpdateWaveChild(float dt) {
    if (_totalDamageUI) _totalDamageUI->UpdateSlider(dt);
    if (LapTime > _info->LIMIT_TIME()) FinishStage(true);
}

// --- the end

void kzGameDirector_TimeAttack::_FinishStage(bool isWin) {
    if (!isWin) return ShowFail("UIContentsFail_TimeAttack");
    const auto& season = RankingSystemManager::Instance()->TimeAttackServerData;
    if (!season) return TimeAttackFinishError("CONTENTS_SERVER_ERROR_TOAST");
    if (season->chaserState != EChaserState::ING) return TimeAttackFinishError("TIMEATTACK_END_ERROR_STATE");
    if (_startSeasonIndex != season->seasonIndex)
        return TimeAttackFinishError("TIME_ATTACK_INVALID_SEASON_INDEX");
    Run(SendScore());
}

// Only what the server has accepted is paid.
engine::Task<> kzGameDirector_TimeAttack::SendScore() {
    auto answer = std::make_shared<std::optional<ScoreAnswer>>();
    {
        MiniLoading::Guard waiting = MiniLoading::BlockInput();
        RankingSystemManager::SendTimeAttackScore(_totalDamage, *_startSeasonIndex,
                                                  [answer](ScoreAnswer came) { *answer = came; });
        while (!*answer) co_await engine::NextFrame();
    }
    if (**answer == ScoreAnswer::WrongSeason)
        co_return TimeAttackFinishError("TIME_ATTACK_INVALID_SEASON_INDEX");
    if (**answer != ScoreAnswer::Accepted) co_return TimeAttackFinishError("CONTENTS_SERVER_ERROR_TOAST");

    Data::ItemsData& items = *Data::ItemsData::Instance();
    items.UseItem(Data::ItemsData::ITEM_ID_TIMEATTACK_TICKET, 1, eItemLogResult::D_PLAY_TIMEATTACK, true);
    StageOutcome outcome;
    outcome.damage = _totalDamage;
    outcome.rewards = _info->ClearRewardArray;
    items.AcquireReward(outcome.rewards, eItemLogResult::I_TIMEATTACK_REWARD);
    BehaviourTracker::Append(EBehaviour::play_timeattack, 1, 0);
    GameManager::ForceSave();
    ShowWin("UIContentsResult_TimeAttack", std::move(outcome));
}

void kzGameDirector_TimeAttack::TimeAttackFinishError(const char* key) {
    StageOutcome outcome;
    outcome.error = KZLocalization::GetConstString(key);
    ShowFail("UIContentsFail_TimeAttackError", std::move(outcome));
}

void kzGameDirector_TimeAttack::EndStage_Win(EStageEndType type) {
    if (type == EStageEndType::Retry)
        RefGameManager->StartStage(EStageType::TimeAttack, {.info = _info});
    else
        ReturnToMainStage(EContents::TimeAttack);
}
void kzGameDirector_TimeAttack::EndStage_Fail() { ReturnToMainStage(EContents::TimeAttack); }

void kzGameDirector_TimeAttack::ClearChild() {
    if (_totalDamageUI) engine::Destroy(_totalDamageUI->Owner());
}

}  // namespace Kazven::Ingame
