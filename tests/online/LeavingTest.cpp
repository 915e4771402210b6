#include <gtest/gtest.h>

#include "battle/core/ShortcutManager.h"
#include "data/profile/SettingData.h"
#include "online/Game.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/VirtualServerManager.h"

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
