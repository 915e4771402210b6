#include "battle/core/BackgroundProducer.h"
#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector_Dungeons.h"
#include "battle/directors/kzGameDirector_GoldDungeon.h"
#include "battle/directors/kzGameDirector_MainStage.h"
#include "battle/directors/kzGameDirector_TimeAttack.h"
#include "battle/directors/kzGameDirector_Tower.h"
#include "battle/hud/CharacterSkillPlate.h"
#include "battle/hud/FightScreen.h"
#include "battle/hud/kzUICharacterSkill_TimeLine.h"
#include "battle/presentation/DamageTextController.h"
#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/shields/ShieldPool.h"
#include "combatants/units/CharacterBehaviour.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/routines/Waits.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "items/inventory/ItemsData.h"
#include "stats/decks/DeckData.h"

namespace Kazven::Ingame {

namespace {

std::shared_ptr<kzGameDirector> MakeDirector(EStageType type) {
    switch (type) {
        case EStageType::Main: return std::make_shared<kzGameDirector_MainStage>();
        case EStageType::Tower: return std::make_shared<kzGameDirector_Tower>();
        case EStageType::AttrDungeon: return std::make_shared<kzGameDirector_AttrDungeon>();
        case EStageType::WitchStepupDungeon: return std::make_shared<kzGameDirector_StepupDungeon>();
        case EStageType::GoldDungeon: return std::make_shared<kzGameDirector_GoldDungeon>();
        case EStageType::ExpDungeon: return std::make_shared<kzGameDirector_ExpDungeon>();
        case EStageType::TimeAttack: return std::make_shared<kzGameDirector_TimeAttack>();
    }
    throw std::invalid_argument("there is no such mode");
}

}  // namespace

bool GameManager::StartStage(EStageType type, const StageStart& start) {
    if (RefCurrentDirector && !RefCurrentDirector->isDoneLoad) {
        KZUtils::Tell("WAIT_STAGE_LOADING");
        return false;
    }
    previous_ = std::exchange(RefCurrentDirector, MakeDirector(type));
    if (previous_) RefCurrentDirector->Follow(*previous_);
    if (RefUIGame) RefUIGame->SetInGameAdReward(false);
    RefCurrentDirector->RefGameManager = this;
    RefCurrentDirector->StartStage(start);
    if (RefUIGame) {
        RefUIGame->UpdateLimitTime(RefCurrentDirector->LapTime);
        if (RefUIGame->RefCharacterSkillTimeline) RefUIGame->RefCharacterSkillTimeline->Clear();
    }
    return true;
}
void GameManager::StartGame() { StartStage(EStageType::Main, {.reload = true}); }
bool GameManager::CheckStartStage() const { return RefCurrentDirector && RefCurrentDirector->isDoneLoad; }
bool GameManager::isContentsBlock() const { return !RefCurrentDirector || RefCurrentDirector->isContents(); }

void GameManager::FailStage() {
    if (RefCurrentDirector) RefCurrentDirector->FinishStage(false);
}
void GameManager::CheckDragonDead(bool isLordDead) {
    if (isLordDead && !Stop && CheckStartStage()) FailStage();
}

void GameManager::StopGame() {
    Stop = true;
    if (RefCurrentDirector) RefCurrentDirector->StopWave();
    SetDragonStateAll(EDragonState::Wait);
}
void GameManager::ClearGame() {
    ClearBulletAll();
    if (RefUIGame) RefUIGame->Clear();
    if (RefBgProducer) RefBgProducer->Clear();
    if (RefCharacterProducer) RefCharacterProducer->ClearDragon();
    if (RefMonsterProducer) RefMonsterProducer->ClearMonsterAll();
    if (RefDTController) RefDTController->ReturnToPoolAll();
}
void GameManager::ForceClear() {
    StopGame();
    ClearGame();
}
void GameManager::ClearBulletAll() {
    engine::Get<BulletPools>().ReturnAll();
    engine::Get<ShieldPools>().ReturnAll();
}
float GameManager::ClearObjectPool() {
    float deaths = RefMonsterProducer ? RefMonsterProducer->ClearMonsterAll() : 0;
    if (RefMonsterProducer && RefMonsterProducer->CommonBulletPool)
        RefMonsterProducer->CommonBulletPool->ClearPool();
    for (const auto& container : FlushingTransformArray)
        if (container) OtherExtension::DestroyAllChild(*container);
    return deaths;
}

engine::Task<bool> GameManager::LoadSelectDeckDragonAll(Data::EDeckType selectDeck) {
    Data::DeckData::Instance()->LoadDeck(selectDeck);
    RefCharacterProducer->PrepareLoad(selectDeck);
    co_await engine::NextFrame();
    bool stands = co_await RefCharacterProducer->LoadWitch();
    if (!stands) co_return false;
    co_await RefCharacterProducer->LoadSelectDeckDragon(selectDeck);
    if (RefUIGame && RefUIGame->RefCharacterSkillPlate) RefUIGame->RefCharacterSkillPlate->Initialize();
    co_await engine::NextFrame();
    co_return true;
}

std::vector<Data::Reward> GameManager::AddWaveReward() {
    const Data::StageInfo& row = *Data::StagesData::Instance()->CurrStageInfo;
    std::vector<Data::Reward> rewards = row.ClearRewardArray;
    if (row.stageType == EStageType::Main) RefreshDelegate();
    Data::ItemsData::Instance()->AcquireReward(rewards, eItemLogResult::UNKNOWN, false, Data::Caps::Apply,
                                               true);
    Data::UserData::Instance()->SaveData();
    return rewards;
}

}  // namespace Kazven::Ingame
