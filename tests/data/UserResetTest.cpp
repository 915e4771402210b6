#include <gtest/gtest.h>

#include "data/profile/UserResetData.h"
#include "support/World.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

UserResetData& Counters(World& w) {
    w.Table("UserResetTable",
            "key,type,gap,max_count,is_wait_use,wait_gap\n"
            "hours,Time,4,3,0,0\n"
            "day,Daily,1,3,0,0\n"
            "week,Weekly,1,3,0,0\n"
            "weeks,Weekly,2,3,0,0\n"
            "month,Monthly,1,3,0,0\n"
            "waits,Daily,1,3,1,30\n");
    UserResetData& data = *UserResetData::Instance();
    w.Await(data.InitializeAsync());
    return data;
}

}  // namespace

TEST(UserReset, PeriodsEndWhereTheCalendarSays) {
    struct Case {
        const char *now, *key, *end;
    };
    // 2026-01-05 is a Monday.
    for (const Case& c : {Case{"2026-01-07 10:30:00", "hours", "2026-01-07 14:30:00"},
                          Case{"2026-01-07 23:59:59", "day", "2026-01-08 00:00:00"},
                          Case{"2026-01-11 23:00:00", "week", "2026-01-12 00:00:00"},
                          Case{"2026-01-12 00:00:00", "week", "2026-01-19 00:00:00"},
                          Case{"2026-01-07 10:30:00", "weeks", "2026-01-19 00:00:00"},
                          Case{"2026-01-31 12:00:00", "month", "2026-02-01 00:00:00"}}) {
        World w;
        w.SetClock(c.now);
        engine::DateTime end{Counters(w).GetUserResetInstance(c.key)->NextResetTick};
        EXPECT_NEAR(static_cast<double>((end - *engine::DateTime::Parse(c.end)).ticks), 0,
                    engine::TimeSpan::TicksPerSecond)
            << c.now << " " << c.key;
    }
}

TEST(UserReset, UsesComeBackWithTheNextPeriod) {
    World w;
    w.SetClock("2026-01-05 23:00:00");
    UserResetData& data = Counters(w);
    for (int i = 0; i < 4; ++i) data.UseUserReset("day");
    EXPECT_EQ(data.CountMaxStr("day"), "0/3");
    EXPECT_FALSE(data.IsAvailableUse("day"));
    EXPECT_FALSE(data.CheckUserReset(EUserResetType::Daily));
    w.SetClock("2026-01-06");
    EXPECT_TRUE(data.CheckUserReset(EUserResetType::Daily));
    EXPECT_TRUE(data.IsAvailableUse("day"));
    EXPECT_FALSE(data.IsAvailableUse("unknown"));

    data.UseUserReset("waits");
    EXPECT_FALSE(data.IsAvailableUse("waits"));
    w.SetClock("2026-01-06 00:31:00");
    EXPECT_TRUE(data.IsAvailableUse("waits"));
}

TEST(UserReset, AClockThatWasAheadShutsNothing) {
    for (const char* key : {"hours", "day", "week", "weeks", "month"}) {
        World w;
        w.SetClock("2027-01-05 12:00:00");
        UserResetData& data = Counters(w);
        data.UseUserReset(key);
        w.SetClock("2026-01-05 12:00:00");
        UserReset& counter = *data.GetUserResetInstance(key);
        EXPECT_TRUE(counter.CheckReset()) << key;
        EXPECT_EQ(data.GetRemainCount(key), 3) << key;
        data.UseUserReset(key);
        EXPECT_FALSE(counter.CheckReset()) << key;
    }
}

TEST(UserReset, LoadingTakesOverWhatIsStillRunning) {
    World w;
    w.SetClock("2026-01-05 12:00:00");
    UserResetData& data = Counters(w);
    data.UseUserReset("day");
    auto saved = data.GetUserResetInstance("day")->ToDictionary();

    w.SetClock("2026-01-06 12:00:00");
    auto running = saved;
    running.Set("NextResetTick", engine::DateTime::Parse("2026-01-07")->ticks);
    for (auto [record, left] : {std::pair{saved, 3}, {running, 2}}) {
        data.BeforeDataLoad(EDataType::UserReset);
        data.LoadDataFromServer(EDataType::UserReset, "day", record);
        EXPECT_EQ(data.GetRemainCount("day"), left);
        EXPECT_EQ(data.Modifiyer_Dic.At(EDataType::UserReset).Size(), left == 3 ? 1u : 0u);
    }
}
