#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/MiscellaneousData.h"
#include "data/profile/EventSystemManager.h"
#include "data/profile/PostData.h"
#include "engine/device/Device.h"
#include "engine/input/InputGates.h"
#include "foundation/ServerClock.h"
#include "local/time/TimeServer.h"
#include "online/cloud/KazvenFirebase.h"
#include "support/Game.h"
#include "ui/UIManager.h"

using namespace Kazven;
using engine::Value;
using engine::ValueMap;

namespace {

const CloudNode Shard{"shard0", {}}, Switches{"login", {"GATE_WAY", "__connect_info"}};

CloudNode DeviceRecord(const Game& game) { return Shard.Child("LAST_LOGIN_CHECK").Child(game.Fuid); }

void LoseConnection(Game& game) {
    game.Cloud().SetConnected(false);
    game.Run(5);
    EXPECT_TRUE(game.Shows("UIDisConnectNetWork"));
}

// In play, with 100 tickets stored.
struct SaveTest : testing::Test {
    Game game;

    SaveTest() {
        game.SignIn();
        game.Enter();
        game.Earn(100 - game.HeldTickets());
        EXPECT_TRUE(Save());
        EXPECT_EQ(game.StoredTickets(), 100);
    }
    std::shared_ptr<Data::Post> PostInTheBox() {
        Value record =
            ValueMap{{"Uid", "7"}, {"RewardCount", 1}, {"DateToDelete", int64_t{3000000000000000000}}};
        game.Cloud().Write(Posts().Child("7"), record);
        auto& box = *Data::PostData::Instance();
        box.LoadDataFromServer(EDataType::PostsData, "7", record);
        return box.GetListPostBox().front();
    }
    bool PostIsStored() { return !game.Cloud().Stored(Posts().Child("7")).IsNothing(); }
    CloudNode Tickets() const {
        return Shard.Child("Item").Child(game.UserUid).Child(std::to_string(Game::Ticket)).Child("Cnt");
    }
    CloudNode Posts() const { return Shard.Child("PostsData").Child(game.UserUid); }

    // A forced save's outcome.
    bool Save() {
        bool answered = false, saved = false;
        SaveSchedule::Instance()->ForceSave2([&](bool stored) { answered = true, saved = stored; });
        for (int frame = 0; frame < 60 && !answered; ++frame) game.Frame();
        EXPECT_TRUE(answered);
        return saved;
    }
};

}  // namespace

TEST_F(SaveTest, AFailedSaveLosesNothing) {
    auto post = PostInTheBox();
    Data::PostData::Instance()->RemovePost(*post);
    game.Earn(5);
    EventSystemManager::Instance()->m_dicDeliveryData.Add("gift", 123);

    game.ExpectErrors();
    game.Cloud().Fail(Shard);
    EXPECT_FALSE(Save());
    EXPECT_EQ(game.StoredTickets(), 100);
    EXPECT_TRUE(PostIsStored());

    game.Earn(6);  // changed meanwhile: its newest state goes out
    EXPECT_TRUE(Save());
    EXPECT_EQ(game.StoredTickets(), 111);
    EXPECT_FALSE(PostIsStored());
    Value mark = game.Shard()["PUSH"]["EVENT_RECEIVED_DATA"][game.UserUid]["gift"];
    EXPECT_EQ(mark["LAST_DATE"].GetText(), "123");
}

TEST_F(SaveTest, WhatIsMadeAnewUnderARemovedKeyStays) {
    auto post = PostInTheBox();
    Data::PostData::Instance()->RemovePost(*post);
    game.ExpectErrors();
    game.Cloud().Fail(Shard);
    bool failed = false;
    SaveSchedule::Instance()->ForceSave2([&](bool saved) { failed = !saved; });
    Data::PostData::Instance()->SaveData(post);  // while the removal is on its way
    game.Run(1);
    EXPECT_TRUE(failed);
    EXPECT_TRUE(Save());
    EXPECT_TRUE(PostIsStored());
}

