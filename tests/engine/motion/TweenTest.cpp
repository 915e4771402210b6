/*
 * Plays tweens frame by frame and compares positions, scales and callbacks with values worked out
 * by hand. Where objects move, a test first makes a World, then creates objects, starts tweens on
 * them and moves time on with Frame or Run. Easing functions and curves are checked by plain
 * calls, without a World.
 */
#include <gmock/gmock.h>

#include "engine/math/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "support/World.h"

using namespace engine;
using testing::ElementsAre;

namespace {

constexpr float Near = 1e-4f;

float X(const SceneObject& object) { return object.GetTransform().LocalPosition().x; }

}  // namespace

TEST(Tweens, MoveAsTheyAreTold) {
    struct Case {
        const char* name;
        std::function<Tween(SceneObject&)> start;
        // Both are values of x. The looped move by 8 in 0.4 s is a quarter into its second pass at
        // 0.5 s, so 12; at 2 s its fifth pass has just ended and x is back at 10. At speed 8, half
        // a second covers 4 of the 10 units, so 14.
        float atHalfASecond, atTheEnd;
    };
    // From x = 10; two seconds in all.
    const Case cases[] = {
        {"to", [](auto& o) { return Tween::MoveTo(o, {20, 0}, 1).Ease(Ease::Linear); }, 15, 20},
        {"by", [](auto& o) { return Tween::MoveBy(o, {-4, 0}, 1).Ease(Ease::Linear); }, 8, 6},
        {"at a speed", [](auto& o) { return Tween::MoveTo(o, {20, 0}).AtSpeed(8).Ease(Ease::Linear); }, 14,
         20},
        {"slower and slower", [](auto& o) { return Tween::MoveTo(o, {20, 0}, 1); }, 17.5f, 20},
        {"late", [](auto& o) { return Tween::MoveTo(o, {20, 0}, 1).Delay(0.25f).Ease(Ease::Linear); }, 12.5f,
         20},
        {"again and again", [](auto& o) { return Tween::MoveBy(o, {8, 0}, 0.4f).Ease(Ease::Linear).Loop(); },
         12, 10},
        {"there and back",
         [](auto& o) { return Tween::MoveBy(o, {8, 0}, 0.4f).Ease(Ease::Linear).PingPong(2); }, 16, 10},
        {"one after the other",
         [](auto& o) {
             // The first move ends at 18 after 0.4 s; 0.1 s of the second's 0.2 s then adds 1,
             // hence 19.
             return Tween::MoveBy(o, {8, 0}, 0.4f).Then(Tween::MoveBy(o, {2, 0}, 0.2f).Ease(Ease::Linear));
         },
         19, 20},
        {"without length", [](auto& o) { return Tween::MoveTo(o, {20, 0}); }, 20, 20},
        {"at no speed", [](auto& o) { return Tween::MoveTo(o, {20, 0}).AtSpeed(0); }, 20, 20},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        World world;
        SceneObject& object = CreateObject("Object");
        object.GetTransform().SetLocalPosition({10, 0});
        Tween tween = each.start(object);
        // A frame of no length lets the tween begin without using up time, so the five frames
        // below amount to half a second of it.
        world.Frame(0);  // sets out
        for (int i = 0; i < 5; ++i) world.Frame(0.1);
        EXPECT_NEAR(X(object), each.atHalfASecond, 1e-3f);
        for (int i = 0; i < 15; ++i) world.Frame(0.1);
        EXPECT_NEAR(X(object), each.atTheEnd, 1e-3f);
    }
}

