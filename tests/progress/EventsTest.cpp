#include <gmock/gmock.h>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "progress/events/EventCare.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TotalEventsData& Events() { return *TotalEventsData::Instance(); }

template <class Event>
Event& Get(const char* key) {
    return dynamic_cast<Event&>(*Events().GetEvent(key));
}

std::vector<std::string> Running() {
    std::vector<std::string> keys;
    for (const auto& event : Events().GetValidEventList()) keys.push_back(event->key);
    return keys;
}

constexpr const char* Columns =
    "key,type,reset_type,table_id,is_limit,start_time,end_time,sort_priority,is_custom,custom_day\n";

// A game that begins with these events. Other tables of events are the shipped ones unless they are given.
class EventPlayer : public Player {
public:
    explicit EventPlayer(const std::string& events, Tables tables = {}) : Player(With(events, tables)) {
        Events().CreateEventInstance();
    }
    void RestartAt(const char* now) {
        SetClock(now);
        Restart();
        TakeMarks();  // what other managers have made
        Events().CreateEventInstance();
    }

private:
    static Tables With(const std::string& events, Tables tables) {
        tables["TotalEventTable"] = Columns + events;
        return tables;
    }
};

std::vector<std::string> EventMarks(Player& player) {
    std::vector<std::string> marks;
    for (const std::string& mark : player.TakeMarks())
        if (mark.find("Event") != std::string::npos) marks.push_back(mark);
    return marks;
}

}  // namespace

TEST(Events, RunByTheCalendarOrSomeDaysForEachPlayer) {
    const char* const Table =
        "always,Roulette,None,x,false,2030-01-01 00:00:00,,2,false,0\n"
        "window,Quest,None,x,true,2026-12-22 12:00:00,2026-12-24 12:00:00,1,false,0\n"
        "later,Quest,None,x,true,2026-12-23 00:00:00,2026-12-26 00:00:00,1,false,0\n"
        "welcome,Shop,None,x,true,2026-12-01 00:00:00,2026-12-23 00:00:00,1,true,3\n"
        "never,Quest,None,x,false,,,1,true,0\n"
        "window,Shop,None,x,false,,,9,false,0\n";
    EventPlayer player(Table);
    EXPECT_THAT(Running(), ElementsAre("welcome", "window", "always"));
    player.SetClock("2026-12-24 11:59:59");
    EXPECT_THAT(Running(), ElementsAre("welcome", "window", "always")) << "what opens meanwhile waits";
    player.SetClock("2026-12-24 12:00:00");
    EXPECT_THAT(Running(), ElementsAre("welcome", "always"));
    player.RestartAt("2026-12-24 23:59:59");
    EXPECT_THAT(Running(), ElementsAre("later", "welcome", "always"));
    player.RestartAt("2026-12-25 00:00:00");
    EXPECT_THAT(Running(), ElementsAre("later", "always"));
    // The newcomers' event is open to others again, but this player has had it.
    player.Table("TotalEventTable", std::string(Columns) + "welcome,Shop,None,x,false,,,1,true,3\n");
    player.RestartAt("2026-12-26 00:00:00");
    EXPECT_THAT(Running(), IsEmpty());
}

