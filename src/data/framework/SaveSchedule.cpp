#include "data/framework/SaveSchedule.h"

#include <utility>

#include "data/profile/UserData.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "foundation/OuterServices.h"

namespace Kazven {

ENGINE_COMPONENT(SaveSchedule);

namespace {

constexpr float BetweenRequests = 30, UntilWritten = 60, LongestSaveWait = 5;  // seconds
constexpr double BetweenForcedSaves = 1, BeforeSavingAgain = 5;                // seconds

}  // namespace

void SaveSchedule::StartSaveCoroutine() { StartRoutine(SaveCoroutine()); }
engine::Task<> SaveSchedule::SaveCoroutine() {
    while (bSave) {
        _SaveRequest(UntilWritten);
        co_await engine::RealSeconds(BetweenRequests);
    }
}

void SaveSchedule::_SaveRequest(float fSecond) {
    if (SAVE_WAIT() || m_saveCoroutine || NetWorkDisConnect || DUPLICATE_LOGIN) return;
    if (OnPauseNow) return engine::Log::Info("SaveSchedule", "Stop Save requset because OnpauseNow true");
    m_saveCoroutine = StartRoutine(_SaveRequestCoroutine(fSecond));
}
engine::Task<> SaveSchedule::_SaveRequestCoroutine(float fSecond) {
    co_await engine::RealSeconds(fSecond);
    if (OnPauseNow)
        engine::Log::Info("SaveSchedule", "Stop Save because OnpauseNow true");
    else
        Outer().SaveServerData();
}
void SaveSchedule::StopSaveRequestCoroutine() { m_saveCoroutine.Stop(); }

void SaveSchedule::ForceSave() {
    SaveSchedule* schedule = Existing();
    if (schedule && schedule->mInit && !schedule->soon_)
        schedule->soon_ = schedule->StartRoutine(schedule->SaveSoon());
}
engine::Task<> SaveSchedule::SaveSoon() {
    co_await engine::Until([this] { return engine::Time::RealSinceStart() >= mayForceFrom_; });
    Outer().MayWrite() ? ForceSave2({}) : ForceSaveAgain();
}
void SaveSchedule::ForceSaveAgain() {
    if (!again_) again_ = StartRoutine(SaveAgain());
}
engine::Task<> SaveSchedule::SaveAgain() {
    do co_await engine::RealSeconds(BeforeSavingAgain);
    while (!Outer().MayWrite());
    ForceSave2({});
}

void SaveSchedule::ForceSave2(Saved done) {
    if (!mInit) {
        if (done) done(false);
        return;
    }
    StopSaveRequestCoroutine();
    bool isPromised = soon_ || !done;  // nobody else would try again
    soon_.Stop();
    mayForceFrom_ = engine::Time::RealSinceStart() + BetweenForcedSaves;
    ++forced_;
    Outer().ForceSaveToRealtimeDatabase([isPromised, done = std::move(done)](bool saved) {
        if (SaveSchedule* schedule = Existing()) {
            --schedule->forced_;
            if (isPromised && !saved) schedule->ForceSaveAgain();
        }
        if (done) done(saved);
    });
}

void SaveSchedule::ForceSaveWait(std::function<void()> endCB) {
    auto once = std::make_shared<std::function<void()>>(std::move(endCB));
    auto call = [once] {
        if (auto end = std::exchange(*once, {})) end();
    };
    StartRoutine(CallAtTheLatest(once));
    ForceSave2([call](bool) { call(); });
}
void SaveSchedule::SaveAndStop() {
    Data::UserData::Instance()->SetLastActiveTime();
    ForceSave2({});
    Outer().StopGame();
}
engine::Task<> SaveSchedule::CallAtTheLatest(std::shared_ptr<std::function<void()>> endCB) {
    co_await engine::RealSeconds(LongestSaveWait);
    if (auto end = std::exchange(*endCB, {})) end();
}

}  // namespace Kazven
