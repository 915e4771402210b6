#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "battle/hud/SleepMode.h"
#include "data/profile/SettingData.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/RectTransform.h"
#include "foundation/IngameUtil.h"
#include "screens/ShortcutManager.h"
#include "support/Game.h"
#include "support/Player.h"
#include "ui/AudioController.h"
#include "ui/UIManager.h"

using namespace Kazven;

TEST(Sleep, TheFieldIsDarkAndTheMusicAsSoftAsBehindAScreen) {
    Game game;
    game.SignIn();
    game.Enter();
    UIManager::CloseAll();
    const auto& music = *AudioController::Instance()->BgmAudio;
    float loud = music.Volume();
    ShortcutManager::GotoQuest();
    float soft = music.Volume();
    ASSERT_LT(soft, loud);

    ShortcutManager::GotoContents(EContents::SleepMode, {}, false, false);
    EXPECT_TRUE(IngameUtil::GetEnableMainCamera()) << "the screen fades in over it";
    game.Run(1);
    EXPECT_FALSE(IngameUtil::GetEnableMainCamera());
    EXPECT_EQ(music.Volume(), soft);
    GameManager::Instance()->RefSleepMode->Unlock();
    EXPECT_TRUE(IngameUtil::GetEnableMainCamera());
    EXPECT_EQ(music.Volume(), loud);
}

TEST(SleepScreen, EndsOnlyWhenItsSliderIsPulledToTheEnd) {
    Player player({}, "build/content");
    auto& screen = *engine::Instantiate(*engine::Templates::Find("SleepMode")).GetComponent<UI::SleepMode>();
    screen.Lock();
    player.Frame();
    engine::Rect slider = screen.UnlockSlider->GetRect()->WorldRect();
    auto pull = [&](float share) {
        engine::Vec2 from{slider.Min().x + 10, slider.Center().y};
        player.Drag(from, {slider.Min().x + slider.size.x * share, from.y});
        player.Run(1);
    };
    pull(0.6f);
    EXPECT_TRUE(GameManager::Instance()->SleepMode);
    EXPECT_EQ(screen.UnlockSlider->Value(), 0);
    pull(1);
    EXPECT_FALSE(GameManager::Instance()->SleepMode);
    EXPECT_FALSE(screen.Owner().ActiveSelf());
}

TEST(SleepScreen, DrawsFewFramesUntilItsSliderIsTouched) {
    Player player({}, "build/content");
    auto& screen = *engine::Instantiate(*engine::Templates::Find("SleepMode")).GetComponent<UI::SleepMode>();
    constexpr int Wanted = 60;
    Data::SettingData::SetFrame(Wanted);
    const int& frames = engine::Get<engine::Device>().FrameRate;
    for (int night = 0; night < 2; ++night) {
        screen.Lock();
        player.Run(1);
        EXPECT_LT(frames, Wanted);
        engine::Rect slider = screen.UnlockSlider->GetRect()->WorldRect();
        auto& input = engine::Get<engine::Input>();
        input.Press({slider.Min().x + 10, slider.Center().y});
        player.Frame();
        EXPECT_EQ(frames, Wanted);
        input.Move({slider.Max().x, slider.Center().y});
        player.Frame();
        EXPECT_EQ(frames, Wanted);
        input.Release();
        player.Run(0.5);
        ASSERT_FALSE(screen.Owner().ActiveSelf());
        EXPECT_EQ(frames, Wanted);
    }
    screen.Lock();
    player.Run(1);
    engine::Destroy(screen.Owner());  // as when another device takes over the account
    player.Frame();
    EXPECT_EQ(frames, Wanted);
}
