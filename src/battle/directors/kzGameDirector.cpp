#include "battle/directors/kzGameDirector.h"

#include <stdexcept>
#include <utility>

#include "battle/core/BackgroundProducer.h"
#include "battle/core/GameManager.h"
#include "battle/core/OuterBattle.h"
#include "battle/hud/FightScreen.h"
#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/units/CharacterBehaviour.h"
#include "combatants/units/MonsterPool.h"
#include "combatants/units/WitchBehaviour.h"
#include "data/framework/ResHelper.h"
#include "data/stages/StagesData.h"
#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Graphic.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/monsters/MonstersData.h"
#include "ui/ScreenFader.h"
#include "ui/UIManager.h"

namespace Kazven::Ingame {

namespace {

constexpr const char* BossPlace = "P36";
constexpr float OutcomeFade = 0.2f;  // seconds; where no cover hides it

}  // namespace

const Data::StageInfo& kzGameDirector::CurrentRow() {
    const Data::StageInfo* row = Data::StagesData::Instance()->CurrStageInfo;
    if (!row) throw std::runtime_error("no stage is chosen");
    return *row;
}

UI::FightScreen* kzGameDirector::Screen() {
    GameManager* game = GameManager::Existing();
    return game ? game->RefUIGame.get() : nullptr;
}

engine::Routine kzGameDirector::Run(engine::Task<> routine) {
    std::erase_if(routines_, [](const engine::Routine& one) { return !one.IsRunning(); });
    engine::Routine running = RefGameManager->StartRoutine(std::move(routine));
    routines_.push_back(running);
    return running;
}
void kzGameDirector::Spawn(engine::Task<> routine) { _spawn = Run(std::move(routine)); }

// --- loading

void kzGameDirector::StartLoad(bool isReloadPet, int deckType, bool fade) {
    Run(Load(isReloadPet, deckType, fade));
}

engine::Task<> kzGameDirector::Load(bool isReloadPet, int deckType, bool fade) {
    // The code that has started the stage comes to the end of its own step first.
    co_await engine::NextFrame();
    std::string failure;
    try {
        co_await LoadStage(isReloadPet, deckType, fade);
    } catch (const std::exception& error) {
        failure = error.what();
    }
    if (!failure.empty()) {
        FailLoad(failure);
        co_await ScreenFader::FadeSceneIn();
    }
}

engine::Task<> kzGameDirector::LoadStage(bool isReloadPet, int deckType, bool fade) {
    GameManager& game = *RefGameManager;
    game.SetDragonStateAll(EDragonState::Wait);
    fade = fade && !game.SleepMode;  // nobody sees the field
    if (fade) co_await ScreenFader::FadeSceneOut(ScreenFader::FadeType::Black);
    TakeDownOutcome(fade ? 0 : OutcomeFade);
    co_await BeforeLoad();
    if (UI::FightScreen* screen = Screen()) screen->RefreshStageInfo();

    float deaths = game.ClearObjectPool();
    game.ClearBulletAll();
    if (!isReloadPet) game.RestoreDragonAll(false);
    if (fade)
        engine::Get<MonsterPools>().ReturnAll();  // nobody sees them leave
    else if (deaths > 0)
        co_await engine::Seconds(deaths);

    co_await ShowBackground();
    SetBgSpeed();
    if (isReloadPet) {
        game.RefCharacterProducer->ClearDragon();
        bool stands = co_await game.LoadSelectDeckDragonAll(static_cast<Data::EDeckType>(deckType));
        if (!stands) throw std::runtime_error("the witch could not be made");
    }
    game.SetCharacterCoolMax();

    co_await LoadWaveInfoChild();
    engine::Get<OuterBattle>().SetActiveFloatingBtn(!isContents());
    if (UI::FightScreen* screen = Screen()) screen->SetPlayContents(isContents());
    isPrepared = true;
    if (fade) co_await ScreenFader::FadeSceneIn();

    game.ResetlordNormalAttackCount();
    game.StartActAllBehaviours();
    game.OnStartStage();
    co_await StartWaveChild();
    isDoneStart = true;
    game.SetDragonStateAll(EDragonState::Attack);
    mCurrWaveState = EWaveState::Running;
    isDoneLoad = true;
}

void kzGameDirector::TakeDownOutcome(float seconds) {
    auto* sheet = _objResultPopup ? _objResultPopup->GetComponent<engine::WidgetGroup>() : nullptr;
    if (!sheet) return engine::Destroy(_objResultPopup);
    engine::Tween::To(*sheet, sheet->Alpha, 0, seconds).OnComplete([sheet] {
        engine::Destroy(sheet->Owner());
    });
}
engine::Task<> kzGameDirector::ShowBackground() {
    BackgroundProducer* producer = RefGameManager->RefBgProducer.get();
    if (!producer) co_return;
    const std::string& wanted = CurrentRow().bgPrefab;
    if (producer->CheckBgChange(wanted)) {
        producer->Clear();
        co_await producer->MakeStageBg(wanted);
    }
    RefScollerManager = producer->currentManager;
}
void kzGameDirector::SetBgSpeed() {
    if (RefScollerManager) RefScollerManager->SpeedFactor = 1;
}

// Nobody may be locked out: another stage can be started at once, and a content goes back to the main stage. So
// does a boss, who then comes only when he is called.
void kzGameDirector::FailLoad(const std::string& reason) {
    engine::Log::Error("kzGameDirector", "the stage does not load: " + reason);
    KZUtils::PopupError(eERROR_CODE::FAIL_POOLING_MONSTER);
    _isFinishStage = true;
    isPrepared = isDoneLoad = true;
    Data::StagesData& stages = *Data::StagesData::Instance();
    bool wasBoss = std::exchange(stages.ChallengeStage, false);
    if (wasBoss) stages.mStage->SetBossBattle(true);
    if (wasBoss || isContents()) RefGameManager->StartGame();
}

// --- the boss

engine::Task<const Data::MonsterInfo*> kzGameDirector::PrepareBoss() {
    int id = CurrentRow().boss;
    if (id == 0) throw std::runtime_error("the stage has no boss");
    const Data::MonsterInfo& boss = Data::MonstersData::Instance()->FindTableInfo(id);
    MonsterProducer& producer = *RefGameManager->RefMonsterProducer;
    if (boss.isBoss && !producer.checkExistPool(boss.prefab))
        co_await producer.PrePoolingMonster(boss.prefab);
    mBossWave = SpawnMonsterInfo(id, BossPlace, 0);
    co_return &boss;
}

void kzGameDirector::ShowBossBar(const Data::MonsterInfo& boss) {
    if (UI::FightScreen* screen = Screen())
        screen->SetBossInfo(true, true, Data::Monster(boss, CurrentRow()).Stat.Hp, boss.Name());
}
void kzGameDirector::HideBossBar() {
    if (UI::FightScreen* screen = Screen()) screen->SetBossInfo(true, false, 0, "");
}

engine::Task<> kzGameDirector::SpawnBoss(int shownLv) {
    if (UI::FightScreen* screen = Screen()) co_await screen->ShowBossWarning(mBossWave->monsterIdx, shownLv);
    MakeBoss();
}
void kzGameDirector::MakeBoss() {
    RefGameManager->OnStartWave();
    if (!MakeUnit(*mBossWave)) throw std::runtime_error("the boss could not be made");
}
bool kzGameDirector::MakeUnit(const SpawnMonsterInfo& info) {
    return RefGameManager->RefMonsterProducer->MakeMonster(info);
}

engine::Task<engine::Value> kzGameDirector::LoadWaveScript(std::string name) {
    std::string address = Data::ResHelper::WaveScriptAddress(name);
    engine::AssetText text = co_await Data::AssetCatalogManager::GetAssetAsync(address);
    std::optional<engine::Value> script = text ? engine::ParseJson(*text) : std::nullopt;
    if (!script) throw std::runtime_error("there is no wave script " + address);
    Data::AssetCatalogManager::ReleaseAsset(address);
    co_return *script;
}

std::function<void(MonsterBehaviour&)> kzGameDirector::WhileItRuns(
    std::function<void(MonsterBehaviour&)> action) {
    return [self = weak_from_this(), action = std::move(action)](MonsterBehaviour& unit) {
        auto director = self.lock();
        if (director && !director->IsCleared()) action(unit);
    };
}

// --- while it is fought

void kzGameDirector::StopWave() {
    mCurrWaveState = EWaveState::Wait;
    _spawn.Stop();
}

void kzGameDirector::UpdateWave(float dt) {
    if (mCurrWaveState != EWaveState::Running) return;
    if (!isStopLabTime) LapTime += dt;
    UpdateWaveChild(dt);
}

// --- the end

void kzGameDirector::Finish() {
    _isFinishStage = true;
    RefGameManager->SetDragonStateAll(EDragonState::Wait);
    if (UI::FightScreen* screen = Screen()) screen->EndSkills();
    StopWave();
}
void kzGameDirector::FinishStage(bool isWin) {
    if (!CanFinish()) return;
    Finish();
    lostTo_ =
        RefGameManager->RefCharacterProducer->CurrentWitch->Dead ? "Screen/LostWitch" : "Screen/LostTime";
    _FinishStage(isWin);
}
void kzGameDirector::ForceFinishStage() {
    if (!CanFinish()) return;
    Finish();
    _ForceFinishStage();
}

void kzGameDirector::ShowWin(std::string address, StageOutcome outcome) {
    Run(ShowOutcome(std::move(address), std::move(outcome), true));
}
void kzGameDirector::ShowFail(std::string address, StageOutcome outcome) {
    RefGameManager->ClearBulletAll();  // who has won must not fall to a late shot
    if (lostTo_ && outcome.error.empty()) outcome.error = KZLocalization::Get(lostTo_);
    Run(ShowOutcome(std::move(address), std::move(outcome), false));
}
engine::Task<> kzGameDirector::ShowOutcome(std::string address, StageOutcome outcome, bool isWin) {
    if (!engine::Get<engine::Catalogue>().Find(address))
        co_return isWin ? EndStage_Win(EStageEndType::None) : EndStage_Fail();
    UI::KazvenUI* screen = nullptr;
    while (!(screen = UIManager::Open(address, UI::EUIOpenType::UNDER_UI_STACK, false)))
        co_await engine::NextFrame();  // offline
    _objResultPopup = screen->Owner();
    if (auto* shown = screen->Owner().GetComponent<IStageOutcomeScreen>())
        shown->SetData(shared_from_this(), outcome);
}

engine::SceneObject* kzGameDirector::PutOnScreen(const std::string& address, engine::SceneObject& parent) {
    const engine::SceneObject* prototype = engine::Templates::Find(address);
    return prototype ? &engine::Instantiate(*prototype, &parent) : nullptr;
}

void kzGameDirector::ReturnToMainStage(EContents next) {
    RefGameManager->StartGame();
    GameManager::AddReserveUI(next);
}

void kzGameDirector::Clear() {
    isCleared_ = true;
    mCurrWaveState = EWaveState::Wait;
    for (engine::Routine& routine : routines_) routine.Stop();
    routines_.clear();
    ClearChild();
}
void kzGameDirector::Follow(kzGameDirector& last) {
    last.Clear();
    _objResultPopup = last._objResultPopup;
}

}  // namespace Kazven::Ingame
