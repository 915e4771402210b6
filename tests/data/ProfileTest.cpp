#include <gmock/gmock.h>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/UserData.h"
#include "foundation/OuterServices.h"
#include "support/World.h"

using namespace Kazven;
using namespace Kazven::Data;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// A new player on a Monday morning.
struct ProfileTest : testing::Test {
    World w;
    UserData* data = nullptr;

    void SetUp() override {
        w.SetClock("2026-01-05 09:00:00");
        w.Table("UserSummonLevelTable",
                "id,summon_type,lv,need_exp,reward,dia_prob_grade_0_1,dia_prob_grade_1_0\n"
                "1,Equip_Summon_Staff,1,10,,30,70\n"
                "2,Equip_Summon_Staff,2,10,600003;5,30,70\n"
                "3,Equip_Summon_Staff,3,0,600003;9,30,70\n"
                "4,Gem_Summon,1,5,600003;1,1,1\n");
        w.Table("UserSummonItemTable", "id,summon_type,dia_prob_grade_0_1\n1,Equip_Summon_Staff,700001");
        PlayerIds::Instance()->Fuid = "cloud-id";
        PlayerIds::Instance()->UserUid = "123";
        data = UserData::Instance();
        w.Await(data->InitializeAsync());
        data->mbModifiyer = false;
    }
};

}  // namespace

TEST_F(ProfileTest, AccountSurvivesSavingAndLoading) {
    User& user = *data->ThisUser;
    EXPECT_EQ(user.Name, "ZU_123");
    user.Name = "Mina";
    user.LastActiveTime = 639028224000000001;  // more digits than a double holds
    user.ChangeNickNameCount = 2;
    user.FirstSummon = true;
    user.UserStat.HighestStage = 42;
    user.UserStat.SummonLv_Equip_Staff.AddExp(12);
    user.UserStat.SummonLv_Equip_Staff.GetReward(2);
    user.UserTicketWallet.MasterTicket.Use();
    for (SummonLevel* level : {&user.UserStat.SummonLv_Equip_Staff, &user.UserStat.SummonLv_Equip_Book,
                               &user.UserStat.SummonLv_Gem, &user.UserStat.SummonLv_Rune})
        level->CheckReset();  // as loading does
    auto saved = data->JsonStr();

    User loaded;
    loaded.Parse(saved);
    EXPECT_EQ(engine::WriteJson(loaded.ToDictionary()), engine::WriteJson(saved));
    EXPECT_EQ(loaded.LastActiveTime, 639028224000000001);
    EXPECT_TRUE(loaded.UserStat.SummonLv_Equip_Staff.IsGetReward(2));

    user.IsReturnUser = true;
    loaded.Parse(user.ToDictionary());
    EXPECT_FALSE(loaded.IsReturnUser);
}

TEST_F(ProfileTest, ReadsAccountsOfManyForms) {
    auto saved = data->JsonStr();
    auto statistics = saved.At("UserStat").GetMap();
    statistics.Remove("SummonLv_Gem");
    statistics.Set("BestStage", 42);
    // As the cloud gives lists back.
    statistics["SummonLv_Equip_Book"].MakeMap().Set("RewardGetList", engine::ValueMap{{"0", 2}, {"1", "3"}});
    saved.Set("UserStat", statistics);
    saved.Set("ChangeNickNameCount", "7");
    saved.Set("IsShowReview", "perhaps");
    saved.Set("PortraitID", 0);
    data->LoadPermanentDataFromServer(saved);
    const User& user = *data->ThisUser;
    EXPECT_EQ(user.UserStat.HighestStage, 42);
    EXPECT_EQ(user.UserStat.SummonLv_Gem.Level, 1);
    EXPECT_THAT(user.UserStat.SummonLv_Equip_Book.RewardGetList, ElementsAre(2, 3));
    EXPECT_EQ(user.ChangeNickNameCount, 7);
    EXPECT_FALSE(user.IsShowReview);
    EXPECT_EQ(user.PortraitID, 200001);

    auto badGap = saved;
    badGap.At("UserTicketWallet").MakeMap().At("MasterTicket").MakeMap().Set("ChargeGapStr", "a day");
    EXPECT_THROW(data->LoadPermanentDataFromServer(badGap), std::exception);
    for (const char* key : {"Uid", "Name", "LastActiveTime", "AlreadyInstalled"}) {
        auto broken = saved;
        broken.Remove(key);
        EXPECT_THROW(data->LoadPermanentDataFromServer(broken), std::exception) << key;
    }
    saved.Set("FirstSummon", "perhaps");
    EXPECT_THROW(data->LoadPermanentDataFromServer(saved), std::exception);
}

