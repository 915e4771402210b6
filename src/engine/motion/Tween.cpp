/*
 * Runs motions over time, each described by a function that shows a share of its way, from 0 to 1.
 * The makers, such as MoveTo, pass a `begin` function to Start, which puts a State on the Runner's
 * list; the handle shares that State, so Delay, Ease and the others can still change it. Each
 * frame the Runner advances the listed states, and the first step past the delay calls `begin`, so
 * starting values are read then and not when the tween is made. Followers added by Then hang on
 * the `next` of the state before them and take its place in the list when it completes.
 */
#include "engine/motion/Tween.h"

#include <algorithm>
#include <numbers>
#include <optional>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// One link of a chain. `object` is what moves and decides about waiting; `owner` is the life of
// what holds the changed value, which may be a component of that object.
struct Tween::State {
    Ref<SceneObject> object;
    std::shared_ptr<Object::Life> owner;
    std::function<Way()> begin;
    std::optional<Way> way;  // from its begin on
    float seconds = 0;
    std::optional<float> speed;
    engine::Ease ease = engine::Ease::OutQuad;
    int times = 1;
    bool pingPong = false, runsHidden = false, isPunch = false;
    std::function<void()> onComplete;
    std::shared_ptr<State> next;
    bool over = false;
    double time = 0;  // below 0 during the delay
    uint64_t madeInFrame = Time::FrameCount();

    bool HasOwner() const { return object && !owner->gone; }

    void Stop() {
        if (std::exchange(over, true)) return;
        // Halfway through its swings it would make its present scale the lasting one.
        if (isPunch && way && HasOwner()) way->show(1);
    }

    // The time that is left over when it has arrived.
    std::optional<double> Advance(double step) {
        time += step;
        // A delay of 1 with steps of 0.4 gives -0.6, -0.2 and then 0.2, so the motion begins with
        // 0.2 seconds already used.
        if (time < 0) return {};
        if (!way) {
            way = begin();
            // The length is known only now that the start has been read: 10 units at speed 5 take
            // 2 seconds.
            if (speed) seconds = *speed > 0 ? way->length / *speed : 0;
        }
        double whole = static_cast<double>(seconds) * times;
        if (seconds > 0 && (times == Forever || time < whole)) {
            // With 2 seconds a way, time 3.5 gives 1.75 passes: one done, share 0.75. A ping-pong
            // is then on its way back and shows 0.25, mirrored before easing so that it retraces
            // the same curve.
            double passes = time / seconds, done = std::floor(passes);
            auto share = static_cast<float>(passes - done);
            way->show(Eased(ease, pingPong && std::fmod(done, 2) == 1 ? 1 - share : share));
            return {};
        }
        // An even number of ping-pong ways ends at the start. The end is shown without easing, so
        // it is hit exactly.
        way->show(pingPong && times % 2 == 0 ? 0 : 1);
        return time - std::max(whole, 0.0);
    }
};

// Runs all tweens of the program.
class Tween::Runner final : public Service {
public:
    void Animate(float delta) override {
        // Callbacks may start tweens or take them off the list while it is walked, hence the index
        // and the repeated look at the size. Tweens added meanwhile wait for the next frame.
        for (size_t i = 0, count = running.size(); i < std::min(count, running.size()); ++i) {
            // No time has passed since one of this frame was made.
            double step = running[i]->madeInFrame == Time::FrameCount() ? 0 : delta;
            // The follower gets the time left over: a 0.1 second tween in a step of 0.15 hands on
            // 0.05. The copied pointer keeps the state alive during its callback.
            while (auto left = Run(*std::shared_ptr(running[i]), step)) {
                auto next = running[i]->next;
                if (!next) break;
                running[i] = next;
                step = *left;
            }
        }
        std::erase_if(running, [](const auto& state) { return state->over; });
    }

    // The time that is left for the next one.
    static std::optional<double> Run(State& state, double step) {
        if (!state.HasOwner()) state.over = true;
        // Time stands still while the object is switched off, during the delay as well.
        if (state.over || !(state.runsHidden || state.object->IsActive())) return {};
        std::optional<double> left;
        try {
            left = state.Advance(step);
            if (!left) return {};
            // Set before the callback, so that in there this state no longer counts as running and
            // stopping it does nothing.
            state.over = true;
            if (state.onComplete) state.onComplete();
        } catch (const std::exception& failure) {
            // A failure while advancing leaves `left` empty, so the whole chain is dropped. One in
            // onComplete comes after `left` is set, and the follower still begins.
            state.over = true;
            Log::ErrorOnce("Tween",
                           state.object ? state.object->Path() + ": " + failure.what() : failure.what());
        }
        return left;
    }

