#include <gtest/gtest.h>

#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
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

// Code exchanges pictures of buttons and frames while they show.
TEST(Templates, WhatGoesWithAPictureFollowsIt) {
    World world("build/content");
    SceneObject& screen = CreateObject("Screen");
    screen.AddComponent<Canvas>();
    SceneObject& button = Instantiate(*Templates::Find("ButtonPrice"), &screen);
    auto outline = [&](const char* label) { return button.Find(label)->GetComponent<Text>()->Outline; };
    Color cost = outline("Label");
    EXPECT_EQ(outline("Price/Amount"), cost);
    button.GetComponent<Button>()->Interactable = false;
    world.Run(0.1);
    EXPECT_NE(outline("Label"), cost);
    button.GetComponent<Button>()->Interactable = true;
    world.Run(0.1);
    EXPECT_EQ(outline("Label"), cost);

    SceneObject& portrait = Instantiate(*Templates::Find("Portrait"), &screen);
    portrait.Find("Frame")->GetComponent<Image>()->Picture = Sprite::Find("AtlasPortraitFrame/frame_leaf");
    world.Run(0.1);
    EXPECT_EQ(portrait.Find("Ground")->GetComponent<Image>()->Picture->name, "portrait-leaf");
}
