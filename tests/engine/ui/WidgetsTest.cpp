#include <SDL2/SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Files.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/input/InputGates.h"
#include "engine/input/Script.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Cutout.h"
#include "engine/ui/Finger.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "support/World.h"

using namespace engine;

namespace {

SceneObject& Screen() {
    SceneObject& screen = CreateObject("Screen");
    screen.AddComponent<Canvas>();
    return screen;
}

SceneObject& Box(const char* name, SceneObject& parent, Vec2 position, Vec2 size) {
    SceneObject& box = CreateObject(name, &parent);
    box.MakeRect().SetSize(size);
    box.GetRect()->SetAnchoredPosition(position);
    box.AddComponent<Image>();
    return box;
}

// In a view of 200 × 300, with rows as wide and 50 high.
RecyclingList& ListInView() {
    SceneObject& view = Box("View", Screen(), {0, 0}, {200, 300});
    SceneObject& content = Box("Content", view, {}, {200, 0});
    view.AddComponent<ScrollView>().Content = content;
    auto& list = content.AddComponent<RecyclingList>();
    list.Row = Box("Row", content, {}, {200, 50});
    return list;
}

struct Counter {
    int count = 0;
    void operator()() { ++count; }
};

}  // namespace

TEST(Rectangles, StandWhereTheirAnchorsSay) {
    World world;
    SceneObject& screen = Screen();
    struct Case {
        const char* what;
        Vec2 min, max, pivot, position, delta;
        Vec2 center, size;  // in the world
    };
    constexpr Case Cases[] = {
        {"middle", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {10, 20}, {100, 50}, {10, 20}, {100, 50}},
        {"corner", {1, 1}, {1, 1}, {1, 1}, {-30, -40}, {100, 50}, {880, 475}, {100, 50}},
        {"strip", {0, 0}, {1, 0}, {0.5f, 0}, {0, 8}, {-40, 100}, {0, -482}, {1880, 100}},
        {"all", {0, 0}, {1, 1}, {0, 0}, {0, 0}, {0, 0}, {0, 0}, {1920, 1080}},
        {"inset", {0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, -40}, {0, 0}, {1900, 1040}},
    };
    for (const Case& c : Cases) {
        RectTransform& rect = *Box("Box", screen, {}, {}).GetRect();
        rect.SetAnchors(c.min, c.max);
        rect.SetPivot(c.pivot);
        rect.SetAnchoredPosition(c.position);
        rect.SetSizeDelta(c.delta);
        EXPECT_EQ(rect.WorldRect().Center(), c.center) << c.what;
        EXPECT_EQ(rect.WorldRect().size, c.size) << c.what;
    }
    SceneObject& frame = Box("Frame", screen, {200, 0}, {400, 400});
    SceneObject& moved = Box("Moved", screen, {50, 60}, {10, 10});
    moved.SetParent(&frame, true);
    EXPECT_EQ(moved.GetRect()->WorldRect().Center(), Vec2(50, 60));
    moved.SetParent(&screen, false);
    EXPECT_EQ(moved.GetRect()->WorldRect().Center(), Vec2(-150, 60));
}

TEST(Rectangles, AreMeasuredFromAnyCorner) {
    World world;
    SceneObject& screen = Screen();
    struct Case {
        const char* rect;
        Rect inScreen;
    };
    const Case Cases[] = {
        {R"("place": [32, 16], "size": [88, 40])", {{-928, 484}, {88, 40}}},
        {R"("place": [32, 16], "size": [88, 40], "from": "LowerRight")", {{840, -524}, {88, 40}}},
        {R"("place": [10, 20], "size": [100, 50], "from": "Center", "pivot": [0, 1])",
         {{-40, -45}, {100, 50}}},
        {R"("place": [32, 16], "size": ["fill", 104], "from": "Upper")", {{-928, 420}, {1856, 104}}},
        {R"("margins": [10, 20, 30, 40])", {{-950, -500}, {1880, 1020}}},
    };
    for (const Case& c : Cases) {
        SceneObject* made = Templates::Parse("Box", R"({"rect": {)" + std::string(c.rect) + "}}");
        ASSERT_TRUE(made);
        Rect is = Instantiate(*made, &screen).GetRect()->WorldRect();
        EXPECT_EQ(is.Min(), c.inScreen.Min()) << c.rect;
        EXPECT_EQ(is.size, c.inScreen.size) << c.rect;
    }
}

