#include <gmock/gmock.h>

#include <algorithm>
#include <fstream>

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Window.h"
#include "engine/settings/StoredSettings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "support/World.h"

using namespace engine;

namespace {

std::string Shown(const TextLayout& layout) {
    std::string shown;
    for (const auto& glyph : layout.Glyphs()) shown += static_cast<char>(glyph.letter);
    return shown;
}

// An offscreen program of 192 × 108 pixels: one for ten screen units. Its atlas "A" has one page of 8 × 8
// pixels: `panel` with a red rim of 2 around green, and `blue`, which is trimmed on its left half.
class Drawing : public testing::Test {
protected:
    // Draws by hand, below everything else.
    struct Hand : Service {
        std::function<void(Painter&)> draws = [](Painter&) {};
        void Draw() override { draws(Get<Painter>()); }
    };

    Drawing() {
        char pattern[] = "/tmp/witch-draw-XXXXXX";
        folder = mkdtemp(pattern);
        std::ofstream(folder / "manifest.json")
            << R"({"assets": {"A": {"file": "A.json", "kind": "atlas"}}})";
        std::ofstream(folder / "A.json") << R"({"pages": [{"file": "A.tga"}], "sprites": {
            "panel": {"page": 0, "x": 0, "y": 0, "w": 8, "h": 8, "border": [2, 2, 2, 2]},
            "blue": {"page": 0, "x": 8, "y": 0, "w": 4, "h": 8, "offset": [4, 0], "size": [8, 8]},
            "page": {"page": 0, "x": 0, "y": 0, "w": 12, "h": 8}}})";
        std::ofstream page(folder / "A.tga", std::ios::binary);
        const char header[18] = {0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0, 12, 0, 8, 0, 32, 40};
        page.write(header, sizeof header);
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 12; ++x) {
                bool rim = x < 2 || y < 2 || x > 5 || y > 5;
                page.write(x >= 8 ? "\xFF\0\0\xFF" : rim ? "\0\0\xFF\xFF" : "\0\xFF\0\xFF", 4);
            }
        page.close();
        Open(ShowMode::Offscreen, 192, 108);
    }
    void Open(ShowMode mode, int width, int height) {
        app.reset();
        AppOptions options;
        options.mode = mode;
        options.width = width;
        options.height = height;
        options.content = options.data = folder;
        app = std::make_unique<App>(options);
    }
    ~Drawing() {
        app.reset();
        std::filesystem::remove_all(folder);
    }

    // Draws a frame by hand and tells the colours at some places: R, G, B, white, '.' for none of them.
    template <class Draw>
    std::string Look(Draw draw, std::initializer_list<Vec2> places) {
        Get<Hand>().draws = draw;
        app->Step(0);
        return Look(places);
    }
    std::string Look(std::initializer_list<Vec2> places) {
        std::string seen;
        for (Vec2 place : places) {
            Color color = Get<Painter>().ColorAt(place);
            bool r = color.r > 0.9f, g = color.g > 0.9f, b = color.b > 0.9f;
            seen += r && g && b ? 'W' : r ? 'R' : g ? 'G' : b ? 'B' : '.';
        }
        return seen;
    }

    std::filesystem::path folder;
    std::unique_ptr<App> app;
};

}  // namespace

TEST(Text, TagsAreNeverShown) {
    World world;
    struct Case {
        const char* text;
        const char* shown;
    };
    for (const Case& c : {Case{"a<color=#FF0000>b</color>c", "abc"}, Case{"<b><color=red>open", "open"},
                          Case{"</b>x</color>", "x"}, Case{"cut <color=#FF", "cut "},
                          Case{"1 < 2 <3 <b", "1 < 2 <3 <b"}, Case{"<size=30>big</size>", "big"}})
        EXPECT_EQ(Shown(TextLayout(c.text, {}, 0)), c.shown);

    TextStyle fromOthers;
    fromOthers.tags = false;
    EXPECT_EQ(Shown(TextLayout("<b>hi", fromOthers, 0)), "<b>hi");

    TextLayout colored("a<color=red>b<color=#0000FF>c</color>d</color>e", {}, 0);
    std::string colors;
    for (const auto& glyph : colored.Glyphs())
        colors += !glyph.colored ? '-' : glyph.color.b > 0.5f ? 'B' : 'R';
    EXPECT_EQ(colors, "-RBR-");
}