TEST_F(ProfileTest, TicketsComeBackAfterTheirGap) {
    struct Case {
        int count, max;
        const char* now;
        int expected;
        const char* next;
    };
    // One an hour, the next one due at 10.
    for (const Case& c : {Case{0, 3, "2026-01-05 10:00:00", 0, "2026-01-05 10:00:00"},
                          Case{0, 3, "2026-01-05 10:00:01", 1, "2026-01-05 11:00:00"},
                          Case{0, 3, "2026-01-05 12:30:00", 3, "2026-01-05 12:00:00"},
                          Case{3, 3, "2026-01-06 00:00:00", 3, "2026-01-05 10:00:00"},
                          Case{9, 3, "2026-01-06 00:00:00", 3, "2026-01-05 10:00:00"},
                          Case{0, 3, "2025-01-05 12:00:00", 0, "2025-01-05 13:00:00"}}) {  // was ahead
        Ticket ticket;
        ticket.Count = c.count;
        ticket.Max = c.max;
        ticket.ChargeDuration = engine::TimeSpan::Of(0, 1, 0, 0);
        ticket.NextChargeTime = *engine::DateTime::Parse("2026-01-05 10:00:00");
        w.SetClock(c.now);
        ticket.Calculate();
        EXPECT_EQ(ticket.Count, c.expected) << c.now;
        EXPECT_EQ(ticket.NextChargeTime.ToText(), c.next) << c.now;
    }

    Ticket& master = data->MasterTicket();
    w.SetClock("2026-02-01 12:00:00");
    EXPECT_TRUE(master.Use());
    EXPECT_FALSE(master.Use());
    EXPECT_EQ(master.RemainTimeStr(), "24:00:00");
    auto saved = data->JsonStr();
    EXPECT_EQ(saved.At("UserTicketWallet")["MasterTicket"]["ChargeGapStr"].GetText(), "1.00:00:00");
    master = {};
    data->LoadPermanentDataFromServer(saved);
    EXPECT_EQ(master.RemainTimeStr(), "24:00:00");
    w.SetClock("2026-02-02 12:00:01");
    EXPECT_EQ(master.RemainTimeStr(), std::nullopt);
    master.Calculate();
    EXPECT_EQ(master.CountMaxStr(), "1/1");
}

TEST_F(ProfileTest, SummonsRaiseTheLevelAndOfferItsReward) {
    SummonLevel& staff = UserData::UserStat().SummonLv_Equip_Staff;
    EXPECT_FALSE(data->AvailableGetSummonLevelReward(EUserSummonLevelType::Equip_Summon_Staff));
    staff.AddExp(25);
    EXPECT_EQ(std::pair(staff.Level, staff.Exp), std::pair(3, 5));
    staff.AddExp(100);
    EXPECT_EQ(std::pair(staff.Level, staff.Exp), std::pair(3, 105));
    EXPECT_TRUE(data->mbModifiyer);

    staff.GetReward(2);
    EXPECT_TRUE(data->AvailableGetSummonLevelReward(EUserSummonLevelType::Equip_Summon_Staff));
    staff.GetReward(3);
    EXPECT_FALSE(data->AvailableGetSummonLevelReward(EUserSummonLevelType::Equip_Summon_Staff));
    EXPECT_TRUE(data->AvailableGetSummonLevelReward(EUserSummonLevelType::Gem_Summon));
    EXPECT_TRUE(UserData::UserStat().SummonLv_Rune.isMaxLv());  // a kind without rows
}

TEST_F(ProfileTest, LostPlayersGetTenDaysOfOffers) {
    auto saved = data->JsonStr();
    struct Case {
        const char* now;
        bool returned;
    };
    for (const Case& c : {Case{"2026-02-04 08:00:00", false}, Case{"2026-02-05 08:00:00", true}}) {
        w.SetClock(c.now);
        data->LoadPermanentDataFromServer(saved);
        EXPECT_EQ(data->IsVaildReturn(), c.returned) << c.now;
    }
    w.SetClock("2026-02-14 23:00:00");
    EXPECT_TRUE(data->IsVaildReturn());
    w.SetClock("2026-02-15 00:00:00");
    EXPECT_FALSE(data->IsVaildReturn());
    EXPECT_EQ(data->ThisUser->ReturnTime, 0);
}

TEST_F(ProfileTest, CountsLoginsOnceADayAndStagesThatAreNew) {
    BehaviourTracker::Initialize();
    std::map<EBehaviour, int> told;
    Outer().TellQuests = [&told](EBehaviour key, int times, int) { told[key] += times; };

    data->SetLastLoginDay();
    data->SetLastLoginDay();
    for (const char* now : {"2027-01-06 00:00:00", "2026-01-06 00:00:00"}) {  // the first one is ahead
        w.SetClock(now);
        data->SetLastLoginDay();
    }
    EXPECT_EQ(told[EBehaviour::login_day], 3);

    data->SetHighestStage(3);
    data->SetHighestStage(3);
    data->SetHighestStage(4);
    EXPECT_EQ(told[EBehaviour::reach_stg], 2);
}