    std::vector<std::shared_ptr<State>> running;
};

Tween Tween::Start(SceneObject& object, const Object& owner, float seconds, std::function<Way()> begin) {
    auto state = std::make_shared<State>();
    state->object = object;
    state->owner = owner.GetLife();
    state->seconds = seconds;
    state->begin = std::move(begin);
    Get<Runner>().running.push_back(state);
    return Tween(std::move(state));
}

namespace {

float WayLength(float from, float to) { return std::abs(to - from); }
float WayLength(Vec2 from, Vec2 to) { return Distance(from, to); }
float WayLength(Vec3 from, Vec3 to) { return Distance(from, to); }
// The channel that changes most sets the length: a fade of alpha from 1 to 0.5 at speed 1 takes
// half a second.
float WayLength(Color from, Color to) {
    return std::max(
        {std::abs(to.r - from.r), std::abs(to.g - from.g), std::abs(to.b - from.b), std::abs(to.a - from.a)});
}

}  // namespace

// From where `get` finds things at the begin to what `target` makes of that.
template <class Get, class Set, class Target>
Tween Tween::Blend(SceneObject& object, const Object& owner, float seconds, Get get, Set set, Target target) {
    return Start(object, owner, seconds, [=]() -> Way {
        auto from = get();
        auto to = target(from);
        // At share 1 the target itself is set, so no rounding from Lerp remains.
        return {WayLength(from, to), [=](float share) { set(share == 1 ? to : Lerp(from, to, share)); }};
    });
}

Tween Tween::MoveTo(SceneObject& object, Vec3 to, float seconds) {
    return Blend(
        object, object, seconds, [&object] { return object.GetTransform().Position(); },
        [&object](Vec3 place) { object.GetTransform().SetPosition(place); }, [to](Vec3) { return to; });
}
Tween Tween::MoveLocalTo(SceneObject& object, Vec3 to, float seconds) {
    return Blend(
        object, object, seconds, [&object] { return object.GetTransform().LocalPosition(); },
        [&object](Vec3 place) { object.GetTransform().SetLocalPosition(place); }, [to](Vec3) { return to; });
}
// The target is worked out at the begin, so chained MoveBy tweens add up.
Tween Tween::MoveBy(SceneObject& object, Vec3 way, float seconds) {
    return Blend(
        object, object, seconds, [&object] { return object.GetTransform().LocalPosition(); },
        [&object](Vec3 place) { object.GetTransform().SetLocalPosition(place); },
        [way](Vec3 from) { return from + way; });
}
Tween Tween::RotateTo(SceneObject& object, float degrees, float seconds) {
    return Blend(
        object, object, seconds, [&object] { return object.GetTransform().Rotation(); },
        [&object](float turn) { object.GetTransform().SetRotation(turn); },
        [degrees](float) { return degrees; });
}
Tween Tween::RotateLocalTo(SceneObject& object, float degrees, float seconds) {
    return Blend(
        object, object, seconds, [&object] { return object.GetTransform().LocalRotation(); },
        [&object](float turn) { object.GetTransform().SetLocalRotation(turn); },
        [degrees](float) { return degrees; });
}
Tween Tween::RotateBy(SceneObject& object, float degrees, float seconds) {
    return Blend(
        object, object, seconds, [&object] { return object.GetTransform().LocalRotation(); },
        [&object](float turn) { object.GetTransform().SetLocalRotation(turn); },
        [degrees](float from) { return from + degrees; });
}

namespace {

void SetScale(SceneObject& object, Vec2 scale) {
    object.GetTransform().SetLocalScale({scale, object.GetTransform().LocalScale().z});
}

}  // namespace

Tween Tween::ScaleTo(SceneObject& object, Vec2 to, float seconds) {
    return Blend(
        object, object, seconds, [&object] { return object.GetTransform().LocalScale().XY(); },
        [&object](Vec2 scale) { SetScale(object, scale); }, [to](Vec2) { return to; });
}

