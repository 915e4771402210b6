#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/directors/SpawnMonsterInfo.h"
#include "battle/directors/StageOutcome.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"
#include "foundation/enums/EContents.h"

namespace Kazven::Data {
struct MonsterInfo;
struct StageInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {
class KazvenUI;
class FightScreen;
}  // namespace Kazven::UI

namespace Kazven::Ingame {

class BackgroundScrollerManager;
class GameManager;
class MonsterBehaviour;

// What a stage is started with: each mode reads its own.
struct StageStart {
    bool reload = true;                     // main stage: the party is made anew behind a cover
    int stage = 0;                          // tower: floor; attribute dungeon: id of the stage
    int buffStack = 0;                      // tower: earlier defeats
    const Data::StageInfo* info = nullptr;  // other dungeons, time attack: the row itself
};

// How the player leaves a result.
ENGINE_ENUM(EStageEndType, None = 0, Retry, Next)

// Runs one stage of one mode, from loading to its result. The game manager owns the present one. It keeps the
// one before until the new one has loaded, because that one's code may have started the new stage; after Clear
// it is deaf.
class kzGameDirector : public std::enable_shared_from_this<kzGameDirector> {
public:
    virtual ~kzGameDirector() = default;

    engine::Ref<GameManager> RefGameManager;
    engine::Ref<BackgroundScrollerManager> RefScollerManager;
    bool isPrepared = false;   // it stands, perhaps still in the dark: screens that wait for it can open
    bool isDoneLoad = false;   // another stage can be started
    bool isDoneStart = false;  // the first monsters have come, or are on their way
    bool isStopLabTime = false;
    float LapTime = 0;  // battle seconds since the fight began

    // Everything but the main stage.
    virtual bool isContents() const = 0;
    virtual void StartStage(const StageStart& start) = 0;

    void FinishStage(bool isWin);  // by the rules; the first one counts
    void ForceFinishStage();       // by the player
    virtual void EndStage_Win(EStageEndType type) = 0;
    virtual void EndStage_Fail() = 0;

    bool IsFighting() const { return mCurrWaveState == EWaveState::Running; }
    void StopWave();
    void PauseWave() { mCurrWaveState = EWaveState::Wait; }
    void ResumeWave() { mCurrWaveState = EWaveState::Running; }
    void UpdateWave(float dt);  // once a frame
    void StopLabTime(bool isStop) { isStopLabTime = isStop; }
    // The stage is over for good: all of its routines end, and it hears no answer any more.
    void Clear();
    bool IsCleared() const { return isCleared_; }
    // Clears the stage before this one. Its outcome stays in sight until this one is covered.
    void Follow(kzGameDirector& last);

protected:
    enum class EWaveState { Wait, Running };

    // --- what a mode does

    // Sets up what the mode needs besides, behind the cover.
    virtual engine::Task<> BeforeLoad() { return engine::Completed(); }
    virtual void SetBgSpeed();
    // Prepares the waves. A failure here or in the next one ends the load.
    virtual engine::Task<> LoadWaveInfoChild() = 0;
    // Ends when the first monsters have come, or are on their way.
    virtual engine::Task<> StartWaveChild() = 0;
    virtual void UpdateWaveChild(float /*dt*/) {}
    virtual void _FinishStage(bool isWin) = 0;
    virtual void _ForceFinishStage() { _FinishStage(false); }
    virtual void ClearChild() {}

    // --- what modes share

    // The row of the stage that is played. Fails when none is chosen.
    static const Data::StageInfo& CurrentRow();
    // Begins with the next frame.
    void StartLoad(bool isReloadPet, int deckType, bool fade);
    // Runs beside the fight until the stage is cleared.
    engine::Routine Run(engine::Task<> routine);
    // The same, but no monster comes any more once the stage finishes.
    void Spawn(engine::Task<> routine);

    // The boss of the stage's row, ready to come. Fails when the row names none, or it cannot be made.
    engine::Task<const Data::MonsterInfo*> PrepareBoss();
    // Shows the warning, then makes the boss.
    engine::Task<> SpawnBoss(int shownLv);
    void MakeBoss();
    virtual bool MakeUnit(const SpawnMonsterInfo& info);
    // A wave script by its name. Fails when there is none.
    static engine::Task<engine::Value> LoadWaveScript(std::string name);
    // What happens when a monster leaves the field, as long as this stage is the one that is played.
    std::function<void(MonsterBehaviour&)> WhileItRuns(std::function<void(MonsterBehaviour&)> action);
    // The bar of a boss over the whole battle screen.
    void ShowBossBar(const Data::MonsterInfo& boss);
    void HideBossBar();

    // Opens the result or failure screen of that address as soon as it can open.
    void ShowWin(std::string address, StageOutcome outcome);
    void ShowFail(std::string address, StageOutcome outcome = {});
    // A widget of the mode on the battle screen; nothing without its template.
    template <class T>
    static T* PutOnScreen(const std::string& address, engine::SceneObject& parent) {
        engine::SceneObject* made = PutOnScreen(address, parent);
        return made ? made->GetComponent<T>() : nullptr;
    }

    // Back to the main stage; a screen waits until it runs.
    void ReturnToMainStage(EContents next);

    bool CanFinish() const { return !_isFinishStage && isDoneLoad && isDoneStart && !isCleared_; }
    bool IsFinishing() const { return _isFinishStage; }
    static UI::FightScreen* Screen();

    std::optional<SpawnMonsterInfo> mBossWave;

private:
    static engine::SceneObject* PutOnScreen(const std::string& address, engine::SceneObject& parent);
    engine::Task<> ShowOutcome(std::string address, StageOutcome outcome, bool isWin);
    engine::Task<> Load(bool isReloadPet, int deckType, bool fade);
    engine::Task<> LoadStage(bool isReloadPet, int deckType, bool fade);
    void TakeDownOutcome(float seconds);
    engine::Task<> ShowBackground();
    void FailLoad(const std::string& reason);
    void Finish();

    EWaveState mCurrWaveState = EWaveState::Wait;
    const char* lostTo_ = nullptr;  // a text; none for who gives up
    bool _isFinishStage = false, isCleared_ = false;
    engine::Ref<engine::SceneObject> _objResultPopup;  // first that of the stage before
    std::vector<engine::Routine> routines_;
    engine::Routine _spawn;
};

}  // namespace Kazven::Ingame