TEST(Text, BreaksBetweenWordsAndEastAsianLetters) {
    World world;
    TextStyle style;
    style.size = 10;
    struct Case {
        const char* text;
        size_t lines;
    };
    for (const Case& c : {Case{"aaaa aaaa aaaa", 3}, Case{"one\ntwo<br>", 3}, Case{"가나다 라마", 2},
                          Case{"日本日本日本日本", 2}, Case{"aaaaaaaaaaaaaaaaaa", 3}, Case{"", 1}}) {
        TextLayout layout(c.text, style, 40);
        EXPECT_EQ(layout.LineCount(), c.lines) << c.text;
        EXPECT_LE(layout.Size().x, 40) << c.text;
    }
}

TEST(Text, EndsEastAsianLinesWell) {
    World world;
    TextStyle style;
    style.size = 10;
    struct Case {
        const char* text;
        long last;  // letters in the last line
    };
    for (const Case& c : {Case{"日本日本日本日", 3}, Case{"日本日本。日日本", 5}, Case{"日本日本日本\n日", 1},
                          Case{"가나 다라마 사", 1}, Case{"あの魔女が大好きです", 5},
                          Case{"杖です。10本あります", 7}, Case{"夜のログインボーナス", 4}}) {
        TextLayout layout(c.text, style, 60);
        float last = layout.Glyphs().back().position.y;
        EXPECT_EQ(
            std::ranges::count(layout.Glyphs(), last, [](const auto& glyph) { return glyph.position.y; }),
            c.last)
            << c.text;
    }
}