TEST(Events, CountDaysAndStartSalesOver) {
    EventPlayer player(
        "calendar,LoginReward,Complete,calendar,false,,,1,false,0\n"
        "once,LoginReward,None,calendar,false,,,1,false,0\n"
        "week,SevenDayQuest,None,week,false,,,1,false,0\n"
        "stall,Shop,None,stall,false,,,1,false,0\n",
        {{"EventLoginTable", "id,day,reward\ncalendar,2,600003;1\ncalendar,1,600003;1\ncalendar,3,600003;1"},
         {"EventShopTable",
          "id,index,cost,reward,is_limit,limit,reset_term\n"
          "stall,1,600003;1,600003;1,true,1,Daily\nstall,2,600003;1,600003;1,true,1,Weekly\n"
          "stall,3,600003;1,600003;1,true,1,Monthly\nstall,4,600003;1,600003;1,true,1,Once\n"
          "stall,5,600003;1,600003;1,false,1,Daily\n"}});
    struct Day {
        const char* now;
        bool takes;
        int calendar, once;
        bool onceOpen;
        int week;
        std::vector<int> soldOut;  // of the stall, which is bought empty every day
    };
    for (const Day& day : {
             Day{"2026-12-22 12:00:00", true, 1, 1, true, 1, {}},
             Day{"2026-12-22 23:59:59", false, 1, 1, false, 1, {1, 2, 3, 4}},
             Day{"2026-12-23 00:00:00", false, 2, 2, true, 2, {2, 3, 4}},  // nothing is taken: it waits
             Day{"2026-12-26 09:00:00", true, 2, 2, true, 3, {2, 3, 4}},   // days away don't count
             Day{"2026-12-28 00:00:00", true, 3, 3, true, 4, {3, 4}},      // Monday
             Day{"2027-01-01 00:00:00", true, 1, 4, false, 5, {2, 4}},
             Day{"2027-02-14 00:00:00", false, 2, 5, false, 6, {4}},  // a clock that is ahead …
             Day{"2027-01-02 00:00:00", false, 2, 5, false, 7, {4}},  // … is set right
         }) {
        player.SetClock(day.now);
        Events().CheckEventResetDaily();
        EXPECT_FALSE(Events().CheckEventResetDaily()) << "the same day again";
        auto& calendar = Get<kzIngameEvent_Login>("calendar");
        auto& once = Get<kzIngameEvent_Login>("once");
        auto& stall = Get<kzIngameEvent_Shop>("stall");
        EXPECT_EQ(calendar.loginDay, day.calendar) << day.now;
        EXPECT_EQ(once.loginDay, day.once) << day.now;
        EXPECT_EQ(once.CheckAvailable(), day.onceOpen) << day.now;
        EXPECT_EQ(Get<kzIngameEvent_SevenDayQuest>("week").loginDay, day.week) << day.now;
        std::vector<int> soldOut;
        for (const kzEventShopInfo& product : stall.shopList()) {
            if (stall.IsMaxBuy(product))
                soldOut.push_back(product.index);
            else
                stall.OnBuy(product);
        }
        EXPECT_EQ(soldOut, day.soldOut) << day.now;
        if (day.takes) calendar.OnGetReward(), once.OnGetReward();
    }
}

// A newcomer's week with a quest for each of two days and a reward for both.
TEST(Events, AWeekPaysQuestsFromTheirDayOn) {
    const std::string quests =
        "id,type,key_id,goal,reward,event_id,seven_day_quest_id,day\n"
        "1,watch_adv,0,2,600003;1,week,goals,1\n2,watch_adv,0,3,600003;1,week,goals,2\n";
    EventPlayer player("week,SevenDayQuest,None,goals,false,,,1,true,7\n",
                       {{"EventQuest_SevenDayQuestTable", quests},
                        {"EventSevenDayQuestTable",
                         "id,event_id,clear_reward_cnt_1,clear_reward_1,clear_reward_cnt_2,clear_reward_2,"
                         "clear_reward_cnt_3,clear_reward_3\ngoals,week,1,600003;1,0,600003;1,2,600003;1"}});
    auto week = [] { return &Get<kzIngameEvent_SevenDayQuest>("week"); };
    auto quest = [](int id) { return Events().eventQuest_SevenDayQuestDic.At(id); };
    EXPECT_THAT(EventMarks(player),
                ElementsAre("IngameEvent/week", "EventQuest_SevenDayQuest/1", "EventQuest_SevenDayQuest/2"));
    BehaviourTracker::Append(EBehaviour::watch_adv, 2, 0);
    BehaviourTracker::Append(EBehaviour::watch_adv, 1, 7);  // of something else
    EXPECT_EQ(quest(2)->Curr, 2);
    EXPECT_TRUE(week()->CheckAvailable());
    std::vector<Reward> paid;
    quest(1)->AllReveiveReward(&paid);
    EXPECT_EQ(paid.size(), 1u);
    EXPECT_EQ(week()->totalClearCnt(), 1);
    EXPECT_TRUE(week()->CheckAvailable()) << "the first goal";
    week()->GetReward(1);
    week()->GetReward(1);
    EXPECT_THAT(week()->getRewardList, ElementsAre(1));
    BehaviourTracker::Append(EBehaviour::watch_adv, 1, 0);
    EXPECT_TRUE(quest(2)->HaveReward());
    EXPECT_FALSE(week()->CheckAvailable()) << "its day has not come";

    // Nothing is lost, and a quest that was added to the table joins.
    player.Table("EventQuest_SevenDayQuestTable", quests + "3,watch_adv,0,9,600003;1,week,goals,2\n");
    player.Restart();
    player.TakeMarks();
    Events().CreateEventInstance();
    EXPECT_THAT(EventMarks(player), ElementsAre("EventQuest_SevenDayQuest/3"));
    EXPECT_THAT(week()->getRewardList, ElementsAre(1));
    EXPECT_TRUE(quest(1)->Lock());
    EXPECT_EQ(quest(2)->Curr, 3);
    player.RestartAt("2026-12-23 00:00:00");
    EXPECT_TRUE(week()->CheckAvailable());
    // Over: nothing counts any more.
    player.SetClock("2026-12-29 00:00:00");
    BehaviourTracker::Append(EBehaviour::watch_adv, 1, 0);
    EXPECT_EQ(quest(3)->Curr, 0);
    EXPECT_FALSE(Events().CheckEventAvailable());
}