TEST(Rectangles, ComeWithWhatNeedsThem) {
    World world;
    Templates::Parse("Bare", R"({"position": [300, 0], "Image": {}, "Button": {}})");
    Counter clicks;
    SceneObject& bare = Instantiate(*Templates::Find("Bare"), &Screen());
    bare.GetComponent<Button>()->OnClick.Add([&] { clicks(); });
    Get<Input>().Press({300, 0});
    world.Frame();
    Get<Input>().Release();
    world.Frame();
    EXPECT_EQ(clicks.count, 1);
}

TEST(Rectangles, InTheWorldAreSmallWhateverTheirScale) {
    World world;
    SceneObject& bar = CreateObject("Bar");
    bar.AddComponent<WorldCanvas>();
    SceneObject& end = Box("End", bar, {80, 0}, {10, 10});
    EXPECT_FLOAT_EQ(end.GetTransform().Position().x, 2);
    bar.GetTransform().SetLocalScale({1.5f, 1.5f, 1});
    EXPECT_FLOAT_EQ(end.GetTransform().Position().x, 3);
    bar.SetParent(&CreateObject("Unit"), true);
    EXPECT_FLOAT_EQ(end.GetTransform().Position().x, 3);
}

TEST(Layout, IsRightTheMomentItIsAskedFor) {
    World world;
    SceneObject& list = Box("List", Screen(), {0, 0}, {300, 10});
    auto& lines = list.AddComponent<VerticalLayout>();
    lines.Spacing = 10;
    lines.Top = lines.Bottom = 5;
    lines.Stretch = true;
    list.AddComponent<SizeFitter>().Width = false;
    SceneObject &a = Box("A", list, {}, {50, 40}), &b = Box("B", list, {}, {50, 60});
    EXPECT_EQ(list.GetRect()->Size(), Vec2(300, 120));
    EXPECT_EQ(b.GetRect()->WorldRect(), (Rect{{-150, -55}, {300, 60}}));
    a.SetActive(false);
    EXPECT_EQ(list.GetRect()->Size(), Vec2(300, 70));
    EXPECT_EQ(b.GetRect()->WorldRect().Center(), Vec2(0, 0));
    Destroy(b);
    a.SetActive(true);
    EXPECT_EQ(list.GetRect()->Size(), Vec2(300, 50));
    lines.Top = 25;
    world.Frame();
    EXPECT_EQ(list.GetRect()->Size(), Vec2(300, 70));
}

TEST(Touches, ReachWhatAPlayerSees) {
    World world;
    SceneObject& screen = Screen();
    SceneObject& object = Box("Play", screen, {0, 0}, {200, 80});
    auto& button = object.AddComponent<Button>();
    Text& label = CreateObject("Label", &object).AddComponent<Text>();
    label.Owner().MakeRect().Stretch();
    Counter clicks;
    button.OnClick.Add([&] { clicks(); });

    world.Tap("Screen/Label");
    EXPECT_EQ(clicks.count, 1);

    SceneObject& cover = Box("Cover", screen, {0, 0}, {1920, 1080});
    EXPECT_EQ(Finger::SpotOf("Play").reason, "Play is covered by Screen/Cover");
    cover.GetComponent<Image>()->Touchable = false;
    EXPECT_EQ(Finger::SpotOf("Play").reason, "");
    auto& dim = cover.AddComponent<Cutout>();
    EXPECT_NE(Finger::SpotOf("Play").reason, "");
    dim.Hole = object;
    world.Tap("Play");
    EXPECT_EQ(clicks.count, 2);

    button.Interactable = false;
    world.Tap("Play");
    EXPECT_EQ(clicks.count, 2);
    button.Interactable = true;
    GateGuard shut(Gate::Touches);
    world.Tap("Play");
    EXPECT_EQ(clicks.count, 2);
    auto* canvas = object.GetComponentInParent<Canvas>();
    canvas->IgnoresGates = true;
    world.Tap("Play");
    EXPECT_EQ(clicks.count, 3);
    canvas->IgnoresGates = false;
    clicks.count = 2;
    shut.Release();

    // Pressed, then left before the finger goes up.
    Get<Input>().Press({0, 0});
    world.Frame();
    Get<Input>().Move({0, 300});
    world.Frame();
    Get<Input>().Release();
    world.Frame();
    EXPECT_EQ(clicks.count, 2);
}