// A button that is held down, and a fight, ask for a save again and again.
TEST_F(SaveTest, WhatWouldHurtToLoseIsStoredAtOnceAndInFewWrites) {
    int writes = -1;  // begins with what is there
    game.Cloud().ListenValue(Shard.Child("Item").Child(game.UserUid), [&writes](const Value&) { ++writes; });
    game.Run(60);  // a fight that goes on has little to save
    int before = writes;
    auto press = [this] {
        game.Earn(1);
        GameManager::ForceSave();
        game.Earn(1);
        GameManager::ForceSave();
    };
    press();
    EXPECT_TRUE(SaveSchedule::SAVE_WAIT());
    game.Run(0.1);
    EXPECT_FALSE(SaveSchedule::SAVE_WAIT());
    EXPECT_EQ(game.StoredTickets(), 102);
    EXPECT_EQ(writes, before + 1);
    for (int frame = 0; frame < 300; ++frame) press(), game.Frame();
    EXPECT_LE(writes, before + 7);
    game.Run(1.1);
    EXPECT_EQ(game.StoredTickets(), 702);

    game.Cloud().Delay(Shard, 3);
    press();
    game.Run(2);
    press();
    EXPECT_TRUE(SaveSchedule::SAVE_WAIT());
    game.Run(2.5);
    EXPECT_EQ(game.StoredTickets(), 706) << "one more follows the one that was under way";

    game.ExpectErrors();
    game.Cloud().Fail(Shard);
    press();
    game.Run(2);
    EXPECT_EQ(game.StoredTickets(), 706);
    game.Run(5);
    EXPECT_EQ(game.StoredTickets(), 708) << "what was refused is soon sent again";

    game.Cloud().SetConnected(false);
    press();
    game.Run(20);
    game.Cloud().SetConnected(true);
    game.Run(12);
    EXPECT_EQ(game.StoredTickets(), 710) << "what waited for the connection is stored soon after it";
}

TEST_F(SaveTest, PeriodicSavesComeWithinAMinuteAndAHalf) {
    game.Earn(5);
    game.Run(91);
    EXPECT_EQ(game.StoredTickets(), 105);
}

// What is stored of 5 tickets earned just before a door closes, and of 7 earned after it, when the game quits in
// the end.
struct Door {
    const char* name;
    std::function<void(Game&)> close;
    double before, after;
};
class LastSave : public SaveTest, public testing::WithParamInterface<Door> {};

TEST_P(LastSave, KeepsWhatItShould) {
    const Door& door = GetParam();
    game.ExpectErrors();
    game.Earn(5);
    door.close(game);
    game.Run(1);
    EXPECT_EQ(game.StoredTickets(), door.before);
    game.Earn(7);
    GameManager::ForceSave();
    game.Run(200);
    EXPECT_EQ(game.StoredTickets(), door.after);
    game.app->Quit();
    EXPECT_EQ(game.StoredTickets(), door.after);
}
INSTANTIATE_TEST_SUITE_P(
    Doors, LastSave,
    testing::Values(
        Door{"Pause", [](Game& game) { game.app->Pause(true); }, 105, 105},
        Door{"PauseAndReturn",
             [](Game& game) {
                 game.app->Pause(true);
                 game.Run(5);
                 game.app->Pause(false);
             },
             105, 112},
        Door{"Quit", [](Game& game) { game.app->Quit(); }, 105, 105},
        Door{"PauseWhileTheCloudRefuses",
             [](Game& game) {
                 game.Cloud().Fail(Shard);
                 game.app->Pause(true);
             },
             105, 105},
        Door{"QuitWhileTheCloudRefuses",
             [](Game& game) {
                 for (int nth : {1, 2, 3}) game.Cloud().Fail(Shard, nth);
                 game.app->Quit();
             },
             105, 105},
        Door{"Logout", [](Game&) { KazvenFirebase::Instance()->Logout({}); }, 105, 105},
        Door{"Deletion", [](Game&) { KazvenFirebase::Instance()->DeleteAuth({}); }, 0, 0},
        Door{"Kick",
             [](Game& game) {
                 game.Cloud().Write(Switches.Child("user_kick_info"),
                                    ValueMap{{"uid", game.Fuid}, {"message", "Bye"}});
             },
             105, 105},
        Door{"KickAfterALostConnection",
             [](Game& game) {
                 LoseConnection(game);
                 game.Cloud().Write(Switches.Child("user_kick_info"),
                                    ValueMap{{"uid", game.Fuid}, {"message", "Bye"}});
                 game.Cloud().SetConnected(true);
             },
             105, 105},
        Door{"LostClock",
             [](Game& game) {
                 LoseConnection(game);
                 engine::Get<TimeServer>().Answer("-1");
                 game.Run(60);
                 game.Cloud().SetConnected(true);
                 game.Run(5);
             },
             105, 105},
        Door{"OperatorsDisconnect",
             [](Game& game) {
                 game.Cloud().Write(Switches.Child("disconnect_info"), ValueMap{{"disconnect", true}});
             },
             105, 105},
        Door{"ForcedUpdate",
             [](Game& game) {
                 game.Cloud().Write(Switches.Child("version_info"), ValueMap{{"main_version", "99"}});
             },
             105, 105},
        Door{"ForcedUpdateAndReturn",
             [](Game& game) {
                 game.Cloud().Write(Switches.Child("version_info"), ValueMap{{"main_version", "99"}});
                 game.Run(1);
                 game.app->Pause(true);
                 game.app->Pause(false);
             },
             105, 105},
        Door{"OtherDevice",
             [](Game& game) { game.Cloud().Write(DeviceRecord(game), ValueMap{{"DeviceID", "other"}}); }, 100,
             100}),
    [](const auto& row) { return row.param.name; });

