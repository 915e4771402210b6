#include <gtest/gtest.h>

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "foundation/motion/HeartBeat.h"
#include "foundation/motion/ObjectFader.h"
#include "foundation/motion/ObjectScaler.h"
#include "foundation/motion/ObjectSlider.h"
#include "foundation/motion/UI_TweenScale_Custom.h"
#include "support/World.h"

using namespace Kazven;
using engine::CreateObject;
using engine::SceneObject;
using engine::Vec3;

namespace {

float X(const engine::Component& component) { return component.GetTransform().LocalPosition().x; }
float Scale(const engine::Component& component) { return component.GetTransform().LocalScale().x; }

}  // namespace

TEST(ObjectSlider, GoesToTheOtherEndAndStopsWhereItIsHidden) {
    World world;
    auto& slider = CreateObject("Panel").AddComponent<Action::ObjectSlider>();
    slider.GetTransform().SetLocalPosition({100, 0});
    slider.PositionOffset = {200, 0, 0};
    slider.Speed = 2;  // one second for the way
    slider.bStartPass = true;
    int calls = 0;

    slider.SlideObject([&] { ++calls; });
    world.Run(0.5);
    EXPECT_GT(X(slider), 150);
    EXPECT_LT(X(slider), 300);
    EXPECT_EQ(calls, 0);
    world.Run(0.6);
    EXPECT_EQ(X(slider), 300);
    EXPECT_EQ(calls, 1);

    // A jump ends the slide that runs; nobody is called.
    slider.SlideObject([&] { ++calls; });
    world.Run(0.3);
    slider.SlideToTarget(false, [&] { ++calls; });
    world.Run(1.5);
    EXPECT_EQ(X(slider), 300);

    slider.SlideToOrg(true, [&] { ++calls; });
    world.Run(0.3);
    float halfWay = X(slider);
    slider.Owner().SetActive(false);
    slider.Owner().SetActive(true);
    world.Run(1.5);
    EXPECT_EQ(X(slider), halfWay);
    EXPECT_EQ(calls, 1);
}

TEST(ObjectSlider, BeginsAtItsTarget) {
    World world;
    auto& waits = CreateObject("Waits").AddComponent<Action::ObjectSlider>();
    auto& plays = CreateObject("Plays").AddComponent<Action::ObjectSlider>();
    waits.PositionOffset = plays.PositionOffset = {-100, 0, 0};
    plays.AutoPlay = true;
    waits.Speed = plays.Speed = 1;
    world.Frame();
    EXPECT_EQ(X(waits), -100);
    world.Run(1.1);
    EXPECT_EQ(X(waits), -100);
    EXPECT_EQ(X(plays), 0);
}

TEST(ObjectSlider, SentHomeBeforeItsStartItComesFromTheTarget) {
    World world;
    auto& part = CreateObject("Part").AddComponent<Action::ObjectSlider>();
    part.PositionOffset = {-200, 0, 0};
    part.Speed = 2;
    int calls = 0;
    part.SlideToOrg(true, [&] { ++calls; });
    EXPECT_EQ(X(part), -200);
    world.Run(0.5);
    EXPECT_LT(X(part), 0);
    world.Run(1.1);
    EXPECT_EQ(X(part), 0);
    EXPECT_EQ(calls, 1);
}

TEST(ObjectSlider, KeepsToItsEdgeWhenTheWindowGrows) {
    World world;
    SceneObject& screen = CreateObject("Screen");
    screen.MakeRect().SetSize({1000, 500});
    SceneObject& menu = CreateObject("Menu", &screen);
    menu.MakeRect().SetAnchors({1, 0.5f}, {1, 0.5f});
    menu.GetRect()->SetAnchoredPosition({-100, 0});
    auto& slider = menu.AddComponent<Action::ObjectSlider>();
    slider.PositionOffset = {200, 0, 0};
    slider.Speed = 2;
    slider.SlideToTarget(false);
    screen.GetRect()->SetSize({1400, 500});
    slider.SlideToOrg(true);
    world.Run(1.1);
    EXPECT_EQ(X(slider), 600);  // 100 from the right edge
}

TEST(ObjectFader, PlaysAndRewindsInTurns) {
    World world;
    SceneObject& object = CreateObject("Curtain");
    auto& picture = object.AddComponent<engine::Image>();
    auto& fader = object.AddComponent<Action::ObjectFader>();
    fader.UIGraphicArray = {picture, nullptr};
    fader.Type = Action::EFadeType::Out;
    fader.PlayRewind();  // not ready: nothing fades
    world.Run(1.1);
    EXPECT_EQ(picture.Color.a, 1);
    for (float alpha : {1.0f, 0.0f, 1.0f}) {
        fader.PlayRewind();
        world.Run(1.1);
        EXPECT_EQ(picture.Color.a, alpha);
    }
}

TEST(ObjectScaler, BouncesAroundItsOwnScale) {
    World world;
    SceneObject& object = CreateObject("Card");
    object.GetTransform().SetLocalScale({2, 2, 2});
    auto& scaler = object.AddComponent<Action::ObjectScaler>();
    scaler.Speed = 20;
    scaler.TargetScale = {1, 1, 1};
    scaler.ScaleToTarget(true);
    world.Run(1);
    EXPECT_EQ(Scale(scaler), 1);

    scaler.Bounce = true;
    scaler.ScaleToOrg(true);
    std::vector<float> turns;  // where it turns back
    for (float before = Scale(scaler), way = 1; turns.size() < 4 && engine::Time::FrameCount() < 600;) {
        world.Frame();
        float now = Scale(scaler);
        if ((now - before) * way < 0) turns.push_back(before), way = -way;
        before = now;
    }
    ASSERT_EQ(turns.size(), 4u);
    constexpr float Rates[] = {1.05f, 0.95f, 1.025f, 0.975f};
    for (size_t i = 0; i < 4; ++i) EXPECT_NEAR(turns[i], 2 * Rates[i], 0.05f) << i;
    world.Run(1);
    EXPECT_NEAR(Scale(scaler), 2, 0.05f);
}

TEST(HeartBeat, HiddenInMidBeatItKeepsItsSize) {
    World world;
    auto& heart = CreateObject("Heart").AddComponent<Action::HeartBeat>();
    float largest = 0;
    for (int i = 0; i < 120; ++i) {
        world.Frame();
        largest = std::max(largest, Scale(heart));
    }
    EXPECT_NEAR(largest, 1.05f, 0.01f);
    while (Scale(heart) < 1.03f) world.Frame();
    heart.Owner().SetActive(false);
    EXPECT_EQ(Scale(heart), 1);
}

TEST(UI_TweenScale_Custom, RepeatsUntilItIsHidden) {
    World world;
    auto& tween = CreateObject("Badge").AddComponent<UI_TweenScale_Custom>();
    tween.animCurve.Keys = {{0, 1}, {1, 2}};
    tween.speed = 2;
    tween.Play();
    float last = 0;
    int rounds = 0;
    for (int i = 0; i < 100; ++i) {  // 1.67 s
        world.Frame();
        rounds += Scale(tween) < last;
        last = Scale(tween);
    }
    EXPECT_EQ(rounds, 3);
    tween.Owner().SetActive(false);
    EXPECT_EQ(Scale(tween), 1);
}