Tween Tween::PunchScale(SceneObject& object, Vec2 by, float seconds, float swings, float elasticity) {
    Tween punch = Start(object, object, seconds, [=, &object]() -> Way {
        // A punch under way must let go first, or its momentary scale would be read as the resting
        // one below. This punch skips itself, as its own `way` is not set yet.
        for (const auto& other : Get<Runner>().running)
            if (other->isPunch && other->object == &object && other->way) other->Stop();
        Vec2 rest = object.GetTransform().LocalScale().XY();
        // A whole number of half waves brings the sine back to zero at the end: 10 swings over 0.5
        // seconds give 5.
        float halves = std::max(2.0f, std::round(swings * seconds));
        return {by.Length(), [=, &object](float share) {
                    // The swing fades with the share. With 5 halves, share 0.1 gives 0.9 of `by`;
                    // share 0.3 gives -0.7, which elasticity 0.5 reduces to -0.35.
                    float swing = std::sin(share * halves * std::numbers::pi_v<float>) * (1 - share);
                    SetScale(object,
                             share == 1 ? rest : rest + by * (swing < 0 ? swing * elasticity : swing));
                }};
    });
    punch.state_->isPunch = true;
    // The default OutQuad would space the swings unevenly.
    return punch.Ease(engine::Ease::Linear);
}

Tween Tween::SlideTo(RectTransform& rect, Vec2 anchoredPosition, float seconds) {
    SceneObject& object = rect.Owner();
    return Blend(
        object, object, seconds, [&object] { return object.GetRect()->AnchoredPosition(); },
        [&object](Vec2 place) { object.GetRect()->SetAnchoredPosition(place); },
        [=](Vec2) { return anchoredPosition; });
}

// The component is the owner because the field lives in it: the tween ends with the component even
// if its object stays.
Tween Tween::To(Component& owner, float& field, float to, float seconds) {
    return Blend(
        owner.Owner(), owner, seconds, [&field] { return field; }, [&field](float now) { field = now; },
        [to](float) { return to; });
}
Tween Tween::To(Component& owner, Vec2& field, Vec2 to, float seconds) {
    return Blend(
        owner.Owner(), owner, seconds, [&field] { return field; }, [&field](Vec2 now) { field = now; },
        [to](Vec2) { return to; });
}
Tween Tween::To(Component& owner, Color& field, Color to, float seconds) {
    return Blend(
        owner.Owner(), owner, seconds, [&field] { return field; }, [&field](Color now) { field = now; },
        [to](Color) { return to; });
}
Tween Tween::Count(Component& owner, double from, double to, float seconds,
                   std::function<void(double)> show) {
    return Start(owner.Owner(), owner, seconds, [=]() -> Way {
        return {static_cast<float>(std::abs(to - from)), [=](float share) {
                    // Counts in doubles, so large numbers keep their precision; just the share is
                    // a float.
                    show(share == 1 ? to : from + (to - from) * static_cast<double>(share));
                }};
    });
}

Tween& Tween::Delay(float seconds) {
    state_->time = -seconds;
    return *this;
}
Tween& Tween::Ease(engine::Ease ease) {
    state_->ease = ease;
    return *this;
}
Tween& Tween::AtSpeed(float unitsPerSecond) {
    state_->speed = unitsPerSecond;
    return *this;
}
// The way is worked out once, so a looped MoveBy jumps back to its first start with each pass.
Tween& Tween::Loop(int times) {
    state_->times = times;
    return *this;
}
Tween& Tween::PingPong(int ways) {
    state_->times = ways;
    state_->pingPong = true;
    return *this;
}
Tween& Tween::RunsHidden() {
    state_->runsHidden = true;
    return *this;
}
Tween& Tween::OnComplete(std::function<void()> then) {
    state_->onComplete = std::move(then);
    return *this;
}
Tween& Tween::Then(Tween next) {
    // Start has already listed `next`; left there, it would run at once beside this one.
    std::erase(Get<Runner>().running, next.state_);
    State* last = state_.get();
    while (last->next) last = last->next.get();
    last->next = std::move(next.state_);
    return *this;
}

void Tween::Stop() {
    for (State* state = state_.get(); state; state = state->next.get()) state->Stop();
}
// A follower that has not begun counts as running, and so does a tween that waits for its object.
bool Tween::IsRunning() const {
    for (const State* state = state_.get(); state; state = state->next.get())
        if (!state->over && state->HasOwner()) return true;
    return false;
}
template <class Concerns>
void Tween::StopThose(Concerns concerns) {
    // Followers are not in the list themselves, so each chain is walked. Stopping one link also
    // ends all links after it, even those that move other objects; earlier links go on.
    for (const auto& first : Get<Runner>().running)
        for (auto state = first; state; state = state->next)
            if (state->object && concerns(*state->object)) Tween(state).Stop();
}
void Tween::StopAll(const SceneObject& object) {
    StopThose([&](const SceneObject& moved) { return &moved == &object; });
}
void Tween::StopAllBelow(const SceneObject& top) {
    StopThose([&](const SceneObject& moved) { return moved.IsBelow(top); });
}

}  // namespace engine
