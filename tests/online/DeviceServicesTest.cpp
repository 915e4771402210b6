#include <gmock/gmock.h>

#include <chrono>

#include "data/profile/UserData.h"
#include "engine/device/Device.h"
#include "engine/device/Notifications.h"
#include "engine/input/Input.h"
#include "engine/settings/StoredSettings.h"
#include "engine/templates/Templates.h"
#include "online/Game.h"
#include "screens/menus/NotiIconHelper.h"
#include "startup/Velquist.h"
#include "support/Player.h"
#include "ui/CameraController.h"

using namespace Kazven;

TEST(Reminder, WaitsForAPlayerWhoHasLeft) {
    Game game;
    game.WaitFor("UITermsAgreePopup");
    auto planned = [] { return engine::Notifications::All().size(); };
    game.app->Pause(true);
    EXPECT_EQ(planned(), 0u) << "the game has not begun";
    game.app->Pause(false);

    game.SignIn();
    game.Enter();
    game.app->Pause(true);
    ASSERT_EQ(planned(), 1u);
    engine::Notifications::Scheduled reminder = engine::Notifications::All()[0];
    auto now = std::chrono::system_clock::now().time_since_epoch();
    EXPECT_NEAR(
        static_cast<double>(reminder.time - std::chrono::duration_cast<std::chrono::seconds>(now).count()),
        Data::UserData::GetPushTimeForMaxOfflineReward(), 60);
    EXPECT_EQ(reminder.title, "달무리 마녀");
    game.app->Pause(false);
    EXPECT_EQ(planned(), 0u);
    game.app->Pause(true);
    game.app->Quit();
    EXPECT_EQ(planned(), 2u);
}

TEST(Badge, IsPutOnOnceAndNotInTheFirstStepsOfTheGuide) {
    Player player{{}, "build/content"};
    engine::SceneObject& button = engine::CreateObject("Button");
    button.MakeRect();
    NotiIconHelper::Pointing(button);
    EXPECT_FALSE(NotiIconHelper::PointingExist(button)) << "the badge is not loaded yet";
    player.Await(NotiIconHelper::Initialize());

    NotiIconHelper::Pointing(button);
    EXPECT_EQ(button.ChildCount(), 0u);
    NotiIconHelper::Pointing(button, false);
    NotiIconHelper::Pointing(button, false);
    EXPECT_EQ(button.ChildCount(), 1u);
    for (int times = 0; times < 2; ++times) NotiIconHelper::Release(button);
    EXPECT_EQ(button.ChildCount(), 0u);
}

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

TEST(OtherGames, AreShownOnceADayButNotAtTheFirstStart) {
    World world("build/content");
    int begun = 0;
    engine::Scenes::Define("SceneLogo", [&begun] { ++begun; });
    auto start = [&] {
        engine::Scenes::Define("Games", [] { engine::Instantiate(*engine::Templates::Find("Velquist")); });
        engine::Scenes::Load("Games");
        world.Run(0.2);
        return begun;
    };
    EXPECT_EQ(start(), 1) << "the first start";
    EXPECT_EQ(start(), 2) << "the same day";
    engine::StoredSettings::SetInt("VQGMore", engine::Device::DayOfMonth() % 28 + 1);
    EXPECT_EQ(start(), 2);
    world.Tap("Velquist/BUTTON_START");
    world.Run(0.2);
    EXPECT_EQ(begun, 3);
    EXPECT_EQ(start(), 4);
}

TEST(OtherGames, TheEssentialOnesAreAlwaysAmongThem) {
    World world;
    std::vector<OtherGame> games;
    for (int index = 1; index <= 20; ++index) games.push_back({index, "", "", ""});
    std::vector<int> chosen = Velquist::GetRandomIndexes(games, 5, {1, 5, 6}, 12);
    EXPECT_EQ(chosen.size(), 12u);
    EXPECT_THAT(chosen, testing::AllOf(testing::Contains(1), testing::Contains(6),
                                       testing::Not(testing::Contains(5))));
    games.resize(7);
    EXPECT_THAT(Velquist::GetRandomIndexes(games, 5, {1, 5, 6}, 12),
                testing::UnorderedElementsAre(1, 2, 3, 4, 6, 7));
}
