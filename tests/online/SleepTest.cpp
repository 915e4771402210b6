#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "battle/core/ShortcutManager.h"
#include "battle/hud/SleepMode.h"
#include "foundation/IngameUtil.h"
#include "online/Game.h"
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
