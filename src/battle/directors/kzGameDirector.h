#pragma once

#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "battle/directors/SpawnMonsterInfo.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"
#include "foundation/enums/EStageType.h"
#include "stats/decks/Deck.h"

namespace Kazven::Data {
struct StageInfo;
}

namespace Kazven::Ingame {

class BackgroundScrollerManager;
class GameManager;

// What a stage is started with: each mode reads its own.
struct StageStart {
    bool reload = true;                     // main stage: the party is made anew behind a cover
    int stage = 0;                          // tower: floor; attribute dungeon: id of the stage
    int buffStack = 0;                      // tower: earlier defeats
    const Data::StageInfo* info = nullptr;  // other dungeons, time attack: the row itself
};

// How the player leaves a result.
ENGINE_ENUM(EStageEndType, None = 0, Retry, Next)

// Runs one stage of one mode, from loading to its result. The game manager owns the current one and keeps the
// one before until the new one has loaded, because its code may still be running; after Clear it is deaf.
class kzGameDirector : public std::enable_shared_from_this<kzGameDirector> {
public:
    virtual ~kzGameDirector() = default;

    engine::Ref<GameManager> RefGameManager;
    engine::Ref<BackgroundScrollerManager> RefScollerManager;
    bool isDoneLoad = false;   // the fight runs
    bool isDoneStart = false;  // the first monsters have been made, or their routine runs
    bool isStopLabTime = false;
    float LapTime = 0;  // battle seconds since the stage runs

    // Everything but the main stage.
    virtual bool isContents() const = 0;
    virtual void StartStage(const StageStart& start) = 0;

    void FinishStage(bool isWin);  // by the rules; the first one counts
    void ForceFinishStage();       // by the player
    virtual void EndStage_Win(EStageEndType type) = 0;
    virtual void EndStage_Fail() = 0;

    void StopWave();
    void PauseWave();
    void ResumeWave();
    void UpdateWave(float dt);  // once a frame
    void StopLabTime(bool isStop) { isStopLabTime = isStop; }
    void Clear();
    bool IsCleared() const { return isCleared_; }
    float PreCalculateTotalHp(bool boss) const;

protected:
    enum class EWaveState { Wait, Running, Done };

    virtual void _FinishStage(bool isWin) = 0;
    virtual void _ForceFinishStage() { _FinishStage(false); }
    virtual void ClearChild() {}
    virtual void SetBgSpeed();
    // Prepares the waves. Its failure ends the load.
    virtual engine::Task<> LoadWaveInfoChild() = 0;
    // Begins to make monsters and sets isDoneStart.
    virtual void StartWaveChild() = 0;
    virtual void StopWaveChild() {}
    virtual void UpdateWaveChild(float /*dt*/) {}
    // What a mode sets up before its stage loads, behind the cover.
    virtual engine::Task<> BeforeLoad() { return engine::Completed(); }

    // Starts loading with the next frame.
    void StartLoad(bool isReloadPet, Data::EDeckType deckType, bool fade);
    engine::Task<> PrepareBossWave();
    void SetPlayContents(bool b);
    void OpenResult(const std::string& address);
    bool CanFinish() const { return !_isFinishStage && isDoneLoad && isDoneStart && !isCleared_; }

    std::optional<SpawnMonsterInfo> mBossWave;
    engine::Ref<engine::SceneObject> _objResultPopup;
    EWaveState mCurrWaveState = EWaveState::Wait;
    bool _isFinishStage = false;

private:
    engine::Task<> Load(bool isReloadPet, Data::EDeckType deckType, bool fade);

    bool isCleared_ = false;
    engine::Routine _load;
};

}  // namespace Kazven::Ingame
