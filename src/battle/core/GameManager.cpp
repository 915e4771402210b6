#include "battle/core/GameManager.h"

#include <utility>

#include "battle/core/BackgroundProducer.h"
#include "battle/core/OuterBattle.h"
#include "battle/core/SkeletonManager.h"
#include "battle/core/WitchMovementManager.h"
#include "battle/directors/kzGameDirector.h"
#include "battle/hud/FightScreen.h"
#include "battle/hud/SleepMode.h"
#include "battle/presentation/DamageTextController.h"
#include "battle/presentation/RollingCurrencyController.h"
#include "battle/presentation/VFXController.h"
#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "battle/units/TargetManager.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/shields/ShieldPool.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/units/MonsterBehaviour.h"
#include "data/framework/SaveSchedule.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "foundation/IngameUtil.h"
#include "foundation/screen/ScreenRatioHelper.h"
#include "ui/UIMenu.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(GameManager);

void GameManager::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("RefCharacterProducer", RefCharacterProducer)("RefMonsterProducer", RefMonsterProducer);
    f("RefBgProducer", RefBgProducer)("RefDragonMovementManager", RefDragonMovementManager);
    f("RefTargetManager", RefTargetManager)("RefSkeletonManager", RefSkeletonManager);
    f("RefDTController", RefDTController)("RefVFXController", RefVFXController);
    f("RefRCController", RefRCController)("RefScreenRatioHelper", RefScreenRatioHelper);
    f("RefUIGame", RefUIGame)("RefUIMenu", RefUIMenu)("RefSleepMode", RefSleepMode);
    f("FlushingTransformArray", FlushingTransformArray);
    f("DefaultHomingTarget", DefaultHomingTarget);
}

void GameManager::OnAwake() {
    if (RefCharacterProducer) RefCharacterProducer->RefGameManager = this;
    if (RefMonsterProducer) RefMonsterProducer->RefGameManager = this;
    if (RefScreenRatioHelper) IngameUtil::sMainCamera = RefScreenRatioHelper->IngameCamera;
}

// --- the frame

void GameManager::Update() {
    const SaveSchedule* saving = SaveSchedule::Existing();
    if (Stop || !saving || !saving->mInit || saving->NetWorkDisConnect) return;
    if (!SleepMode) {
        if (RefDTController) RefDTController->UpdateController();
        if (RefVFXController) RefVFXController->UpdateController();
        if (RefDragonMovementManager) RefDragonMovementManager->UpdateTouch();
    }
    float dt = engine::Time::Delta() * GameSpeed;
    if (RefUIGame) RefUIGame->UpdateUI(dt);
    if (RefSkeletonManager) RefSkeletonManager->UpdateSkeleton(dt);

    if (!CheckStartStage()) return;
    previous_ = nullptr;
    if (!SleepMode && RefCurrentDirector->RefScollerManager)
        RefCurrentDirector->RefScollerManager->UpdateScroll(dt);
    if (engine::Get<OuterBattle>().IsPlayingDialogue()) return;

    // Each of these may start another stage: the director that began the frame ends it.
    std::shared_ptr<kzGameDirector> director = RefCurrentDirector;
    ActAllBehaviours(dt);
    BuffManager::Instance()->UpdateBuff(dt);
    UseSkillBehaviours(dt);
    director->UpdateWave(dt);
    if (!SleepMode && RefUIGame) RefUIGame->UpdateLimitTime(RefCurrentDirector->LapTime);
}

void GameManager::FixedUpdate() {
    const SaveSchedule* saving = SaveSchedule::Existing();
    if (Stop || !saving || !saving->mInit) return;
    float step = engine::Time::FixedStep() * GameSpeed;
    engine::Get<BulletPools>().UpdateBullets(step);
    engine::Get<ShieldPools>().UpdateShields(step);
}

void GameManager::UseSkillBehaviours(float dt) {
    if (!acts_) return;
    ForAllUnits([dt](CharacterBehaviour& unit) {
        float recovery = unit.BuffStatusRate.CoolRecoveryRate;
        unit.TryUseSkill(recovery > 0 ? dt * (1 + recovery) : dt);
    });
}

// Units recover, and their buffs work, once every battle second.
void GameManager::ActAllBehaviours(float dt) {
    if (!acts_) return;
    for (sinceAct_ += dt; sinceAct_ >= 1; sinceAct_ -= 1)
        ForAllUnits([](CharacterBehaviour& unit) { unit.Act(); });
}
void GameManager::StartActAllBehaviours() {
    acts_ = true;
    sinceAct_ = 0;
}
void GameManager::StopActAllBehaviours() { acts_ = false; }

// --- pauses

void GameManager::Pause() {
    if (pauses_++ > 0) return;
    speedBeforePause_ = std::exchange(GameSpeed, 0.0f);
    firedBeforePause_.clear();
}
bool GameManager::Resume() {
    if (pauses_ == 0 || --pauses_ > 0) return false;
    GameSpeed = speedBeforePause_;
    return true;
}

void GameManager::PauseGame() {
    Pause();
    DisconnectState();
}
void GameManager::ResumeGame() {
    if (!Resume()) return;
    if (RefCurrentDirector && RefCurrentDirector->IsFighting()) SetDragonStateAll(EDragonState::Attack);
    ForLiving(firedBeforePause_, [](CharacterBehaviour& unit) {
        if (auto* monster = dynamic_cast<MonsterBehaviour*>(&unit)) monster->BeginFiring();
    });
}
void GameManager::PauseGame2() {
    Pause();
    DisconnectState();
    SetMonsterStopAll();
}
void GameManager::ResumeGame2() { Resume(); }
void GameManager::DisconnectState() {
    SetDragonStateAll(EDragonState::Wait);
    // Also those who have come since the pause began fight after it.
    for (const auto& unit : Monsters())
        if (unit && unit->IsFiring) firedBeforePause_.push_back(unit);
    SetMonsterFiringAll(false);
}

}  // namespace Kazven::Ingame
