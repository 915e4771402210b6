#include <gtest/gtest.h>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "data/profile/UserResetData.h"
#include "items/lab/LabsData.h"
#include "support/Battle.h"

using namespace Kazven;

namespace {

// Whatever has passed when the game looks at its clock again: a day, a week and a month begin once.
TEST(Clock, BeginsDaysWeeksAndMonths) {
    Battle battle(Tables{{"UserResetTable",
                          "key,type,gap,max_count,is_wait_use,wait_gap,default_lv,max_lv\n"
                          "day,Daily,1,1,0,0,1,1\nweek,Weekly,1,1,0,0,1,1\nmonth,Monthly,1,1,0,0,1,1"}});
    auto& allowances = *Data::UserResetData::Instance();
    // What has begun by the time that screens look.
    std::vector<std::string> seen;
    battle.game->dailyForceRefresh.Add([&] {
        std::string begun;
        for (const char* key : {"day", "week", "month"})
            if (allowances.IsAvailableUse(key)) begun += std::string(key) + " ";
        seen.push_back(begun);
    });
    Data::UserData::Instance()->ThisUser->ChangeNickNameCount = 1;
    battle.SetClock("2026-12-21 23:59:50");
    allowances.CheckUserReset(EUserResetType::Daily);
    allowances.UseUserReset("day");
    battle.game->InitGame();
    battle.SetClock("2026-12-22 12:00:00");  // a Tuesday, which has begun behind the title
    battle.Run(2);
    EXPECT_TRUE(allowances.IsAvailableUse("day"));

    struct Moment {
        const char *name, *now;
        const char* begun;
        int minutes;  // counted as played
    } moments[] = {
        {"a second later", "2026-12-22 12:00:03", "", 0},
        {"late that day", "2026-12-22 23:59:50", "", 1},
        {"midnight", "2026-12-23 00:00:00", "day ", 0},
        {"three days asleep", "2026-12-26 12:00:00", "day ", 1},
        {"Monday", "2026-12-28 00:00:00", "day week ", 1},
        {"the first of a month", "2027-01-01 00:00:00", "day month ", 1},
        {"a Monday that is one", "2027-02-01 00:00:00", "day week month ", 1},
        {"a clock that was ahead", "2027-01-31 12:00:00", "day ", 0},
        {"and is again", "2027-02-01 12:00:00", "day ", 1},
    };
    for (const Moment& each : moments) {
        SCOPED_TRACE(each.name);
        for (const char* key : {"day", "week", "month"}) allowances.UseUserReset(key);
        seen.clear();
        int minutes = BehaviourTracker::Get(EBehaviour::play_time);
        battle.SetClock(each.now);
        battle.Run(2.1);
        EXPECT_EQ(seen, *each.begun ? std::vector<std::string>{each.begun} : std::vector<std::string>{});
        EXPECT_EQ(BehaviourTracker::Get(EBehaviour::play_time) - minutes, each.minutes);
        EXPECT_FALSE(Data::LabsData::Instance()->CheckDecompositionShopReset()) << "yesterday's pets";
    }
}

}  // namespace