TEST(Touches, FollowTheOrderOfCanvases) {
    World world;
    SceneObject& screen = Screen();
    SceneObject& menu = Box("Menu", screen, {0, 0}, {400, 400});
    SceneObject& popup = Box("Popup", menu, {100, 0}, {100, 100});
    SceneObject& cover = Box("Cover", screen, {0, 0}, {400, 400});
    EXPECT_EQ(Get<Pointers>().ObjectAt({100, 0}), &cover);
    popup.AddComponent<Canvas>().SortingOrder = 1;
    EXPECT_EQ(Get<Pointers>().ObjectAt({100, 0}), &popup);
    menu.AddComponent<WidgetGroup>().Touchable = false;
    EXPECT_EQ(Get<Pointers>().ObjectAt({100, 0}), &cover);
}

TEST(Touches, AButtonMayEndItsScreen) {
    World world;
    SceneObject& screen = Screen();
    SceneObject& close = Box("Close", screen, {0, 0}, {100, 100});
    Ref<SceneObject> gone = screen;
    close.AddComponent<Button>().OnClick.Add([&] { Destroy(screen); });
    world.Tap("Close");
    EXPECT_FALSE(gone);
}

TEST(Touches, AFaultBehindAButtonEndsNothingElse) {
    World world;
    world.ExpectErrors();
    SceneObject& screen = Screen();
    Box("Broken", screen, {0, 0}, {100, 100}).AddComponent<Button>().OnClick.Add([] {
        throw std::runtime_error("nobody thought of this");
    });
    world.Tap("Broken");
    EXPECT_THAT(world.Errors,
                testing::ElementsAre("Button: Screen/Broken, OnPointerClick: nobody thought of this"));
}

TEST(Toggles, OneOfAGroupIsOn) {
    World world;
    SceneObject& screen = Screen();
    auto& group = screen.AddComponent<ToggleGroup>();
    std::string heard;
    std::vector<Toggle*> toggles;
    for (const char* name : {"A", "B"}) {
        Toggle& toggle =
            Box(name, screen, {name[0] == 'A' ? -200.0f : 200.0f, 0}, {100, 100}).AddComponent<Toggle>();
        toggle.Group = group;
        toggle.OnChange.Add([&heard, name](bool on) { heard += name + std::string(on ? "+" : "-"); });
        toggles.push_back(&toggle);
    }
    toggles[1]->SetOnSilently(true);
    toggles[0]->SetOnSilently(true);
    world.Tap("B");
    world.Tap("B");
    toggles[1]->SetOn(true);
    EXPECT_EQ(heard, "A-B+");
}

TEST(Sliders, KeepLargeAmountsExact) {
    World world;
    auto& slider = Box("Slider", Screen(), {0, 0}, {400, 40}).AddComponent<Slider>();
    slider.Max = 20'000'001;
    slider.Whole = true;
    double heard = 0;
    slider.OnChange.Add([&](double value) { heard = value; });
    slider.SetValue(20'000'001);
    EXPECT_EQ(heard, 20'000'001);
}

TEST(Scrolling, IsToldWhenTheContentHasMoved) {
    World world;
    SceneObject& view = Box("View", Screen(), {0, 0}, {400, 300});
    auto& scroll = view.AddComponent<ScrollView>();
    SceneObject& content = Box("Content", view, {}, {400, 100});
    scroll.Content = content;
    auto& list = content.AddComponent<RecyclingList>();
    list.Row = Box("Row", content, {}, {400, 50});
    // More rows come when the end is near.
    int told = 0;
    scroll.OnScrolled.Add([&] {
        ++told;
        list.SetCount(list.Count() + 10);
    });
    list.Show(10, [](SceneObject&, int) {});
    EXPECT_EQ(told, 0);
    scroll.SetOffset({0, 200});
    EXPECT_EQ(told, 1);
    EXPECT_EQ(list.Count(), 20);
}

