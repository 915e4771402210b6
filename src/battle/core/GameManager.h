#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/data/DateTime.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Event.h"
#include "engine/routines/Task.h"
#include "foundation/MonoSingleton.h"
#include "foundation/enums/EContents.h"
#include "foundation/enums/EStageType.h"

namespace Kazven::Data {
enum class EDeckType : int;
}

namespace Kazven::UI {
class SleepMode;
class FightScreen;
class UIMenu;
}  // namespace Kazven::UI

namespace Kazven::Utils {
class ScreenRatioHelper;
}

namespace Kazven::Ingame {

class BackgroundProducer;
class CharacterBehaviour;
class CharacterProducer;
class DamageTextController;
enum class EDragonState : int;
class kzGameDirector;
class MonsterProducer;
class RollingCurrencyController;
class SkeletonManager;
struct StageStart;
class TargetManager;
class VFXController;
class WitchMovementManager;

// The hub of play. It steps the whole battle at the game's speed, starts stages, counts the seconds of the
// game's clock, keeps what waits to be shown to the player and says when the state is saved.
//
// It is called without a battle, too: then it is made on demand and has none of the scene's parts.
class GameManager final : public MonoSingleton<GameManager> {
public:
    // --- parts of the scene
    engine::Ref<CharacterProducer> RefCharacterProducer;
    engine::Ref<MonsterProducer> RefMonsterProducer;
    engine::Ref<BackgroundProducer> RefBgProducer;
    engine::Ref<WitchMovementManager> RefDragonMovementManager;
    engine::Ref<TargetManager> RefTargetManager;
    engine::Ref<SkeletonManager> RefSkeletonManager;
    engine::Ref<DamageTextController> RefDTController;
    engine::Ref<VFXController> RefVFXController;
    engine::Ref<RollingCurrencyController> RefRCController;
    engine::Ref<Utils::ScreenRatioHelper> RefScreenRatioHelper;
    engine::Ref<UI::SleepMode> RefSleepMode;
    engine::Ref<UI::FightScreen> RefUIGame;
    engine::Ref<UI::UIMenu> RefUIMenu;
    std::vector<engine::Ref<engine::SceneObject>> FlushingTransformArray;  // emptied between stages
    engine::Ref<engine::SceneObject> DefaultHomingTarget;  // where bullets without a target fly to

    bool Stop = false;       // the battle is over for the rest of the run
    bool SleepMode = false;  // goes on unseen
    static bool IsAsleep() { return Existing() && Existing()->SleepMode; }
    bool RecordDamageInfo = false;
    std::shared_ptr<kzGameDirector> RefCurrentDirector;
    // Battle time runs this much faster than real time; 0 while the fight is paused.
    float GameSpeed = 1.2f;
    bool IsPaused() const { return pauses_ > 0; }

    // Everything is loaded: from the title's last line to the first stage.
    void InitGame();

    // --- pauses: counted; the last resume gives back what the first pause has found
    void PauseGame();
    void ResumeGame();
    void PauseGame2();  // bosses stop their patterns
    void ResumeGame2();
    void DisconnectState();  // everybody waits, at full speed
    void HandleSleepMode() { SleepMode = !SleepMode; }

    // --- stages
    // Refused while a stage loads.
    bool StartStage(EStageType type, const StageStart& start);
    void StartGame();
    bool CheckStartStage() const;
    // No stage, or another one than a main stage: menus and shortcuts are closed.
    bool isContentsBlock() const;
    void FailStage();
    void CheckDragonDead(bool isLordDead);
    void StopGame();
    void ClearGame();
    void ForceClear();
    void ClearBulletAll();
    float ClearObjectPool();  // seconds that the deaths take
    // False when the witch could not be made.
    engine::Task<bool> LoadSelectDeckDragonAll(Data::EDeckType selectDeck);
    std::vector<Data::Reward> AddWaveReward();
    // A stage was cleared; an event's item has arrived; a new day has begun.
    engine::Event<> RefreshDelegate, RefreshEventWealthDelegate, dailyForceRefresh;

    // --- all units
    void SetDragonStateAll(EDragonState state);
    void SetDragonFiringAll(bool b);
    void SetMonsterFiringAll(bool b);
    void SetMonsterStopAll();
    void SetMonsterStateAll(EDragonState state);
    void RestoreDragonAll(bool changeAniAttack);
    void RestoreWitchBarrier();
    void ResetlordNormalAttackCount();
    void OnStartWave();
    void OnStartStage();
    static void CalcCharacterTCoolAll();
    void ResetCharacterCoolAll();
    void SetCharacterCoolMax();
    void StartActAllBehaviours();
    void StopActAllBehaviours();

    // --- saving
    // After a change that would hurt to lose: saves soon.
    static void ForceSave();
    // Saves at once and tells whether the state was stored.
    static void ForceSave2(std::function<void(bool saved)> done = {});

    // --- what waits to be shown
    // Opens as soon as no tour plays and the game is awake; again and again, until `open` gives what it has opened.
    static void AddPopup(std::function<const void*()> open);
    // What was gained; `count`: how many were bought, 0 when it was no purchase of several.
    static void AddPurchaseCallBack(std::vector<Data::Reward> rewards, int count = 0);
    static void AddMessageCallback(std::string message);
    // A screen that opens as soon as nothing else is open; each at most once. `open` does so in its own way.
    static void AddReserveUI(EContents contents, std::function<void()> open = {});
    bool isReserveUI() const { return !ReservedUI.empty(); }
    // Asks for a review in the store, once in a run.
    void OpenInAppReview();
    std::deque<std::function<const void*()>> Popups;
    struct Reserved {
        EContents contents;
        std::function<void()> open;
    };
    std::deque<Reserved> ReservedUI;

    // --- the player leaves the program, and comes back: time away is rewarded
    static void OnPause() {}
    static void OnResume();

    void Update() override;
    void FixedUpdate() override;
    void Describe(engine::Fields& f) override;

protected:
    void OnAwake() override;

private:
    using Units = std::vector<engine::Ref<CharacterBehaviour>>;

    engine::Task<> Initialize();
    engine::Task<> AskForName();
    void CheckLogin();

    // --- the frame
    void UseSkillBehaviours(float dt);
    void ActAllBehaviours(float dt);
    // Living units of the party, the monsters, special bosses; safe against whatever the action does.
    void ForAllUnits(const std::function<void(CharacterBehaviour&)>& action) const;
    static void ForLiving(const Units& units, const std::function<void(CharacterBehaviour&)>& action);
    const Units& Party() const;
    const Units& Monsters() const;

    // --- the game's clock
    struct Calendar {
        engine::DateTime today, week, month,
            minute;  // the present day, and when the next of the others begin
    };
    engine::Task<> _UpdateVirtualServer(engine::DateTime loaded);
    void Tick(Calendar& next);
    void BeginDay();

    engine::Task<> _QueueMessageBox();
    engine::Task<> C_ReserveUIQueue();
    engine::Task<> C_OpenInAppReview();

    void Pause();
    bool Resume();  // true when nobody holds the battle any more

    std::shared_ptr<kzGameDirector> previous_;  // until the new stage has loaded
    bool acts_ = false;                         // skills cool down and units recover
    float sinceAct_ = 0;                        // battle seconds
    int pauses_ = 0;
    float speedBeforePause_ = 0;
    Units firedBeforePause_;  // monsters
    bool askedForReview_ = false;
    engine::Routine reserving_;
};

}  // namespace Kazven::Ingame

namespace Kazven {
using Ingame::GameManager;
}