TEST(Tweens, EndInTheirWays) {
    World world;
    std::vector<std::string> done;
    auto note = [&](std::string name) { return [&done, name] { done.push_back(name); }; };
    SceneObject &stopped = CreateObject("Stopped"), &destroyed = CreateObject("Destroyed"),
                &hidden = CreateObject("Hidden"), &other = CreateObject("Other");
    WidgetGroup& group = stopped.AddComponent<WidgetGroup>();

    Tween::MoveBy(stopped, {10, 0}, 1).OnComplete(note("stopped"));
    Tween::To(group, group.Alpha, 0, 1).OnComplete(note("its component"));
    Tween::MoveBy(destroyed, {10, 0}, 1).OnComplete(note("destroyed"));
    Tween::MoveBy(hidden, {10, 0}, 1).OnComplete(note("hidden"));
    Tween::MoveBy(hidden, {0, 10}, 1).RunsHidden().OnComplete(note("runs hidden"));
    Tween::MoveBy(other, {10, 0}, 0).OnComplete([&] {
        note("at once")();
        // What begins in a callback runs as well.
        Tween::MoveBy(other, {10, 0}, 0.1f).OnComplete(note("after it"));
    });
    Tween chain = Tween::MoveBy(other, {0, 1}, 0.1f);
    chain.Then(Tween::ScaleTo(stopped, {2, 2}, 0.1f).OnComplete(note("chained")));
    world.Frame();
    EXPECT_THAT(done, ElementsAre("at once"));

    world.Run(0.5);
    EXPECT_FLOAT_EQ(stopped.GetTransform().LocalScale().x, 2);
    // Half a second into moves of one second, stopping leaves x and alpha partway and calls no
    // OnComplete, not even for the tween on the component. The scaling had ended by then, so its
    // callback was heard.
    Tween::StopAll(stopped);
    Destroy(destroyed);
    // Hiding only holds up the first of the two moves, which completes once the object is shown
    // again; the RunsHidden one ends meanwhile.
    hidden.SetActive(false);
    world.Run(1);
    EXPECT_GT(group.Alpha, 0);
    EXPECT_GT(X(stopped), 0);
    EXPECT_LT(X(stopped), 10);
    EXPECT_THAT(done, ElementsAre("at once", "after it", "chained", "runs hidden"));
    hidden.SetActive(true);
    world.Run(1);
    EXPECT_EQ(done.back(), "hidden");
    EXPECT_FLOAT_EQ(X(hidden), 10);
}

TEST(Tweens, PunchesReturnToTheScaleBeforeThem) {
    World world;
    SceneObject& object = CreateObject("Object");
    float largest = 0;
    for (int i = 0; i < 60; ++i) {
        if (i % 5 == 0 && i < 30) Tween::PunchScale(object, {0.3f, 0.3f}, 0.2f);
        world.Frame();
        largest = std::max(largest, object.GetTransform().LocalScale().x);
    }
    // Six punches start five frames apart. If they added up, or took an already swollen scale for
    // the one to return to, the size would pass 1.3 or not settle at 1.
    EXPECT_GT(largest, 1.15f);
    EXPECT_LT(largest, 1.3f);
    EXPECT_FLOAT_EQ(object.GetTransform().LocalScale().x, 1);
}

TEST(Tweens, EasesStartAndArrive) {
    for (Ease ease : EnumMembers<Ease>()) {
        EXPECT_NEAR(Eased(ease, 0), 0, 1e-3f) << EnumName(ease);
        EXPECT_NEAR(Eased(ease, 1), 1, 1e-3f) << EnumName(ease);
    }
    EXPECT_NEAR(Eased(Ease::InQuad, 0.5f), 0.25f, Near);
    EXPECT_NEAR(Eased(Ease::InOutCirc, 0.5f), 0.5f, Near);
    // The first bounce follows 7.5625 t², which reaches 1 at t = 1 / 2.75.
    EXPECT_NEAR(Eased(Ease::OutBounce, 1 / 2.75f), 1, Near);
}

TEST(Curves, RunThroughTheirKeysAndNotBeyond) {
    Curve curve{{{0, 1}, {0.2f, 1.3f}, {0.4f, 1.3f}, {1, 0}}};
    for (const Curve::Key& key : curve.Keys) EXPECT_NEAR(curve.Evaluate(key.time), key.value, Near);
    EXPECT_EQ(curve.Evaluate(-1), 1);
    EXPECT_EQ(curve.Evaluate(7), 0);
    for (float time = 0; time < 1; time += 0.01f) {
        // An interpolation that swings past its keys would show between the two equal ones of 1.3,
        // at 0.2 and 0.4.
        EXPECT_LE(curve.Evaluate(time), 1.3f + Near);
        EXPECT_GE(curve.Evaluate(time), -Near);
    }
    EXPECT_EQ(Curve().Evaluate(1), 0);
}
