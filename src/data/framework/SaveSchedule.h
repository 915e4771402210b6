#pragma once

#include <functional>

#include "foundation/MonoSingleton.h"

namespace Kazven {

// When the player's state is written, and what forbids it: soon after what would hurt to lose, and all else with
// a request every half minute, written a minute later.
class SaveSchedule : public MonoSingleton<SaveSchedule> {
public:
    bool bSave = true;               // the schedule goes on
    bool mInit = false;              // play has begun
    bool NetWorkDisConnect = false;  // nobody plays on unsaved
    bool DUPLICATE_LOGIN = false;    // another device holds the account, for the rest of the run
    bool OnPauseNow = false;         // the player is away
    bool FORCE_EXIT = false;         // only quitting is left

    static bool HasPlayBegun() { return Existing() && Existing()->mInit; }
    // A forced save is due or not answered yet.
    static bool SAVE_WAIT() { return Existing() && (Existing()->forced_ > 0 || Existing()->soon_); }

    void StartSaveCoroutine();
    void _SaveRequest(float fSecond);
    void StopSaveRequestCoroutine();

    // Saves with the next frame, but once a second at most: whoever holds a button down writes no faster.
    // What is refused, or comes while nothing may be written, is saved some seconds later.
    static void ForceSave();
    using Saved = std::function<void(bool saved)>;
    void ForceSave2(Saved done);  // at once
    // Calls back when the save is answered or refused, at the latest after some seconds.
    void ForceSaveWait(std::function<void()> endCB);
    // The last save of a game that somebody else ends.
    void SaveAndStop();

private:
    engine::Task<> SaveCoroutine();
    engine::Task<> _SaveRequestCoroutine(float fSecond);
    engine::Task<> SaveSoon();
    void ForceSaveAgain();
    engine::Task<> SaveAgain();
    engine::Task<> CallAtTheLatest(std::shared_ptr<std::function<void()>> endCB);

    engine::Routine m_saveCoroutine, soon_, again_;
    int forced_ = 0;           // not answered yet
    double mayForceFrom_ = 0;  // real seconds
};

}  // namespace Kazven
