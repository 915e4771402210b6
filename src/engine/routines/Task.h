#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <source_location>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

// Routines: functions that wait across frames.
//
//     Task<int> CountDown(Ref<Text> label) {
//         for (int left = 3; left > 0; --left) {
//             if (label) label->SetText(std::to_string(left));
//             co_await Seconds(1);
//         }
//         co_return 0;
//     }
//
// A task starts when it is awaited, when a component runs it with StartRoutine, or by Start(). Several may
// wait for one task; all get its result. A failure travels to who awaits; one that nobody awaits is logged
// with the routine's name. A failed task is complete, and so is an empty one.
//
// A routine outlives the call that made it, so it takes its parameters by value: references to constants don't
// compile. Capturing lambdas must not be routines either, their captures die early.

namespace routines {

// The part of a task that outlives its frame.
struct State : std::enable_shared_from_this<State> {
    std::coroutine_handle<> frame;
    std::vector<std::weak_ptr<State>> waiting;
    std::exception_ptr error;
    const char* name = "";
    bool started = false;
    bool done = false;
    bool stopped = false;
    bool errorSeen = false;

    State() = default;
    State(const State&) = delete;
    State& operator=(const State&) = delete;
    virtual ~State();

    void Start();
    void Resume();
    // Ends the task wherever it waits. A step that is running goes on to its end first; its frame stays valid
    // until then. A routine that waits for a stopped task waits on until it is stopped as well.
    void Stop();
    void Finish();  // called by the frame at its end
    void ThrowError();
};

struct FinalStep {
    State* state;
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const noexcept { state->Finish(); }
    void await_resume() const noexcept {}
};

struct PromiseBase {
    State* state = nullptr;

    static void* operator new(size_t size) { return newestFrame = ::operator new(size); }
    static void operator delete(void* frame) { ::operator delete(frame); }
    inline static thread_local void* newestFrame = nullptr;

    std::suspend_always initial_suspend() const noexcept { return {}; }
    FinalStep final_suspend() const noexcept { return {state}; }
    void unhandled_exception() const { state->error = std::current_exception(); }
};

template <class T>
struct ResultState : State {
    std::optional<T> result;
};
template <>
struct ResultState<void> : State {};

// g++ 12 lays out the frames of some routines wrongly that say `if (!co_await …)`; they would run wild. Let the
// condition ask a variable that holds what was awaited.
[[noreturn]] void EndWithBadFrame(std::source_location where);

// What a new routine and the handles to it share.
template <class StateType, class Promise>
std::shared_ptr<StateType> MakeState(Promise& promise, std::source_location where) {
    auto made = std::make_shared<StateType>();
    made->frame = std::coroutine_handle<Promise>::from_promise(promise);
    if (made->frame.address() != PromiseBase::newestFrame) EndWithBadFrame(where);
    made->name = where.function_name();
    promise.state = made.get();
    return made;
}

}  // namespace routines

// A handle to a running routine: to ask whether it still runs, or to stop it.
class Routine {
public:
    Routine() = default;
    explicit Routine(std::shared_ptr<routines::State> state) : state_(std::move(state)) {}

    bool IsRunning() const { return state_ && !state_->done && !state_->stopped; }
    explicit operator bool() const { return IsRunning(); }
    void Stop() {
        if (auto state = std::exchange(state_, nullptr)) state->Stop();
    }
    const std::shared_ptr<routines::State>& GetState() const { return state_; }

private:
    std::shared_ptr<routines::State> state_;
};

template <class T = void>
class [[nodiscard]] Task {
public:
    struct promise_type;
    using StateType = routines::ResultState<T>;

    Task() = default;
    explicit Task(std::shared_ptr<StateType> state) : state_(std::move(state)) {}

    // Runs up to the first wait now instead of when it is awaited. The task lives as long as a handle to it.
    Task& Start() {
        if (state_) state_->Start();
        return *this;
    }
    // Starts the task and lets it run to its end without a handle.
    void Detach();

    bool IsValid() const { return state_ != nullptr; }
    bool IsDone() const { return !state_ || state_->done; }
    bool HasFailed() const { return state_ && state_->done && state_->error; }
    // The result of a task that is done; throws its failure. An empty task gives T().
    T Result() const { return Awaiter{state_}.await_resume(); }
    Routine GetRoutine() const { return Routine(state_); }
    const std::shared_ptr<StateType>& GetState() const { return state_; }

    struct Awaiter {
        std::shared_ptr<StateType> state;
        bool await_ready() const {
            if (!state) return true;
            state->Start();
            return state->done;
        }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> waiter) const {
            state->waiting.push_back(waiter.promise().state->weak_from_this());
        }
        T await_resume() const {
            if (!state) return T();
            state->ThrowError();
            if constexpr (!std::is_void_v<T>) return *state->result;
        }
    };
    Awaiter operator co_await() const { return {state_}; }

private:
    std::shared_ptr<StateType> state_;
};

template <class T>
struct Task<T>::promise_type : routines::PromiseBase {
    Task get_return_object(std::source_location where = std::source_location::current()) {
        return Task(routines::MakeState<StateType>(*this, where));
    }
    template <class U>
    void return_value(U&& value) {
        static_cast<StateType*>(state)->result.emplace(std::forward<U>(value));
    }
};
template <>
struct Task<void>::promise_type : routines::PromiseBase {
    Task get_return_object(std::source_location where = std::source_location::current()) {
        return Task(routines::MakeState<StateType>(*this, where));
    }
    void return_void() const {}
};

namespace routines {
// Keeps a task alive until it is done.
void KeepRunning(std::shared_ptr<State> state);
}  // namespace routines

template <class T>
void Task<T>::Detach() {
    if (!state_) return;
    routines::KeepRunning(state_);
    state_->Start();
}

namespace routines {

// Whether a parameter is still there after the first wait. References to constants also take what ends with the
// call. Classes that can't be copied have places of their own: components, services and others whose member
// functions are routines.
template <class Parameter>
constexpr bool LastsInRoutine() {
    using Plain = std::remove_cvref_t<Parameter>;
    if constexpr (std::is_rvalue_reference_v<Parameter> || std::is_same_v<Plain, std::string_view>)
        return false;
    else if constexpr (std::is_lvalue_reference_v<Parameter> &&
                       std::is_const_v<std::remove_reference_t<Parameter>> && requires { sizeof(Plain); })
        return !std::is_copy_constructible_v<Plain>;
    else
        return true;  // also a lambda, which is no complete type yet in its own body
}

}  // namespace routines

}  // namespace engine

template <class T, class... Parameters>
struct std::coroutine_traits<engine::Task<T>, Parameters...> {
    static_assert((engine::routines::LastsInRoutine<Parameters>() && ...),
                  "a routine takes its parameters by value: references to constants may end before it does");
    using promise_type = typename engine::Task<T>::promise_type;
};

namespace engine {

// A task that is done already.
template <class T>
Task<T> Completed(T value) {
    co_return value;
}
inline Task<> Completed() { co_return; }

}  // namespace engine
