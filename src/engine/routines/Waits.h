#pragma once

#include <functional>

#include "engine/routines/Task.h"

// What a routine can wait for. Waits are plain values: nothing is shared between routines.
namespace engine {

namespace routines {

// Lives in the frame of the waiting routine; ends with it.
class Wait {
public:
    Wait() = default;
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;
    virtual ~Wait();

    bool await_ready() const { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> waiter) {
        Register(*waiter.promise().state);
    }
    void await_resume() const {}

    virtual bool IsDue() = 0;
    virtual bool AfterDrawing() const { return false; }

private:
    friend class Scheduler;
    void Register(State& waiter);

    State* waiter_ = nullptr;
    size_t place_ = 0;
    uint64_t since_ = 0;
};

}  // namespace routines

// The routines' part of the next frame.
class NextFrame final : public routines::Wait {
    bool IsDue() override { return true; }
};

// The end of this frame, after drawing.
class EndOfFrame final : public routines::Wait {
    bool IsDue() override { return true; }
    bool AfterDrawing() const override { return true; }
};

// Engine time.
class Seconds final : public routines::Wait {
public:
    explicit Seconds(double seconds);

private:
    bool IsDue() override;
    double until_;
};

// Time of the clock on the wall, which also passes during long frames.
class RealSeconds final : public routines::Wait {
public:
    explicit RealSeconds(double seconds);

private:
    bool IsDue() override;
    double until_;
};

// Asks once a frame, from the next one on. What the condition throws comes out of the await.
class Until final : public routines::Wait {
public:
    explicit Until(std::function<bool()> condition) : condition_(std::move(condition)) {}
    void await_resume() const;

private:
    bool IsDue() override;
    std::function<bool()> condition_;
    std::exception_ptr failure_;
};

}  // namespace engine
