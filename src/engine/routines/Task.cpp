#include <algorithm>
#include <cstdlib>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/routines/Scheduler.h"

namespace engine {

namespace routines {

namespace {

// Frames on the call stack. Stopped routines keep their frames until the running steps have ended.
int runningSteps = 0;
std::vector<std::shared_ptr<State>> stoppedMeanwhile;

void DestroyFrame(State& state) {
    if (auto frame = std::exchange(state.frame, nullptr)) frame.destroy();
}

struct RunningStep {
    RunningStep() { ++runningSteps; }
    ~RunningStep() {
        if (--runningSteps > 0) return;
        while (!stoppedMeanwhile.empty())
            for (const auto& state : std::exchange(stoppedMeanwhile, {})) DestroyFrame(*state);
    }
};

void LogFailure(const State& state) {
    try {
        std::rethrow_exception(state.error);
    } catch (const std::exception& failure) {
        Log::ErrorOnce("Routine", std::string(state.name) + ": " + failure.what());
    } catch (...) {
        Log::ErrorOnce("Routine", std::string(state.name) + " failed");
    }
}

}  // namespace

void EndWithBadFrame(std::source_location where) {
    Log::Error("Routine", std::string(where.function_name()) + " is miscompiled: see EndWithBadFrame");
    std::abort();
}

State::~State() {
    if (error && !errorSeen) LogFailure(*this);
    DestroyFrame(*this);
}

void State::Start() {
    if (started || stopped) return;
    started = true;
    Resume();
}

void State::Resume() {
    if (stopped || done || !frame) return;
    auto alive = shared_from_this();
    RunningStep step;
    frame.resume();
}

void State::Stop() {
    if (done || stopped) return;
    stopped = true;
    if (runningSteps > 0)
        stoppedMeanwhile.push_back(shared_from_this());
    else
        DestroyFrame(*this);
}

void State::Finish() {
    auto alive = shared_from_this();
    done = true;
    // The frame is suspended at its end: its locals go now, before others go on.
    DestroyFrame(*this);
    for (const auto& waiter : std::exchange(waiting, {}))
        if (auto state = waiter.lock()) state->Resume();
}

void State::ThrowError() {
    errorSeen = true;
    if (error) std::rethrow_exception(error);
}

void KeepRunning(std::shared_ptr<State> state) { Get<Scheduler>().Keep(std::move(state)); }

// --- waits

Wait::~Wait() {
    if (waiter_ && App::IsRunning()) Get<Scheduler>().Remove(*this);
}

void Wait::Register(State& waiter) {
    waiter_ = &waiter;
    Get<Scheduler>().Add(*this);
}

Scheduler::~Scheduler() {
    // Frames may outlive the program's end; their waits must not look for a scheduler then.
    for (Wait* wait : waits_)
        if (wait) wait->waiter_ = nullptr;
}

void Scheduler::Add(Wait& wait) {
    wait.place_ = waits_.size();
    wait.since_ = pass_;
    waits_.push_back(&wait);
}

void Scheduler::Remove(Wait& wait) {
    if (wait.place_ < waits_.size() && waits_[wait.place_] == &wait) waits_[wait.place_] = nullptr;
}

void Scheduler::Run(bool afterDrawing) {
    if (!afterDrawing) ++pass_;
    for (size_t i = 0, count = waits_.size(); i < count; ++i) {
        Wait* wait = waits_[i];
        // What a routine began to wait for in this very pass has its turn in the next one.
        if (!wait || wait->AfterDrawing() != afterDrawing || (!afterDrawing && wait->since_ == pass_))
            continue;
        auto waiter = wait->waiter_->shared_from_this();
        bool due;
        {
            RunningStep asking;  // a condition may end its own routine
            due = wait->IsDue();
        }
        if (!due || waits_[i] != wait) continue;
        waits_[i] = nullptr;
        wait->waiter_ = nullptr;
        waiter->Resume();
    }
    size_t kept = 0;
    for (Wait* wait : waits_)
        if (wait) {
            wait->place_ = kept;
            waits_[kept++] = wait;
        }
    waits_.resize(kept);
    std::erase_if(kept_, [](const auto& state) {
        // Somebody may hold it for long without ever asking for its result.
        if (state->done && state->error && !std::exchange(state->errorSeen, true)) LogFailure(*state);
        return state->done || state->stopped;
    });
}

}  // namespace routines

Seconds::Seconds(double seconds) : until_(Time::SinceStart() + seconds) {}
bool Seconds::IsDue() { return Time::SinceStart() >= until_ - 1e-9; }

bool Until::IsDue() {
    try {
        return condition_();
    } catch (...) {
        failure_ = std::current_exception();
        return true;
    }
}
void Until::await_resume() const {
    if (failure_) std::rethrow_exception(failure_);
}

RealSeconds::RealSeconds(double seconds) : until_(Time::RealSinceStart() + seconds) {}
bool RealSeconds::IsDue() { return Time::RealSinceStart() >= until_ - 1e-9; }

}  // namespace engine
