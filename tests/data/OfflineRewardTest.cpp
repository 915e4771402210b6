#include <gtest/gtest.h>

#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "foundation/OuterServices.h"
#include "foundation/ServerClock.h"
#include "items/inventory/DropEventManager.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

// Far enough to have every content open, and gone since 12:00.
struct OfflineReward : testing::Test {
    Player player{Tables{{"DropEventTable",
                          "id,type,dropItemId,dropItemImg,dropRate,startTime,endTime,minCount,maxCount,"
                          "offline_reward_cnt_per_minute\n"
                          "1,0,600010,x,0,,,1,1,2\n"}}};
    UserData& user = *UserData::Instance();
    engine::TimeSpan shown;

    OfflineReward() {
        player.SetClock("2026-12-22 12:00:00");
        DropEventManager::Instance()->Initialize();
        user.SetHighestStage(400);
        user.SetLastActiveTime();
        Outer().OpenUIOfflineReward = [this](engine::TimeSpan away, const OfflineRewardInfo&) {
            shown = away;
        };
    }
    // How often the stage's reward for 15 seconds was granted since the last call.
    double PeriodsGranted() {
        double each = StagesData::Instance()->GetMainStageInfo(400)->OfflineRewardArray[1].count;
        double held = ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_PET_EXP_POTION);
        return (held - std::exchange(known_, held)) / each;
    }

private:
    double known_ = ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_PET_EXP_POTION);
};

}  // namespace

TEST_F(OfflineReward, PaysOnceForTenMinutesToTwentyOneHours) {
    struct Case {
        const char* now;
        double periods, drops;
        int hoursShown;
    };
    GlobalBuffManager::Instance()->BuffStatusRate.Increase_Stage_Gold = 1;  // pays double
    const double gold = StagesData::Instance()->GetMainStageInfo(400)->OfflineRewardArray[0].count * 2;
    for (const Case& c : {Case{"2026-12-22 12:09:59", 0, 0, 0}, Case{"2026-12-22 12:10:00", 40, 20, 0},
                          Case{"2026-12-23 18:10:00", 5040, 2520, 21}}) {
        player.SetClock(c.now);
        user.SaveResumeTime();
        double dice = ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_DICE);
        double held = ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_GOLD);
        EXPECT_EQ(user.CheckTimeForOfflineReward(), c.periods > 0) << c.now;
        EXPECT_DOUBLE_EQ(PeriodsGranted(), c.periods) << c.now;
        EXPECT_EQ(ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_DICE) - dice, c.drops) << c.now;
        EXPECT_DOUBLE_EQ(ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_GOLD) - held,
                         c.periods * gold)
            << c.now;
        EXPECT_EQ(static_cast<int>(shown.TotalHours()), c.hoursShown) << c.now;
    }
    EXPECT_FALSE(user.CheckTimeForOfflineReward());
    player.Restart();
    UserData::Instance()->SaveResumeTime();
    EXPECT_FALSE(UserData::Instance()->CheckTimeForOfflineReward());
}

TEST_F(OfflineReward, IsNotLostBehindTheFirstScreens) {
    user.OfflineCheckDue = true;  // play has started, another screen opened first
    player.SetClock("2026-12-22 13:00:00");
    user.SetLastActiveTime();  // the player leaves for a moment
    user.SaveResumeTime();
    user.CheckResumeOfflineReward(ServerClock::CURRENT_TICKS());
    EXPECT_DOUBLE_EQ(PeriodsGranted(), 240);
    EXPECT_FALSE(user.CheckTimeForOfflineReward());
}

// Eight hours away, then a minute of play behind the events that open first.
TEST_F(OfflineReward, LeavesOutWhatIsPlayedBehindTheEvents) {
    player.SetClock("2026-12-22 20:00:05");
    user.OfflineCheckDue = true;
    user.SaveResumeTime();
    player.Run(60);
    user.SetLastActiveTime();  // as if the game ended now
    EXPECT_NEAR((ServerClock::NOW() - engine::DateTime{user.ThisUser->LastActiveTime}).TotalHours(), 8, 0.01);
    EXPECT_TRUE(user.CheckTimeForOfflineReward());
    EXPECT_DOUBLE_EQ(PeriodsGranted(), 1920);
    EXPECT_FALSE(user.CheckTimeForOfflineReward());
}