TEST(Cameras, AnswerTheSameWithoutDrawing) {
    World world;
    SceneObject& object = CreateObject("Camera");
    Camera& camera = object.AddComponent<Camera>();
    object.GetTransform().SetPosition({10, 5});
    EXPECT_EQ(Camera::Main(), &camera);
    EXPECT_EQ(camera.WorldToScreen({11, 5}), Vec2(40, 0));
    EXPECT_EQ(camera.ScreenToWorld({-960, 540}), Vec2(-14, 18.5f));
    EXPECT_EQ(camera.WorldToViewport({34, 5}), Vec2(1, 0.5f));
    EXPECT_TRUE(camera.Sees({-13.9f, 18.4f}));
    EXPECT_FALSE(camera.Sees({-14.1f, 0}));
    camera.SetEnabled(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}

TEST_F(Drawing, PanelsKeepTheirRims) {
    Sprite panel = Sprite::Find("A/panel");
    auto draw = [&](Painter& painter) { painter.Panel({}, {{-400, -400}, {800, 800}}, panel); };
    // The rim is 2 units wide, far less than a pixel: all but the edge is green.
    EXPECT_EQ(Look(draw, {{0, 0}, {-250, 250}, {250, -250}, {-410, 0}}), "GGG.");
    auto stretched = [&](Painter& painter) { painter.Picture({}, {{-400, -400}, {800, 800}}, panel); };
    EXPECT_EQ(Look(stretched, {{0, 0}, {-350, 350}, {350, 0}}), "GRR");
}

TEST_F(Drawing, ShowsPartsOfPictures) {
    Sprite blue = Sprite::Find("A/blue");
    Rect box{{-400, -400}, {800, 800}};
    struct Case {
        FillKind fill;
        float amount;
        const char* seen;  // left, then on the right side: lower, upper quarter; last one far right
    };
    for (const Case& c : {Case{FillKind::Whole, 1, ".BBB"}, Case{FillKind::Up, 0.5f, ".B.."},
                          Case{FillKind::Right, 0.75f, ".BB."}, Case{FillKind::Clockwise, 0.25f, "..BB"},
                          Case{FillKind::Clockwise, 0.5f, ".BBB"}})
        EXPECT_EQ(Look([&](Painter& painter) { painter.Picture({}, box, blue, {}, c.fill, c.amount); },
                       {{-200, 100}, {100, -200}, {100, 200}, {350, 100}}),
                  c.seen);
}

TEST_F(Drawing, PicturesShowAtEverySize) {
    Sprite page = Sprite::Find("A/page");
    for (float size = 600; size < 630; ++size)
        EXPECT_EQ(
            Look([&](Painter& painter) { painter.Picture({}, {{0, 0}, {size, size}}, page); }, {{550, 100}}),
            "B")
            << size;
}

// SDL's own renderer reckons in 32 bits.
TEST_F(Drawing, HugePicturesShowWithoutAGraphicsCard) {
    setenv("SDL_RENDER_DRIVER", "software", true);
    Open(ShowMode::Offscreen, 192, 108);
    unsetenv("SDL_RENDER_DRIVER");
    Sprite page = Sprite::Find("A/page");
    Rect box{{-45000, -40000}, {120000, 80000}};
    for (Affine place : {Affine::Of({}, 0, {-1, 1}), Affine::Of({}, 180, {1, 1}), Affine::Of({}, 20, {1, 1}),
                         Affine::Of({}, 0.01f, {1, 1})})
        EXPECT_EQ(Look([&](Painter& painter) { painter.Picture(place, box, page); },
                       {{-500, 300}, {0, 0}, {500, -300}}),
                  "GGG");
}

TEST_F(Drawing, OnlyTurnedEdgesAreSoft) {
    auto softPixels = [&](float degrees) {
        Get<Hand>().draws = [&](Painter& painter) {
            painter.Box(Affine::Of({}, degrees, {1, 1}), {{-400, -300}, {800, 600}}, {1, 1, 1, 1});
        };
        app->Step(0);
        int soft = 0;
        for (float y = 205; y < 400; y += 10) {
            float light = Get<Painter>().ColorAt({5, y}).g;
            soft += light > 0.2f && light < 0.8f;
        }
        return soft;
    };
    EXPECT_EQ(softPixels(0), 0);
    EXPECT_EQ(softPixels(10), 1);
}

TEST_F(Drawing, TwinsAreMadeBesideTheGame) {
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    Open(ShowMode::Window, 640, 360);  // none is smaller
    unsetenv("SDL_VIDEODRIVER");
    Sprite panel = Sprite::Find("A/panel");
    Get<Hand>().draws = [&](Painter& painter) {
        painter.Picture({}, {{-400, -400}, {800, 800}}, panel, {Color(), 1});
    };
    auto shown = [&] {
        app->Step(0);
        return Get<Painter>().ColorAt({0, 0});
    };
    // Until its twin is there a picture lies in the shadow.
    EXPECT_LT(shown().g, 0.3f);
    for (int frames = 0; shown().g < 0.3f && frames < 100000; ++frames);
    EXPECT_GT(shown().g, 0.5f);
    EXPECT_EQ(shown().r, shown().g);
}

TEST_F(Drawing, WhatHasNoGreyTwinStaysInTheShadow) {
    Sprite panel = Sprite::Find("A/panel");
    auto draw = [&](float grey) {
        Get<Hand>().draws = [&panel, grey](Painter& painter) {
            painter.Picture({}, {{-400, -400}, {800, 800}}, panel, {Color(), grey});
        };
        app->Step(0);
        return Get<Painter>().ColorAt({0, 0}).g;
    };
    EXPECT_GT(draw(0), 0.9f);
    std::filesystem::remove(folder / "A.tga");
    draw(1);  // finds out
    EXPECT_NEAR(draw(1), 0.25f, 0.05f);
}

TEST_F(Drawing, TheWindowIsAsLargeAsThePlayerLeftItWhereThatFits) {
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    struct Case {
        const char* left;
        Vec2 opened;
    };
    for (const Case& c :
         {Case{R"({"window_width": 800, "window_height": 600})", {800, 600}},
          {R"({"window_width": 9000, "window_height": 600})", {1024, 720}}}) {  // as wide as the display
        app.reset();
        std::ofstream(folder / "settings.json") << c.left;
        for (int runs = 0; runs < 2; ++runs) {
            Open(ShowMode::Window, 0, 0);
            EXPECT_EQ(Get<Window>().PixelSize(), c.opened);
            EXPECT_EQ(StoredSettings::GetFloat("window_height"), 600) << "for a larger display";
        }
    }
    unsetenv("SDL_VIDEODRIVER");
}

TEST_F(Drawing, ClipsNarrowAndEnd) {
    Sprite panel = Sprite::Find("A/panel");
    auto draw = [&](Painter& painter) {
        painter.PushClip({{-400, -400}, {400, 800}});
        painter.PushClip({{-200, -200}, {800, 200}});
        painter.Box({}, {{-900, -500}, {1800, 1000}}, {0, 0, 1, 1});
        painter.PopClip();
        painter.PopClip();
        painter.Box({}, {{600, 0}, {100, 100}}, {1, 0, 0, 1});
    };
    EXPECT_EQ(Look(draw, {{-100, -100}, {-300, -100}, {100, -100}, {-100, 100}, {650, 50}}), "B...R");
}

TEST_F(Drawing, ACanvasThatCoversSparesWhatLiesBelow) {
    auto add = [](int order, Vec2 place) -> Canvas& {
        SceneObject& object = CreateObject("Canvas");
        Canvas& canvas = object.AddComponent<Canvas>();
        canvas.SortingOrder = order;
        SceneObject& box = CreateObject("Box", &object);
        box.MakeRect().SetAnchoredPosition(place);
        box.AddComponent<Image>();
        return canvas;
    };
    add(1, {-300, 0});
    Canvas& middle = add(2, {0, 0});
    add(3, {300, 0});
    std::initializer_list<Vec2> places{{-300, 0}, {0, 0}, {300, 0}};
    app->Step(0);
    EXPECT_EQ(Look(places), "WWW");
    middle.Covers = true;
    app->Step(0);
    EXPECT_EQ(Look(places), ".WW");
    auto& group = middle.Owner().AddComponent<WidgetGroup>();
    group.Alpha = 0.9f;
    app->Step(0);
    EXPECT_EQ(Look({{-300, 0}}), "W") << "while it fades";
    group.Alpha = 1;
    middle.SetEnabled(false);
    app->Step(0);
    EXPECT_EQ(Look(places), "W.W");
}

TEST_F(Drawing, LowerUnitsStandInFront) {
    CreateObject("Camera").AddComponent<Camera>();
    auto add = [](const char* picture, Vec2 place) -> SpriteRenderer& {
        SceneObject& object = CreateObject(picture);
        object.GetTransform().SetPosition(place);
        object.GetTransform().SetLocalScale({50, 50, 1});
        SpriteRenderer& renderer = object.AddComponent<SpriteRenderer>();
        renderer.Picture = Sprite::Find(picture);
        return renderer;
    };
    SpriteRenderer& panel = add("A/panel", {0, -1});
    SpriteRenderer& blue = add("A/blue", {0, 1});
    app->Step(0.1);
    EXPECT_EQ(Look({{60, 0}}), "G");
    blue.GetTransform().SetPosition({0, -2});
    app->Step(0.1);
    EXPECT_EQ(Look({{60, 0}}), "B");
    panel.SortingLayer = "VFX";
    panel.FillPhase = 1;
    app->Step(0.1);
    EXPECT_EQ(Look({{60, 0}}), "W");
}

TEST_F(Drawing, ParticlesFlyAndEnd) {
    CreateObject("Camera").AddComponent<Camera>();
    ParticleSystem& burst = CreateObject("Burst").AddComponent<ParticleSystem>();
    burst.Pictures = {Sprite::Find("A/panel")};
    burst.Burst = 1;
    burst.Spread = 0;
    burst.Speed = {10, 10};
    burst.Size = {4, 4};
    burst.Life = {0.9f, 0.9f};
    burst.FadeOut = 0;
    app->Step(0.1);
    app->Run(0.5);
    EXPECT_EQ(Look({{0, 0}, {0, 200}}), ".G");
    app->Run(0.6);
    EXPECT_EQ(Look({{0, 200}, {0, 400}}), "..");
    EXPECT_FALSE(burst.IsAlive());
}
