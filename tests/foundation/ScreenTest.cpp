#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/ui/RectTransform.h"
#include "foundation/screen/SafeAreaHelper.h"
#include "support/World.h"

using namespace Kazven;
using engine::Vec2;

TEST(SafeAreaHelper, MovesOnlyWhatIsStretched) {
    World world;
    auto& device = engine::Get<engine::Device>();
    device.Screen = {1000, 2000};
    struct Case {
        const char* what;
        Vec2 min, max;
        engine::Rect safe;
        Vec2 newMin, newMax;
    };
    for (const Case& c : {
             Case{"notch", {0, 0}, {1, 1}, {{0, 0}, {1000, 1900}}, {0, 0}, {1, 0.95f}},
             Case{"notch and bar",
                  {0.5f, 0.5f},
                  {0.5f, 0.5f},
                  {{0, 100}, {1000, 1800}},
                  {0, 0.05f},
                  {1, 0.9f}},
             Case{"strip", {0, 0.25f}, {1, 0.25f}, {{50, 100}, {900, 1800}}, {0.05f, 0.25f}, {0.95f, 0.25f}},
             Case{"column", {0.25f, 0}, {0.25f, 1}, {{50, 0}, {900, 1900}}, {0.25f, 0}, {0.25f, 0.95f}},
         }) {
        device.SafeArea = {};
        engine::SceneObject& root = engine::CreateObject(c.what);
        root.MakeRect().SetAnchors(c.min, c.max);
        engine::SceneObject& helper = engine::CreateObject("Helper");
        helper.SetActive(false);
        helper.AddComponent<Utils::SafeAreaHelper>().Root = root;
        helper.SetActive(true);
        device.SafeArea = c.safe;
        world.Run(1.1);
        EXPECT_EQ(root.GetRect()->AnchorMin(), c.newMin) << c.what;
        EXPECT_EQ(root.GetRect()->AnchorMax(), c.newMax) << c.what;
    }
}
