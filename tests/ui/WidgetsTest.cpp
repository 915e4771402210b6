#include <gtest/gtest.h>

#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/input/InputGates.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Finger.h"
#include "engine/ui/RectTransform.h"
#include "support/Player.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/SkeletonForUI.h"
#include "ui/widgets/ToolTipItem.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

using engine::Templates::Parse;

TEST(TabStrip, ALockedTabStaysClosed) {
    World world;
    auto& strip = engine::Instantiate(*Parse("Strip", R"({
        "rect": { "size": [300, 300] }, "Canvas": {},
        "UITab_2": { "KeepPlaces": true, "tabList": [
            { "BtnTabEntry": "Tab0", "TabContent": "Page0" }, { "BtnTabEntry": "Tab1", "TabContent": "Page1" } ] },
        "children": [
            { "name": "Tab0", "rect": { "place": [0, 0], "size": [100, 50] }, "Image": {}, "Button": {}, "BtnTab_2": { "Btn": "Tab0" } },
            { "name": "Tab1", "rect": { "place": [100, 0], "size": [100, 50] }, "Image": {}, "Button": {}, "BtnTab_2": { "Btn": "Tab1" } },
            { "name": "Page0", "rect": {} }, { "name": "Page1", "rect": {} } ] })"));
    auto& tabs = *strip.GetComponent<UITab_2>();
    int heard = 0;
    tabs.AddListener(1, [&heard] { ++heard; });
    tabs.Initialize(0);
    auto shows = [&strip](const char* page) { return strip.Find(page)->ActiveSelf(); };

    tabs.SetLock(1, true);
    world.Tap("Strip/Tab1");
    EXPECT_EQ(heard, 0);
    EXPECT_TRUE(shows("Page0") && !shows("Page1"));
    tabs.SetLock(1, false);
    world.Tap("Strip/Tab1");
    EXPECT_EQ(heard, 1);
    EXPECT_TRUE(!shows("Page0") && shows("Page1"));
    EXPECT_EQ(tabs.Index(), 1);
}

TEST(HeldButton, RepeatsUntilItIsLetGoAndItsScreenStays) {
    World world;
    auto& button = engine::Instantiate(*Parse("Held", R"({
        "rect": { "size": [200, 200] }, "Canvas": {}, "Image": {},
        "KazvenButton": { "HoldTime": 0.5, "InvokeTerm": 0.1 } })"));
    auto& held = *button.GetComponent<KazvenButton>();
    int pressed = 0, finished = 0;
    bool couldLeave = false;
    held.OnPress.Add([&] {
        ++pressed;
        couldLeave = engine::Get<engine::InputGates>().IsOpen(engine::Gate::Back);
    });
    held.OnFinishPress.Add([&] { ++finished; });

    world.Tap("Held");
    EXPECT_EQ(pressed + finished, 0);
    world.Drag({0, 0}, {1, 0}, 1.05);
    EXPECT_NEAR(pressed, 5, 1);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(couldLeave);
    world.Run(1);
    EXPECT_NEAR(pressed, 5, 1);
    EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Back));
}

TEST(Tooltip, StaysOnTheScreenAndBesideWhatWasTouched) {
    Player player({}, "build/content");
    auto& tooltip = *engine::Instantiate(*engine::Templates::Find("ToolTipItem")).GetComponent<ToolTipItem>();
    auto& screen = engine::Instantiate(*Parse(
        "Screen", R"({ "Canvas": {}, "children": [{ "name": "Cell", "rect": { "size": [100, 100] } }] })"));
    engine::RectTransform& cell = *screen.Find("Cell")->GetRect();
    engine::Vec2 half = engine::Get<engine::Window>().ScreenSize() * 0.5f;
    for (float x : {-1.0f, -0.5f, 0.5f, 1.0f}) {
        for (float y : {-1.0f, 0.0f, 1.0f}) {
            cell.SetPosition({x * half.x, y * half.y, 0});
            ToolTipItem::Show("Moon dust", "It glitters.", "Found in dungeons", *screen.Find("Cell"));
            player.Frame();
            engine::Rect box = tooltip.TfTooltip->GetRect()->WorldRect(), touched = cell.WorldRect();
            EXPECT_TRUE(box.Min().x >= -half.x && box.Max().x <= half.x) << x << ", " << y;
            EXPECT_TRUE(box.Min().y >= -half.y && box.Max().y <= half.y) << x << ", " << y;
            EXPECT_TRUE(box.Max().y <= touched.Min().y || box.Min().y >= touched.Max().y) << x << ", " << y;
        }
    }
    EXPECT_TRUE(tooltip.TfTooltip->IsActive());
    screen.SetActive(false);
    player.Frame();
    EXPECT_FALSE(tooltip.TfTooltip->IsActive()) << "what it speaks of has gone";

    auto& page = engine::Instantiate(*Parse("Page", R"({ "Canvas": {}, "children": [
        { "name": "Background", "rect": { "margins": [0, 0, 0, 0] }, "Image": {} },
        { "name": "List", "rect": { "size": [200, 200] }, "ClipArea": {}, "children": [
            { "name": "Cell", "rect": { "place": [140, 0], "size": [160, 160] }, "Image": {} }] }] })"));
    ToolTipItem::Show("Moon dust", "It glitters.", "Found in dungeons", *page.Find("List/Cell"));
    player.Run(0.1);
    EXPECT_TRUE(tooltip.TfTooltip->IsActive()) << "the middle of what was touched is scrolled out of sight";
    engine::Instantiate(*Parse("Outcome", R"({ "Canvas": { "SortingOrder": 1 }, "Image": {} })"));
    player.Frame();
    EXPECT_FALSE(tooltip.TfTooltip->IsActive()) << "something has opened over it";
}

TEST(CharacterArt, WhoWasAskedForLastShows) {
    Player player({}, "build/content");
    engine::SceneObject& object = engine::CreateObject("Art");
    object.MakeRect();
    object.AddComponent<engine::SkeletonGraphic>();
    auto& art = object.AddComponent<SkeletonForUI>();
    const engine::SkeletonAsset& shown = art.skeleton->Data;
    auto ask = [&art](const char* code) { art.ChangeCommonSkeletonAsset(code, "Idle"); };
    ask("pet_whisk");
    player.Run(0.5);
    ASSERT_TRUE(shown);
    engine::SkeletonAsset whisk = shown;

    art.PoseAnimation();
    ask("pet_plip");
    ask("pet_whisk");
    ask("pet_plip");
    player.Run(0.5);
    EXPECT_TRUE(shown && shown != whisk);
    art.PoseAnimation();
    EXPECT_TRUE(art.IsShowingOff()) << "the pose of the one before has ended with it";

    art.ReleaseSkeleton();
    ask("pet_plip");
    player.Run(0.5);
    EXPECT_TRUE(shown);
    for (const char* skin : {"water", "fire"}) {
        art.ChangeCommonSkeletonAssetWithSkin("puddling", skin, "Idle");
        player.Run(0.5);
        EXPECT_EQ(art.skeleton->InitialSkin, skin);
    }
}

}  // namespace Kazven::UI
