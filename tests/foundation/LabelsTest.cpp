#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "foundation/TextTweenExtension.h"
#include "support/World.h"

using namespace Kazven::TextTweenExtension;

TEST(Labels, CountToTheirNumber) {
    World world;
    auto& label = engine::CreateObject("Label").AddComponent<engine::Text>();
    world.Frame();
    label.SetText("0");
    SetTweenComma(label, 1000, 0.5f);
    for (int frame = 2; frame < 30; ++frame) world.Frame();
    EXPECT_EQ(label.GetText(), "967");
    world.Frame();
    EXPECT_EQ(label.GetText(), "1,000");

    struct Case {
        const char* from;
        void (*count)(engine::Text&, float, float);
        float to;
        const char *halfWay, *end;
    };
    for (const Case& c : {
             Case{"1,000", SetTween, 2000, "1500", "2000"},
             Case{"12.50%", SetTweenPercent, 0.25f, "18.75%", "25.00%"},
             Case{"", SetTweenPercent, 0.5f, "25.00%", "50.00%"},
             Case{"1a", SetTweenConvert, 3000, "2a", "3a"},
             Case{"?", SetTweenConvert, 3000, "1.5a", "3a"},
         }) {
        label.SetText(c.from);
        c.count(label, c.to, 2);
        for (int frame = 1; frame < 60; ++frame) world.Frame();
        EXPECT_EQ(label.GetText(), c.halfWay) << c.from;
        world.Run(1.1);
        EXPECT_EQ(label.GetText(), c.end) << c.from;
    }
}

TEST(Labels, ShowNothingOldAfterwards) {
    World world;
    auto& label = engine::CreateObject("Label").AddComponent<engine::Text>();
    SetTween(label, 500, 1);
    world.Run(0.5);
    SetTween(label, 0, 1);
    world.Run(1);
    EXPECT_EQ(label.GetText(), "0");
    SetTween(label, 70, 0);
    EXPECT_EQ(label.GetText(), "70");
    SetTween(label, 500, 1);
    world.Run(0.5);
    label.Owner().SetActive(false);
    EXPECT_EQ(label.GetText(), "500");
    SetTween(label, 80, 1);
    EXPECT_EQ(label.GetText(), "80");
}
