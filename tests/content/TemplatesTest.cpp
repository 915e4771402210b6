#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/core/Files.h"
#include "engine/data/Texts.h"
#include "engine/input/Script.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "support/World.h"

using namespace engine;

// Whatever is wrong in a template is an error in the log, with file and place, and so fails the test.
TEST(Templates, AllLoad) {
    ASSERT_TRUE(std::filesystem::exists("build/content/manifest.json"))
        << "tools/content-if-changed builds it";
    World world("build/content");
    auto addresses = Templates::Addresses();
    EXPECT_FALSE(addresses.empty());
    for (const std::string& address : addresses) EXPECT_TRUE(Templates::Find(address)) << address;
}

// Authors look at screens before anybody has signed in.
TEST(Templates, ShowWithoutAPlayerOrTellThatOneIsMissing) {
    World world("build/content");
    world.ExpectErrors();
    std::filesystem::path file = world.Folder / "script";
    int failures = 0;
    for (const std::string& address : Templates::Addresses()) {
        WriteFileSafely(file, "show " + address);
        Task<> script = RunScript(file).Start();
        while (!script.IsDone()) world.Frame();
        Destroy(FindObject("Shown"));
        try {
            script.Result();
        } catch (const std::exception& failure) {
            ++failures;
            EXPECT_TRUE(std::string_view(failure.what()).ends_with("tests/scripts/new-player.txt"))
                << failure.what();
        }
    }
    EXPECT_GT(failures, 0);
}

// Two Latin letters in a row, or one of an Asian script.
static bool HasWord(const std::string& text) {
    auto isLatin = [](unsigned char c) { return std::isalpha(c) != 0; };
    auto beginsAsian = [](unsigned char c) { return c >= 0xE3 && c <= 0xED; };
    return std::ranges::any_of(text, beginsAsian) ||
           !std::ranges::search_n(text, 2, true, {}, isLatin).empty();
}

// Words stand in the tables of texts, where translators find them.
TEST(Templates, HoldNoWords) {
    World world("build/content");
    for (const std::string& address : Templates::Addresses()) {
        for (const Text* text : Templates::Find(address)->GetComponentsInChildren<Text>(true)) {
            EXPECT_TRUE(text->Term.empty() ? !HasWord(text->GetText()) : !Texts::Find(text->Term).empty())
                << text->Owner().Path() << ": " << text->Term << text->GetText();
        }
    }
}

// Only a group takes along what lies on a widget: without one, contents float there before their ground.
TEST(Templates, FadeWithAllThatLiesOnThem) {
    World world("build/content");
    for (const std::string& address : Templates::Addresses()) {
        for (const Animator* animator : Templates::Find(address)->GetComponentsInChildren<Animator>(true)) {
            for (const AnimatorState& state : animator->States)
                for (const AnimatedPart& part : state.Parts) {
                    if (part.Alpha.IsEmpty() || !part.Target || part.Target->GetComponent<WidgetGroup>())
                        continue;
                    auto all = part.Target->GetComponentsInChildren<Graphic>(true);
                    EXPECT_TRUE(std::ranges::none_of(
                        all, [&](auto* one) { return &one->Owner() != part.Target.get(); }))
                        << part.Target->Path() << " in " << state.Name;
                }
        }
    }
}

// Code exchanges pictures of buttons and frames while they show.
TEST(Templates, WhatGoesWithAPictureFollowsIt) {
    World world("build/content");
    SceneObject& screen = CreateObject("Screen");
    screen.AddComponent<Canvas>();
    SceneObject& button = Instantiate(*Templates::Find("ButtonPrice"), &screen);
    auto outline = [&](const char* label) { return button.Find(label)->GetComponent<Text>()->Outline; };
    Color cost = outline("Label");
    EXPECT_EQ(outline("Price/Amount"), cost);
    Sprite& picture = button.GetComponent<Image>()->Picture;
    Sprite own = std::exchange(picture, Sprite::Find("AtlasKit/button-disabled"));
    world.Run(0.1);
    EXPECT_NE(outline("Label"), cost);
    picture = own;
    world.Run(0.1);
    EXPECT_EQ(outline("Label"), cost);

    SceneObject& portrait = Instantiate(*Templates::Find("Portrait"), &screen);
    portrait.Find("Frame")->GetComponent<Image>()->Picture = Sprite::Find("AtlasPortraitFrame/frame_leaf");
    world.Run(0.1);
    EXPECT_EQ(portrait.Find("Ground")->GetComponent<Image>()->Picture->name, "portrait-leaf");
}