TEST_F(SaveTest, FailingSavesAreToldOnce) {
    game.ExpectErrors();
    GameManager::Instance()->StopGame();  // its own saves would come between
    auto fails = [this] {
        game.Earn(1);
        game.Cloud().Fail(Shard);
        EXPECT_FALSE(Save());
        game.Run(0.5);
    };
    fails(), fails();
    EXPECT_FALSE(game.Shows("PopupRetry")) << "it may have been a moment's fault";
    game.Run(10);
    fails();
    game.Cloud().Fail(Shard);
    game.Tap("PopupRetry/Ok");
    game.Run(0.5);
    EXPECT_TRUE(game.Shows("Toast"));
    fails();
    EXPECT_FALSE(game.Shows("PopupRetry"));

    EXPECT_TRUE(Save());
    fails(), game.Run(10), fails();
    game.Tap("PopupRetry/Ok");
    game.Run(0.5);
    EXPECT_EQ(game.StoredTickets(), 106);
}

TEST_F(SaveTest, AnUpdateWithoutAnAnswerStopsNoOther) {
    for (bool quits : {false, true}) {
        double tickets = game.StoredTickets();
        game.Earn(1);
        game.Cloud().NeverAnswer(Shard);
        SaveSchedule::Instance()->ForceSave2({});
        game.Run(1);
        game.Earn(5);
        if (quits)
            game.app->Quit();
        else
            game.Run(125);
        EXPECT_EQ(game.StoredTickets(), tickets + 6) << quits;
    }
}

TEST_F(SaveTest, ASummonShowsWhenItIsSavedAndNoOtherBeginsMeanwhile) {
    Data::MiscellaneousData::Instance()->ContentsLockInfoDic.Clear();
    game.Run(3);  // until the field shows
    UIManager::Open("UISummonAll", UI::EUIOpenType::UNDER_MENU)->OnGotoContents(EContents::SummonBook);
    game.Run(0.5);
    game.Earn(1);
    game.Cloud().Delay(Shard, 3);
    SaveSchedule::Instance()->ForceSave2({});
    game.Tap("UISummonAll/Body/Book/RefBtnBookBuy_Ten");
    EXPECT_EQ(game.HeldTickets(), 91);
    auto mayTouch = [] { return engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches); };
    EXPECT_FALSE(mayTouch());
    EXPECT_FALSE(Game::Shows("UISummonEquipment_Result"));
    game.Run(3.5);
    EXPECT_TRUE(Game::Shows("UISummonEquipment_Result"));
    EXPECT_TRUE(mayTouch());
}

TEST_F(SaveTest, ASaveThatWaitsOutlivesSigningOut) {
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    game.Earn(1);
    game.Cloud().Delay(Shard, 8);  // longer than a log-out takes
    SaveSchedule::Instance()->ForceSave2({});
    game.Earn(5);
    cloud.Logout([&cloud](bool) { cloud.SignOut(); });
    game.Run(7);
    EXPECT_FALSE(cloud.Root);
    game.Run(2);
    EXPECT_EQ(game.StoredTickets(), 106);
}

