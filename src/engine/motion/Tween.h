#pragma once

#include <functional>
#include <memory>

#include "engine/math/Color.h"
#include "engine/math/Ease.h"
#include "engine/math/Vec.h"

namespace engine {

class Component;
class Object;
class RectTransform;
class SceneObject;

// A motion that runs by itself, frame by frame:
//
//     Tween::MoveTo(unit, place).AtSpeed(5).Ease(Ease::Linear).OnComplete([=] { … });
//     Tween::To(*label, label->Color.a, 0, 0.5f).Delay(1);
//     Tween::ScaleTo(card, {1.2f, 1.2f}, 0.1f).Then(Tween::ScaleTo(card, {1, 1}, 0.2f));
//
// It sets out from where things are when its turn comes, and ends with its object. While the object is
// switched off it waits, unless RunsHidden. One of no length completes at once, in the same frame. Nobody
// needs to keep a Tween; who does can stop it or ask whether it runs.
class Tween {
public:
    static constexpr int Forever = -1;

    Tween() = default;

    // --- objects. Places in the world, or relative to the parent; degrees counter-clockwise, full turns
    // count
    static Tween MoveTo(SceneObject& object, Vec3 to, float seconds = 0);
    static Tween MoveLocalTo(SceneObject& object, Vec3 to, float seconds = 0);
    static Tween MoveBy(SceneObject& object, Vec3 way, float seconds = 0);  // local
    static Tween RotateTo(SceneObject& object, float degrees, float seconds = 0);
    static Tween RotateLocalTo(SceneObject& object, float degrees, float seconds = 0);
    static Tween RotateBy(SceneObject& object, float degrees, float seconds = 0);
    static Tween ScaleTo(SceneObject& object, Vec2 to, float seconds = 0);
    // Swings around the present scale, less and less: `swings` a second. With elasticity 0 it never goes
    // below it.
    static Tween PunchScale(SceneObject& object, Vec2 by, float seconds, float swings = 10,
                            float elasticity = 1);

    // --- rectangles
    static Tween SlideTo(RectTransform& rect, Vec2 anchoredPosition, float seconds = 0);

    // --- fields of a component: opacity, colours, fill amounts …
    static Tween To(Component& owner, float& field, float to, float seconds);
    static Tween To(Component& owner, Vec2& field, Vec2 to, float seconds);
    static Tween To(Component& owner, Color& field, Color to, float seconds);

    // --- anything else, as numbers that count up
    static Tween Count(Component& owner, double from, double to, float seconds,
                       std::function<void(double)> show);

    Tween& Delay(float seconds);
    Tween& Ease(engine::Ease ease);        // OutQuad when nothing is said
    Tween& AtSpeed(float unitsPerSecond);  // instead of a time; one that is not above 0 arrives at once
    Tween& Loop(int times = Forever);      // each time from the start
    Tween& PingPong(int ways = Forever);   // there and back; each way counts
    Tween& RunsHidden();
    Tween& OnComplete(std::function<void()> then);
    // `next` begins when this one and all that follow it have completed.
    Tween& Then(Tween next);

    // Ends it where it is, with all that would follow, without calling back. Only a punch lets go of the scale.
    void Stop();
    bool IsRunning() const;
    // Stops all that move this object, its rectangle or its components.
    static void StopAll(const SceneObject& object);
    // The same for all objects below it, too.
    static void StopAllBelow(const SceneObject& top);

private:
    struct State;
    class Runner;
    // What a tween does once it begins: the length of its way, for speeds, and what shows a share of it.
    struct Way {
        float length = 0;
        std::function<void(float)> show;
    };
    static Tween Start(SceneObject& object, const Object& owner, float seconds, std::function<Way()> begin);
    template <class Get, class Set, class Target>
    static Tween Blend(SceneObject& object, const Object& owner, float seconds, Get get, Set set,
                       Target target);
    template <class Concerns>
    static void StopThose(Concerns concerns);

    explicit Tween(std::shared_ptr<State> state) : state_(std::move(state)) {}
    std::shared_ptr<State> state_;
};

}  // namespace engine