TEST(Scrolling, PullsTheContentAndSparesItsButtons) {
    World world;
    SceneObject& view = Box("View", Screen(), {0, 0}, {400, 300});
    view.AddComponent<ClipArea>();
    auto& scroll = view.AddComponent<ScrollView>();
    SceneObject& content = Box("Content", view, {}, {400, 100});
    scroll.Content = content;
    SceneObject& row = Box("Row", content, {}, {400, 50});
    Counter clicks;
    row.AddComponent<Button>();
    auto& list = content.AddComponent<RecyclingList>();
    list.Row = row;
    std::vector<std::string> filled;
    list.Show(1000, [&](SceneObject& shown, int index) {
        shown.Name = "Row" + std::to_string(index);
        shown.GetComponent<Button>()->OnClick.RemoveAll();
        shown.GetComponent<Button>()->OnClick.Add([&] { clicks(); });
    });
    EXPECT_EQ(content.GetRect()->Size().y, 50'000);
    EXPECT_LE(content.ChildCount(), 9u) << "rows that do not show do not exist";
    EXPECT_EQ(Finger::SpotOf("Row0").reason, "");

    Input& input = Get<Input>();
    input.Press({0, -100});
    world.Frame();
    for (int i = 1; i <= 10; ++i) {
        input.Move({0, -100.0f + static_cast<float>(i) * 20});
        world.Frame();
    }
    for (int i = 0; i < 20; ++i) world.Frame();
    input.Release();
    world.Run(0.5);
    EXPECT_EQ(clicks.count, 0);
    EXPECT_NEAR(scroll.Offset().y, 200, 1);
    EXPECT_FALSE(list.RowOf(0));

    list.MoveTo(999);
    EXPECT_EQ(scroll.Offset().y, 50'000 - 300);
    ASSERT_TRUE(list.RowOf(999));
    world.Tap("Row999");
    EXPECT_EQ(clicks.count, 1);
}

TEST(Scrolling, AcrossIsLeftToTheViewAround) {
    World world;
    SceneObject& outer = Box("Outer", Screen(), {0, 0}, {400, 400});
    SceneObject& page = Box("Page", outer, {}, {400, 1000});
    SceneObject& strip = Box("Strip", page, {0, 400}, {400, 200});
    SceneObject& cards = Box("Cards", strip, {}, {1000, 200});
    auto& down = outer.AddComponent<ScrollView>();
    down.Content = page;
    down.SetOffset({0, 0});
    auto& right = strip.AddComponent<ScrollView>();
    right.Content = cards;
    right.Horizontal = true;
    right.Vertical = false;
    strip.AddComponent<ClipArea>();
    outer.AddComponent<ClipArea>();

    world.Drag({0, 150}, {-100, 150});
    EXPECT_GT(right.Offset().x, 50);
    EXPECT_EQ(down.Offset().y, 0);
    world.Drag({0, 100}, {0, 200});
    EXPECT_GT(down.Offset().y, 50);
    // What both views cut off cannot be touched.
    EXPECT_NE(Get<Pointers>().ObjectAt({0, 190}), nullptr);
    EXPECT_EQ(Get<Pointers>().ObjectAt({0, 210}), nullptr);
}

TEST(Scrolling, RowsMayBeAsLongAsTheirText) {
    World world;
    RecyclingList& list = ListInView();
    auto& scroll = *list.Owner().Parent()->GetComponent<ScrollView>();
    list.OwnSizes = true;
    list.Spacing = {0, 10};
    list.Show(20, [](SceneObject& row, int index) { row.GetRect()->SetHeight(index % 2 ? 100 : 40); });
    EXPECT_EQ(list.RowOf(0)->GetRect()->WorldRect(), (Rect{{-100, 110}, {200, 40}}));
    EXPECT_EQ(list.RowOf(1)->GetRect()->WorldRect(), (Rect{{-100, 0}, {200, 100}}));
    list.MoveTo(19);
    EXPECT_EQ(list.RowOf(19)->GetRect()->WorldRect().Min().y, -150);
    // Going back, rows that turn out longer must not push away what shows.
    for (int i = 0; i < 300 && scroll.Offset().y > 0; ++i) {
        int top = 0;
        while (!list.RowOf(top)) ++top;
        float before = list.RowOf(top + 1)->GetRect()->WorldRect().Min().y;
        scroll.SetOffset(scroll.Offset() - Vec2{0, 15});
        world.Frame();
        ASSERT_NEAR(list.RowOf(top + 1)->GetRect()->WorldRect().Min().y, before - 15, 0.1f) << i;
    }
    EXPECT_EQ(scroll.MaxOffset().y, 10 * 140 + 19 * 10 - 300);
}

TEST(Scrolling, AListThatRunsUpwardsKeepsThePlaceOfWhoReadsOnInIt) {
    World world;
    RecyclingList& list = ListInView();
    auto& scroll = *list.Owner().Parent()->GetComponent<ScrollView>();
    list.Upwards = true;
    int joined = 0;  // at the lower end, as row 0
    auto fill = [](SceneObject&, int) {};
    auto placeOf = [&](int message) { return list.RowOf(message + joined)->GetRect()->WorldRect().Min().y; };
    list.Show(20, fill);
    world.Frame();
    EXPECT_EQ(placeOf(0), -150);
    joined = 1;
    list.Show(21, fill);
    world.Frame();
    EXPECT_EQ(placeOf(-1), -150);  // who stands at the end sees the new one

    scroll.SetOffset(scroll.Offset() - Vec2{0, 200});
    world.Frame();
    float before = placeOf(5);
    joined = 2;
    list.Show(22, fill);
    world.Frame();
    EXPECT_EQ(placeOf(5), before);
}

TEST(Writing, GoesToTheFieldThatWasTapped) {
    World world;
    SceneObject& field = Box("Name", Screen(), {0, 0}, {300, 60});
    auto& input = field.AddComponent<InputField>();
    input.Label = CreateObject("Label", &field).AddComponent<Text>();
    input.Label->Owner().MakeRect().Stretch();
    input.Limit = 4;
    std::string submitted;
    input.OnSubmit.Add([&](std::string text) { submitted = text; });
    Get<Input>().Type("ignored");
    world.Tap("Name");
    Get<Input>().Type("마녀<b>x");
    world.Frame();
    EXPECT_EQ(input.Label->GetText(), "마녀<b");
    Get<Input>().Type(EditKey::Left);
    Get<Input>().Type(EditKey::Backspace);
    Get<Input>().Type(EditKey::Enter);
    world.Frame();
    EXPECT_EQ(submitted, "마녀b");
    EXPECT_FALSE(input.HasFocus());
    input.Label->Place = TextPlace::Left;
    input.Label->Wrap = false;
    input.Limit = 0;
    input.SetText("마녀" + std::string(100, 'b'));  // longer than the field
    RectTransform& label = *input.Label->GetRect();
    Get<Input>().Press(label.WorldPoint(label.LocalRect().Min() + input.Label->LetterPlace(1)));
    world.Frame();
    Get<Input>().Release();
    world.Frame();
    Get<Input>().Type("!");
    world.Frame();
    EXPECT_THAT(input.GetText(), testing::StartsWith("마!녀b"));
    EXPECT_EQ(label.AnchoredPosition().x, 0) << "moves away below the mouse";
}

// As input methods for Korean and Japanese tell it. Some send what the game has taken once more, others don't.
TEST(Writing, LosesNoLetterThatIsBeingComposed) {
    AppOptions options;
    options.mode = ShowMode::Offscreen;
    App app(options);
    auto& input = Box("Name", Screen(), {}, {300, 60}).AddComponent<InputField>();
    auto hear = [&](SDL_EventType type, const char* text) {
        SDL_Event event{.type = static_cast<Uint32>(type)};
        SDL_strlcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text, 32);
        SDL_PushEvent(&event);
    };
    auto press = [&](SDL_Keycode key) {
        SDL_Event event{.type = SDL_KEYDOWN};
        event.key.keysym.sym = key;
        SDL_PushEvent(&event);
    };
    auto touch = [&](Vec2 place) {
        Get<Input>().Press(place);
        app.Step(0);
        Get<Input>().Release();
        app.Step(0);
    };
    auto compose = [&](const char* text) {
        input.Focus();
        hear(SDL_TEXTEDITING, text);
        app.Step(0);
    };
    auto leaveWindow = [&] {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
        SDL_PushEvent(&event);
        app.Step(0);
    };
    auto expect = [&](const char* text) {
        app.Step(0);
        EXPECT_EQ(input.GetText(), text);
    };

    compose("ㄴ");
    press(SDLK_SPACE);  // in the same frame as the vowel, and told before it
    hear(SDL_TEXTINPUT, " ");
    hear(SDL_TEXTEDITING, "나");
    hear(SDL_TEXTEDITING, "");
    hear(SDL_TEXTINPUT, "나");
    expect("나 ");
    const std::function<void()> ways[] = {[&] { touch({0, 0}); }, [&] { touch({0, 400}); }, leaveWindow};
    for (const auto& leave : ways) {
        input.SetText("나");
        compose("n");
        leave();
        expect("나n");
        input.Focus();
        hear(SDL_TEXTINPUT, "n");
        expect("나n");
        compose("n");
        leave();
        input.Focus();
        press(SDLK_n);
        hear(SDL_TEXTINPUT, "n");
        expect("나nnn");
    }
    std::string submitted;
    input.OnSubmit.Add(input, [&](const std::string& text) { submitted = text; });
    input.SetText("나");
    compose("리");
    press(SDLK_RETURN);
    hear(SDL_TEXTINPUT, "리");
    app.Step(0);
    EXPECT_EQ(submitted, "나리");
}

TEST(Writing, IsErasedByAKeyThatIsHeldButSentOnce) {
    AppOptions options;
    options.mode = ShowMode::Offscreen;
    App app(options);
    auto& input = Box("Name", Screen(), {}, {300, 60}).AddComponent<InputField>();
    int sent = 0, left = 0;
    input.OnSubmit.Add(input, [&](const std::string&) { ++sent, input.Focus(); });
    auto hold = [&](SDL_Keycode key) {
        for (Uint8 repeat : {0, 1, 1}) {
            SDL_Event event{.type = SDL_KEYDOWN};
            event.key.keysym.sym = key;
            event.key.repeat = repeat;
            SDL_PushEvent(&event);
            app.Step(0);
            left += Get<Input>().BackPressed();
        }
    };
    input.SetText("Luna");
    input.Focus();
    for (SDL_Keycode key : {SDLK_BACKSPACE, SDLK_RETURN, SDLK_ESCAPE}) hold(key);
    EXPECT_EQ(input.GetText(), "L");
    EXPECT_EQ(sent, 1);
    EXPECT_EQ(left, 1);
}

TEST(Scripts, PlayTheGameAndTellWhereTheyStop) {
    World world;
    SceneObject& screen = Screen();
    SceneObject& name = Box("Name", screen, {0, 200}, {300, 60});
    name.AddComponent<InputField>().SetText("old");
    SceneObject& later = Box("Later", screen, {0, 0}, {300, 60});
    later.SetActive(false);
    SceneObject& open = Box("Open", screen, {0, -200}, {300, 60});
    open.AddComponent<Button>().OnClick.Add([&] { later.SetActive(true); });
    auto play = [&](const std::string& steps) {
        std::filesystem::path file = world.Folder / "script";
        WriteFileSafely(file, steps);
        Task<> script = RunScript(file);
        script.Start();
        for (int i = 0; i < 200 && !script.IsDone(); ++i) world.Frame();
        try {
            script.Result();
        } catch (const std::exception& error) {
            return std::string(error.what()).substr(file.string().size());
        }
        return std::string("done");
    };
    EXPECT_EQ(play("# opens it\n\ntype Name new name\ntap Open\nwait-for Screen/Later 2\nwait 0.5\nback"),
              "done");
    EXPECT_EQ(name.GetComponent<InputField>()->GetText(), "new name");
    Box("Cover", screen, {0, -200}, {100, 100});
    EXPECT_EQ(play("wait 0.1\ntap Open"), ":2: Open is covered by Screen/Cover");
    EXPECT_EQ(play("wait-for Nobody 1"), ":1: Nobody does not show");
    EXPECT_EQ(play("jump"), ":1: there is no step jump");
}