TEST_F(SaveTest, APurchaseIsDoneWhenItsGoodsAreStored) {
    game.ExpectErrors();
    game.Cloud().Fail(Shard);
    for (bool stored : {false, true}) {
        std::optional<bool> told;
        auto& items = *Data::ItemsData::Instance();
        items.purchaseresult(*items.GetItemShopProduct(810001), "T1", [&](bool saved) { told = saved; });
        game.Run(1);
        EXPECT_EQ(told, stored);
        EXPECT_EQ(game.Cloud().Stored(Posts()).GetMap().Size(), stored ? 1u : 0u);
    }
}

TEST_F(SaveTest, PlayBeforeAForcedEndIsNoTimeAway) {
    game.Run(30);
    game.Cloud().Write(Switches.Child("version_info"), ValueMap{{"main_version", "99"}});
    game.Run(1);
    engine::DateTime last{game.Shard()["userdatas"][game.Fuid]["LastActiveTime"].AsLong()};
    EXPECT_LT((engine::Get<ServerClock>().Now() - last).TotalSeconds(), 2);
}

// A player who comes back while he is in a tunnel plays on once he has left it.
TEST_F(SaveTest, ReturningWithoutAConnectionWaitsForIt) {
    game.app->Pause(true);
    game.Cloud().SetConnected(false);
    game.app->Pause(false);
    game.Run(30);
    EXPECT_TRUE(game.Shows("UIDisConnectNetWork"));
    EXPECT_FALSE(game.Shows("PopupForceDisConnect"));
    game.Cloud().SetConnected(true);
    game.Run(5);
    EXPECT_FALSE(game.Shows("UIDisConnectNetWork"));
    game.Earn(7);
    EXPECT_TRUE(Save());
    EXPECT_EQ(game.StoredTickets(), 107);
}

// The older device has stored a last time when it hears that this one begins.
TEST_F(SaveTest, NothingThatTheOlderDeviceHasStoredIsLost) {
    const Value own = game.Cloud().Stored(DeviceRecord(game));
    game.app->Quit();
    game.Cloud().Write(DeviceRecord(game), ValueMap{{"DeviceID", "older"}});
    game.Restart();
    while (game.Cloud().Stored(DeviceRecord(game)) != own) game.Frame();
    game.Cloud().Write(Tickets(), "900");
    game.Enter();
    EXPECT_EQ(game.HeldTickets(), 900);
}

TEST_F(SaveTest, TheDeviceThatBeganLastHoldsTheAccount) {
    auto holder = [this] { return game.Cloud().Stored(DeviceRecord(game))["DeviceID"].GetText(); };
    const std::string own = holder();
    for (bool otherIsNewer : {false, true}) {
        auto otherBegins = [this] {
            game.Cloud().Write(DeviceRecord(game), ValueMap{{"DeviceID", "other"}});
        };
        game.app->Quit();
        if (!otherIsNewer) otherBegins();
        game.Restart();
        while (!KazvenFirebase::Instance()->HasLoaded()) game.Frame();
        game.Cloud().SetConnected(false);
        game.Enter();
        if (otherIsNewer) otherBegins();
        game.Cloud().SetConnected(true);
        game.Run(5);
        EXPECT_EQ(holder(), otherIsNewer ? "other" : own);
        EXPECT_EQ(game.Shows("PopupForceDisConnect"), otherIsNewer);
        EXPECT_EQ(GameManager::Instance()->Stop, otherIsNewer) << "nobody fights on behind it";
    }
}

TEST_F(SaveTest, AnotherDevicesStateIsNeverOverwritten) {
    game.ExpectErrors();
    game.Earn(5);
    game.Cloud().SetConnected(false);
    SaveSchedule::Instance()->ForceSave2({});  // on its way when the connection is cut
    game.Run(5);

    game.Cloud().Write(Tickets(), "900");
    game.Cloud().Write(DeviceRecord(game), ValueMap{{"DeviceID", "other"}});
    game.Cloud().SetConnected(true);
    game.Run(200);
    EXPECT_EQ(game.StoredTickets(), 900);
    EXPECT_TRUE(game.Shows("PopupForceDisConnect"));
    game.app->Quit();
    EXPECT_EQ(game.StoredTickets(), 900);
}
