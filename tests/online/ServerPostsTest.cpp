#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/framework/SaveSchedule.h"
#include "data/profile/PostData.h"
#include "local/gameserver/GameServer.h"
#include "local/time/TimeServer.h"
#include "online/gameserver/VirtualServerManager.h"
#include "support/Game.h"

using namespace Kazven;

namespace {

GameServer& Server() { return engine::Get<GameServer>(); }

MPPostBoxData Gift(int count) {
    MPPostBoxData post;
    post.itemKey = 600003;
    post.itemCount = count;
    post.title = "COUPON_TITLE";
    return post;
}

std::vector<double> HeldPosts() {
    std::vector<double> counts;
    for (const auto& post : Data::PostData::Instance()->GetListPostBox())
        if (post->RewardKey == "600003") counts.push_back(post->RewardCount);
    return counts;
}

}  // namespace

TEST(ServerPosts, AreThereExactlyOnceHoweverTheGameEnds) {
    Game game;
    game.SignIn();
    game.Enter();
    game.Run(5);
    const std::string uid = game.UserUid;

    // Killed before anything is saved.
    game.Cloud().SetConnected(false);
    Server().SendPost(uid, Gift(1));
    game.Run(1);
    EXPECT_THAT(HeldPosts(), testing::ElementsAre(1));
    EXPECT_EQ(Server().Posts(uid).size(), 1u);
    game.Kill();
    game.WaitFor("TouchStart");
    game.Run(5);
    // At the title nothing is saved: the server keeps it.
    EXPECT_THAT(HeldPosts(), testing::ElementsAre(1));
    EXPECT_EQ(Server().Posts(uid).size(), 1u);

    game.Restart();
    game.Enter();
    game.Run(5);
    EXPECT_THAT(HeldPosts(), testing::ElementsAre(1));
    EXPECT_EQ(Server().Posts(uid).size(), 0u);

    // Saved, but the acknowledgement gets lost; the post is told again, after it was claimed too.
    Server().Withhold(ePACKETID::POST_BOX_RECEIVE);
    Server().SendPost(uid, Gift(2));
    game.Run(1);
    EXPECT_EQ(Server().Posts(uid).size(), 1u);
    for (const auto& post : Data::PostData::Instance()->GetListPostBox())
        if (post->RewardCount == 2) Data::PostData::Instance()->RemovePost(*post);
    Server().CutConnections();
    game.Run(6);
    EXPECT_THAT(HeldPosts(), testing::ElementsAre(1));
    EXPECT_EQ(Server().Posts(uid).size(), 0u);

    // The same, but the game ends before it is told again.
    Server().Withhold(ePACKETID::POST_BOX_RECEIVE);
    Server().SendPost(uid, Gift(3));
    game.Run(1);
    Data::PostData::Instance()->ClaimAll();
    game.Restart();
    game.Enter();
    game.Run(5);
    EXPECT_THAT(HeldPosts(), testing::IsEmpty());
    EXPECT_EQ(Server().Posts(uid).size(), 0u);
}

// The server goes on while the game sleeps, and tells its posts before the game has asked for the time.
TEST(ServerPosts, OutliveTwoWeeksOfSleep) {
    Game game;
    game.SignIn();
    game.Enter();
    engine::DateTime back = VirtualServerManager::NOW().AddDays(15);
    MPPostBoxData old = Gift(1), seasons = Gift(2), endless = Gift(3);
    old.lockTime = back.AddDays(-14).ticks;
    seasons.lockTime = back.ticks;
    endless.lockTime = std::numeric_limits<int64_t>::max();
    for (const MPPostBoxData& post : {old, seasons, endless}) Server().SendPost(game.UserUid, post);
    game.Run(1);
    engine::Get<ServerClock>().Set(back);
    game.Run(2);
    EXPECT_THAT(HeldPosts(), testing::ElementsAre(2, 3));
}

TEST(OperatorsPost, IsThereWhenItIsWrittenWhileTheTitleWaits) {
    Game game;
    game.SignIn();
    game.Enter();
    game.Restart();
    game.WaitFor("TouchStart");
    game.Cloud().Write({"shard0", {"PostsData", game.UserUid, "by-hand"}},
                       engine::ValueMap{{"RewardKey", "600003"},
                                        {"RewardCount", 77},
                                        {"IsEditorReward", 1},
                                        {"DateToDelete", int64_t{3000000000000000000}}});
    game.Enter();
    EXPECT_THAT(HeldPosts(), testing::ElementsAre(77));
}

TEST(LostClock, ShowsOnePopupThatGoesByItself) {
    Game game;
    game.SignIn();
    game.Enter();
    game.Run(5);
    TimeServer& time = engine::Get<TimeServer>();
    time.Answer("-1");
    game.WaitFor("UIDisConnectNetWork", 60);
    EXPECT_TRUE(SaveSchedule::Instance()->NetWorkDisConnect);
    game.Run(60);
    EXPECT_TRUE(Game::Shows("UIDisConnectNetWork"));

    time.SetClock(time.Now());
    time.Answer(std::to_string(time.Now().ticks));
    game.Tap("UIDisConnectNetWork/Retry");
    game.Run(3);
    EXPECT_FALSE(Game::Shows("UIDisConnectNetWork"));
    EXPECT_FALSE(SaveSchedule::Instance()->NetWorkDisConnect);
    bool saved = false;
    SaveSchedule::Instance()->ForceSave2([&](bool stored) { saved = stored; });
    game.Run(1);
    EXPECT_TRUE(saved);
}
