#include <gtest/gtest.h>

#include "data/profile/UserData.h"
#include "engine/input/Input.h"
#include "engine/input/InputGates.h"
#include "local/gameserver/GameServer.h"
#include "online/cloud/KazvenFirebase.h"
#include "screens/menus/social/PopupMessageChangeNickName.h"
#include "support/Game.h"
#include "support/Holdings.h"
#include "ui/UIManager.h"

using namespace Kazven;

namespace {

const char* const Popup = "UIChangeNickNamePopup";

bool MayTouch() { return engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches); }

}  // namespace

// Nobody can sign in as them again; whoever has an account comes back to his name.
TEST(Nickname, OfADeletedAccountAndOfAGuestWhoLeftIsFree) {
    for (bool deletes : {true, false}) {
        SCOPED_TRACE(deletes ? "deleted" : "signed out");
        Game game;
        game.SignIn();
        game.Enter();
        if (deletes)
            KazvenFirebase::Instance()->DeleteAuth({});
        else
            KazvenFirebase::Instance()->Logout({});
        game.Run(3);
        game.Restart();
        game.WaitFor("UILogin");
        game.Tap("UILogin/Guest");
        game.Enter();  // and takes the same name

        KazvenFirebase::Instance()->LinkGoogle();
        game.Run(0.5);
        KazvenFirebase::Instance()->Logout({});
        game.Run(3);
        EXPECT_FALSE(game.Cloud().Stored({"gameserver", {"players", game.UserUid}}).IsNothing());
    }
}

TEST(Nickname, IsCleanedAskedForAndPaid) {
    constexpr int Diamond = Data::ItemsData::ITEM_ID_DIAMOND;
    Game game;
    game.SignIn();
    game.Enter();
    const std::string& name = Data::UserData::Instance()->ThisUser->Name;
    int answered = 0;
    auto change = [&](const std::string& typed) {
        if (!Game::Shows(Popup)) {
            UIManager::Open<UI::PopupMessageChangeNickName>(Popup, UI::EUIOpenType::POPUP)
                ->SetPopup("", [&answered] { ++answered; }, [] {});
            game.Run(0.5);
        }
        game.Type(std::string(Popup) + "/Name", typed);
        game.Tap(std::string(Popup) + "/Change");
        game.Run(0.5);
    };
    Have(Diamond, 5500);
    struct Case {
        const char *typed, *name;
        bool isCleaned = false;
    };
    for (const Case& c : {Case{"N", "Luna"}, Case{"EmberPaw", "Luna"},  // too short; somebody else's
                          Case{"Na ri!", "Nari", true}, Case{"abcdefghijkl", "abcdefgh", true},
                          Case{"힘센마녀님들모두", "힘센마녀님들모두"}, Case{"ツキの輪", "ツキの輪"}}) {
        double diamonds = Count(Diamond);
        int times = answered;
        bool changes = name != c.name;
        change(c.typed);
        if (c.isCleaned) {
            EXPECT_EQ(Count(Diamond), diamonds) << "nobody pays for a name that he has not seen";
            game.Tap(std::string(Popup) + "/Change");
            game.Run(0.5);
        }
        EXPECT_EQ(name, c.name);
        EXPECT_EQ(diamonds - Count(Diamond), changes ? 1000 : 0) << c.typed;
        EXPECT_EQ(answered - times, changes) << c.typed;
        EXPECT_EQ(Game::Shows(Popup), !changes) << c.typed;
    }
    // Without an answer nothing is paid, and whoever waits for the name hears of it once.
    engine::Get<GameServer>().Withhold(ePACKETID::NICK_NAME_DUPLICATE);
    int times = answered;
    change("Somebody");
    EXPECT_FALSE(MayTouch());
    game.Run(16);
    EXPECT_TRUE(MayTouch());
    EXPECT_FALSE(Game::Shows(Popup));
    EXPECT_EQ(answered, times);
    game.Tap("PopupMessage/Ok");
    game.Run(0.5);
    EXPECT_EQ(answered, times + 1);
    EXPECT_EQ(name, "ツキの輪");
    EXPECT_EQ(Count(Diamond), 1500);
}

TEST(Nickname, EnterTakesTheFreeOneOrLeavesTheFieldForAnother) {
    Game game;
    game.SignIn();
    game.WaitFor("TouchStart");
    game.Tap("ScreenFader/Title/Touch");
    game.WaitFor(Popup);
    auto enter = [&](const char* typed) {
        EXPECT_TRUE(Game::Shows(Popup)) << typed;
        engine::Get<engine::Input>().Type(typed);
        engine::Get<engine::Input>().Type(engine::EditKey::Enter);
        game.Run(0.5);
    };
    for (const char* typed : {"N", "Na ri", ""}) enter(typed);  // too short; cleaned; taken as it was shown
    EXPECT_FALSE(Game::Shows(Popup));
    EXPECT_EQ(Data::UserData::Instance()->ThisUser->Name, "Nari");

    Have(Data::ItemsData::ITEM_ID_DIAMOND, 1000);
    UIManager::Open<UI::PopupMessageChangeNickName>(Popup, UI::EUIOpenType::POPUP)
        ->SetPopup("", [] {}, [] {});
    game.Run(0.5);
    enter("Luna");
    EXPECT_TRUE(Game::Shows(Popup)) << "a click on the price pays";
    EXPECT_EQ(Count(Data::ItemsData::ITEM_ID_DIAMOND), 1000);
}

// The first name is asked for before play begins; a server that says nothing must not keep the player out.
TEST(Nickname, ANewcomerWhoGetsNoAnswerPlaysAllTheSame) {
    Game game;
    game.SignIn();
    game.WaitFor("TouchStart");
    game.Tap("ScreenFader/Title/Touch");
    game.WaitFor(Popup);
    engine::Get<GameServer>().Withhold(ePACKETID::NICK_NAME_DUPLICATE);
    game.Type(std::string(Popup) + "/Name", "Luna");
    game.Tap(std::string(Popup) + "/Free");
    game.WaitFor("PopupMessage", 20);
    game.Tap("PopupMessage/Ok");
    game.WaitFor("UIGame/Top/Profile", 20);
    EXPECT_TRUE(MayTouch());
}
