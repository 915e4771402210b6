#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "support/World.h"
#include "ui/CameraController.h"

using namespace Kazven;

TEST(CameraZoom, WidensTheBoundsAsItComesNearer) {
    World world;
    auto& camera = engine::CreateObject("Camera").AddComponent<engine::Camera>();
    auto& controller = camera.Owner().AddComponent<CameraController>();
    controller.MainCamera = &camera;
    camera.HalfHeight = 10;
    world.Frame();
    auto& input = engine::Get<engine::Input>();
    auto pinch = [&](float from, float to) {
        for (int finger : {0, 1}) input.Press({finger ? from : -from, 0}, finger);
        world.Frame();
        for (int finger : {0, 1}) input.Move({finger ? to : -to, 0}, finger);
        world.Frame();
        for (int finger : {0, 1}) input.Release(finger);
        world.Frame();
    };
    auto keptAt = [&](float x) {
        camera.GetTransform().SetPosition({x, 0, 0});
        pinch(50, 50);
        return camera.GetTransform().Position().x;
    };
    EXPECT_FLOAT_EQ(keptAt(100), 20);
    pinch(50, 55);  // ten pixels apart
    EXPECT_FLOAT_EQ(camera.HalfHeight, 5);
    EXPECT_FLOAT_EQ(keptAt(100), 40);
    pinch(50, 90);
    EXPECT_FLOAT_EQ(camera.HalfHeight, 0.1f);
}
