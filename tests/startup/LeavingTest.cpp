#include <gtest/gtest.h>

#include <chrono>

#include "battle/core/GameManager.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "engine/device/Notifications.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "support/Game.h"

using namespace Kazven;

namespace {

void SignInWithGoogle(Game& game) {
    game.WaitFor("UILogin");
    game.Tap("UILogin/Google");
    game.Enter();
}

}  // namespace

// From the settings, in the middle of a fight: nothing is lost, and no time played counts as time away.
TEST(Leaving, StoresAllThatWasWon) {
    for (bool signsOut : {false, true}) {
        SCOPED_TRACE(signsOut ? "sign out" : "language");
        Game game;
        game.WaitFor("UITermsAgreePopup");
        for (const char* part : {"Terms", "Privacy", "Start"})
            game.Tap(std::string("UITermsAgreePopup/") + part);
        SignInWithGoogle(game);
        game.Run(30);
        game.Earn(5);
        double tickets = game.HeldTickets();

        ShortcutManager::GotoSetting();
        game.Run(0.5);
        if (signsOut) {
            game.Tap("UISetting/AccountTab");
            game.Run(0.5);
        }
        game.Tap(signsOut ? "UISetting/Logout" : "UISetting/OptionJA");
        game.Run(0.5);
        game.Tap("PopupMessage/Ok");
        game.Earn(1);  // after the player has decided: no longer his
        for (double passed = 0; passed < 10 && !game.app->QuitRequested(); passed += 0.1) game.Run(0.1);
        ASSERT_TRUE(game.app->QuitRequested());
        engine::DateTime last{game.Shard()["userdatas"][game.Fuid]["LastActiveTime"].AsLong()};
        EXPECT_LT((VirtualServerManager::NOW() - last).TotalSeconds(), 8);

        game.Restart();
        if (signsOut)
            SignInWithGoogle(game);
        else
            game.Enter();
        EXPECT_GE(game.HeldTickets(), tickets);
        EXPECT_EQ(Data::SettingData::Language(), signsOut ? ESelectLanguage::KOR : ESelectLanguage::JA);
    }
}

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

TEST(BackKey, ClosesWhatIsOpenBeforeItAsks) {
    Game game;
    game.WaitFor("UITermsAgreePopup");
    game.Tap("UITermsAgreePopup/Terms/Read");
    game.WaitFor("UIPolicyDescPopup");
    game.Back();
    game.Run(0.5);
    EXPECT_FALSE(game.Shows("UIPolicyDescPopup"));
    game.SignIn();
    game.Enter();
    ShortcutManager::GotoExpedition();
    game.Run(0.5);
    for (const char* close : {"", "UIExpedition/Levels/Close"}) {
        game.Tap("UIExpedition/Level/Info");
        game.Run(0.5);
        *close ? game.Tap(close) : game.Back();
        game.Run(0.5);
        EXPECT_FALSE(game.Shows("UIExpedition/Levels"));
        EXPECT_TRUE(game.Shows("UIExpedition"));
    }
    game.Back();
    game.Run(0.5);
    game.Tap("UIGame/Edge/More");
    game.WaitFor("UIGame/Side/Plate");
    game.Tap("UIGame/Spoils");
    game.WaitFor("UIGame/Tally");
    game.Back();
    game.Run(0.5);
    EXPECT_FALSE(game.Shows("UIGame/Tally"));
    EXPECT_TRUE(game.Shows("UIGame/Side/Plate"));
    for (bool asks : {false, true, false}) {
        game.Back();
        game.Run(0.5);
        EXPECT_FALSE(game.Shows("UIGame/Side/Plate"));
        EXPECT_EQ(game.Shows("PopupMessage"), asks);
    }
    game.Tap("UIGame/Edge/More");
    game.Tap("UIGame/Spoils");
    GameManager::Instance()->RefUIGame->SetPlayContents(
        true);  // a dungeon hides the menu, and closes the tally
    game.Back();
    game.Run(0.5);
    EXPECT_TRUE(game.Shows("PopupMessage"));
}