TEST_F(OfflineReward, WaitsForATimeAfterComingBack) {
    int asked = 0;
    engine::Get<ServerClock>().AskTimeServer = [&](const ServerClock::Answer& answer) {
        answer(++asked < 3 ? -1 : ServerClock::CURRENT_TICKS());
    };
    player.SetClock("2026-12-22 13:00:00");
    user.SaveResumeTime();
    user.CheckResumeOfflineReward(-1);
    player.Run(12);
    EXPECT_EQ(PeriodsGranted(), 0);
    player.Run(60);
    EXPECT_EQ(asked, 3);
    EXPECT_NEAR(PeriodsGranted(), 240, 1);
}

// What happens to a player who was last here at 12:00, and for how many hours he is paid in the end. "answer"
// tells the time to the latest question, "late" to the first; "clock" lets the game's own clock hear it. "reserved"
// is the turn of the popup that a start lets wait behind other screens.
class Return : public OfflineReward, public testing::WithParamInterface<std::pair<const char*, int>> {};

TEST_P(Return, PaysEachAbsenceOnceAndNoPlay) {
    std::vector<ServerClock::Answer> questions;
    engine::Get<ServerClock>().AskTimeServer = [&](ServerClock::Answer answer) {
        questions.push_back(std::move(answer));
    };
    engine::DateTime now = ServerClock::NOW();
    auto hourLater = [&now] { now = now + engine::TimeSpan::Of(0, 1, 0, 0); };
    const std::map<std::string, std::function<void()>> steps{
        {"away",
         [&] {
             user.SetLastActiveTime();
             hourLater();
             user.SaveResumeTime();
             user.AskResumeTime();
         }},
        {"play",
         [&] {
             for (int minute = 0; minute < 60; ++minute) player.Frame(60);
             hourLater();
         }},
        {"clock", [&] { engine::Get<ServerClock>().Set(now); }},
        {"late", [&] { questions.front()((now - engine::TimeSpan::Of(0, 1, 0, 0)).ticks); }},
        {"answer", [&] { questions.back()(now.ticks); }},
        {"reserved", [&] { user.CheckTimeForOfflineReward(); }},
        {"quit", [&] {
             user.SetLastActiveTime();
             player.Restart();
             engine::Get<ServerClock>().Set(now);
             UserData::Instance()->SaveResumeTime();
             UserData::Instance()->CheckTimeForOfflineReward();
         }}};
    auto [way, hours] = GetParam();
    std::istringstream words(way);
    for (std::string step; words >> step;) steps.at(step)();
    EXPECT_NEAR(PeriodsGranted(), hours * 240, 1);
}
INSTANTIATE_TEST_SUITE_P(Ways, Return,
                         testing::Values(std::pair{"away answer", 1}, std::pair{"away play answer", 1},
                                         std::pair{"away clock quit", 1},
                                         std::pair{"away play clock quit", 1},
                                         std::pair{"away answer quit", 1},
                                         std::pair{"away answer play clock reserved", 1},
                                         std::pair{"away away late answer", 2}));

TEST_F(OfflineReward, IsNotPaidAgainWhenTheTimeArrivesLate) {
    player.SetClock("2026-12-22 13:00:00");
    user.SaveResumeTime();
    user.CheckResumeOfflineReward(-1);
    user.SetLastActiveTime();
    EXPECT_TRUE(user.CheckTimeForOfflineReward());
    EXPECT_DOUBLE_EQ(PeriodsGranted(), 240);
    user.CheckResumeOfflineReward(ServerClock::CURRENT_TICKS());
    EXPECT_EQ(PeriodsGranted(), 0);
}