TEST(Events, PassAndQuestPayWhatIsReached) {
    EventPlayer player(
        "pass,EventPass,None,x,false,,,1,false,0\nhunt,Quest,None,hunt,false,,,1,false,0\n"
        "stages,EventPass,None,x,false,,,1,false,0\n",
        {{"EventPassGroupTable",
          "id,quest_type,quest_key_id,product_id_1,product_id_2\npass,slain_boss,0,1,2\nstages,reach_stg,0,1,"
          "2"},
         {"EventPassRewardTable",
          "id,index,group_id,group_index,quest_value,reward_normal,reward_special\n"
          "1,1,pass,1,50,600003;1,600003;1\n2,2,pass,1,100,600003;1,600003;1\n3,1,pass,2,150,600003;1,600003;"
          "1"},
         {"EventQuestTable", "id,type,key_id\nhunt,slain_boss,0"},
         {"EventQuestRewardTable",
          "id,step,goal,reward\nhunt,2,20,600003;1\nhunt,1,10,600003;1\n"
          "hunt,3,200,600003;1"}});
    auto pass = [] { return &Get<kzIngameEvent_Pass>("pass"); };
    auto open = [&] {
        std::string rewards;
        for (const auto& [id, row] : Events().eventPassRewardDic) {
            if (pass()->HaveReward_Normal(*row)) rewards += std::to_string(id) + " ";
            if (pass()->HaveReward_Special(*row)) rewards += std::to_string(id) + "+ ";
        }
        return rewards;
    };
    auto row = [](int id) -> const kzEventPassRewardInfo& { return *Events().eventPassRewardDic.At(id); };
    EXPECT_FALSE(Events().CheckEventAvailable());
    BehaviourTracker::Append(EBehaviour::slain_boss, 99, 0);
    BehaviourTracker::Append(EBehaviour::slain_boss, 1, 0);
    EXPECT_EQ(open(), "1 2 ");
    pass()->GetReward_Normal(row(2));
    pass()->GetReward_Normal(row(1));
    EXPECT_EQ(open(), "") << "the first one came with the second";
    Events().PurchaseEventPass("pass", 1);
    Events().PurchaseEventPass("pass", 1);
    Events().PurchaseEventPass("hunt", 1);
    EXPECT_EQ(open(), "1+ 2+ ");
    EXPECT_EQ(pass()->purchaseIndexList.size(), 1u);
    pass()->GetReward_Special(row(1));

    auto& hunt = Get<kzIngameEvent_Quest>("hunt");
    EXPECT_TRUE(hunt.CheckAvailable());
    hunt.GetReward(2);
    EXPECT_FALSE(hunt.CheckAvailable());

    player.Restart();
    player.TakeMarks();
    Events().CreateEventInstance();
    EXPECT_THAT(EventMarks(player), IsEmpty());
    EXPECT_EQ(open(), "2+ ");
    EXPECT_EQ(Get<kzIngameEvent_Quest>("hunt").rewardStep, 2);

    // A state is taken as it is: from the start, and with each report.
    auto stages = [] { return Get<kzIngameEvent_Pass>("stages").questValue; };
    UserData::Instance()->ThisUser->UserStat.HighestStage = 7;
    Events().SetSyncEventQuest();
    EXPECT_EQ(stages(), 7);
    UserData::Instance()->SetHighestStage(9);
    EXPECT_EQ(stages(), 9);
}

TEST(Wheel, TakesItsTokensAndPaysEachSpin) {
    Player player(
        Tables{{"EventRouletteRewardTable", "id,cost_id,cost,reward_1\nlucky_wheel,600011,2,600003;50"}});
    Events().CreateEventInstance();
    auto& wheel = Get<kzIngameEvent_Roulette>("lucky_wheel");
    Have(ItemsData::ITEM_ID_EVENT_ROULETTE_TOKEN, 7);
    double diamonds = Count(ItemsData::ITEM_ID_DIAMOND);
    EXPECT_EQ(EventCare::CountSpins(wheel), 3);
    EXPECT_EQ(EventCare::Spin(wheel, 3).rewards.size(), 3u);
    EXPECT_EQ(Count(ItemsData::ITEM_ID_DIAMOND), diamonds + 150);
    EXPECT_TRUE(EventCare::Spin(wheel, 1).rewards.empty()) << "one token is left";
}
