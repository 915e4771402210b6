#include <gmock/gmock.h>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "items/inventory/ItemsData.h"
#include "progress/quests/QuestsData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;
using testing::Contains;
using testing::Not;

namespace {

constexpr int Diamond = 600003;

// The player begins on Tuesday, 2026-12-22.
struct Quests : testing::Test {
    Player player{Tables{{"QuestTable",
                          "id,quest_type,type,key_id,goal,reward\n"
                          "1,Daily_Quest,slain_monster,0,3,600003;5\n"
                          "2,Daily_Quest,pet_lvup,7,3,600003;5\n"
                          "3,Weekly_Quest,clear_dailyquest,0,1,600003;7\n"
                          "4,Weekly_Quest,slain_monster,0,3,600003;7\n"},
                         {"AchievementTable",
                          "id,quest_type,type,key_id,goal,reward,max_level,goal_reset\n"
                          "11,Daily_Quest,slain_monster,0,10,600003;1,0,0\n"
                          "12,Daily_Quest,slain_monster,0,10,600003;1,0,1\n"
                          "13,Daily_Quest,slain_monster,0,10,600003;1,3,0\n"
                          "14,Daily_Quest,reach_stg,0,5,600003;1,0,0\n"},
                         {"QuestTabListTable",
                          "quest_key,start_date,end_date\n"
                          "now,2026-12-01,2027-02-05\n"
                          "later,2026-12-23,2027-02-05\n"
                          "over,2026-11-01,2026-12-01\n"},
                         {"TimeLimitQuestTable",
                          "id,quest_type,type,key_id,goal,reward,quest_key,max_level,reset_term\n"
                          "21,Daily_Quest,slain_monster,0,10,600003;2,now,5,Daily\n"
                          "22,Daily_Quest,slain_monster,0,10,600003;2,now,0,Weekly\n"
                          "23,Daily_Quest,slain_monster,0,10,600003;2,now,0,Monthly\n"
                          "24,Daily_Quest,slain_monster,0,10,600003;2,later,0,None\n"
                          "25,Daily_Quest,slain_monster,0,10,600003;2,over,0,None\n"}}};

    static QuestsData& Data() { return *QuestsData::Instance(); }
    static std::shared_ptr<Quest> Find(int id) {
        if (id < 10) {
            if (auto daily = Data().DailyQuestDic.Get(id)) return daily;
            return Data().WeeklyQuestDic.Get(id);
        }
        if (id < 20) return Data().AchievementDic.Get(id);
        for (const auto& [key, quests] : Data().TimeLimitQuestDic)
            if (auto quest = quests.Get(id)) return quest;
        return nullptr;
    }
    static void Slay(int count) { BehaviourTracker::Append(EBehaviour::slain_monster, count, 0); }
    static double Diamonds() { return ItemsData::Instance()->GetItemCount(Diamond); }
    // What the game's clock does when its day, week or month changes.
    static void NewDay() {
        Data().CheckResetDaily();
        Data().CheckResetWeekly();
        Data().CheckResetMonthly();
    }
};

}  // namespace

TEST_F(Quests, CountWhatIsReported) {
    Slay(2);
    BehaviourTracker::Append(EBehaviour::pet_lvup, 5, 8);  // another pet
    BehaviourTracker::Append(EBehaviour::pet_lvup, 2, 7);
    UserData::Instance()->SetHighestStage(9);  // a state
    EXPECT_EQ(Find(1)->Curr, 2);
    EXPECT_EQ(Find(2)->Curr, 2);
    EXPECT_EQ(Find(14)->Curr, 9);
    EXPECT_EQ(Find(21)->Curr, 2);
    EXPECT_EQ(Find(24)->Curr, 0);  // opens tomorrow
    EXPECT_EQ(Find(25), nullptr);
    EXPECT_EQ(BehaviourTracker::Get(EBehaviour::slain_monster), 2);

    Slay(5);
    EXPECT_EQ(Find(1)->Curr, 7);
    Slay(5);
    EXPECT_EQ(Find(1)->Curr, 7);  // enough
    EXPECT_EQ(Find(11)->Curr, 12);

    // A claimed one counts for those that ask for claims.
    EXPECT_FALSE(Find(3)->HaveReward());
    std::vector<Reward> paid;
    Find(1)->AllReveiveReward(&paid);
    EXPECT_THAT(paid, testing::ElementsAre(Reward(Diamond, 5)));
    EXPECT_TRUE(Find(1)->Lock());
    EXPECT_TRUE(Find(3)->HaveReward());
}

TEST_F(Quests, PayEveryTierThatIsReached) {
    struct Case {
        int id, progress, tiers, left;
    };
    for (const Case& c : {Case{11, 35, 3, 35}, Case{12, 35, 2, 5}, Case{13, 100, 3, 100}, Case{21, 25, 2, 25},
                          Case{21, 100, 5, 100}, Case{22, 35, 3, 35}, Case{11, 100'035, 10'003, 100'035}}) {
        auto quest = Find(c.id);
        int before = dynamic_cast<TieredQuest&>(*quest).RewardCnt;
        quest->Set(c.progress);
        double diamonds = Diamonds();
        quest->AllReveiveReward(nullptr);
        EXPECT_EQ(dynamic_cast<TieredQuest&>(*quest).RewardCnt, c.tiers) << c.id;
        EXPECT_EQ(Diamonds() - diamonds, (c.tiers - before) * quest->RewardArray()[0].count) << c.id;
        EXPECT_EQ(quest->Curr, c.left) << c.id;
        EXPECT_FALSE(quest->HaveReward()) << c.id;
    }
    EXPECT_EQ(Find(13)->ProgressText(), "MAX");
    EXPECT_EQ(Find(22)->ProgressText(), "35 / 40");
}

TEST_F(Quests, StartOverWithTheirPeriod) {
    struct Case {
        const char* now;
        std::set<int> over;  // of all that start over
    };
    for (const Case& c : {
             Case{"2026-12-22 23:59:59", {}}, Case{"2026-12-23 00:00:00", {1, 21}},
             Case{"2026-12-26 10:00:00", {1, 21}}, Case{"2026-12-28 00:00:01", {1, 4, 21, 22}},
             Case{"2027-01-01 00:00:00", {1, 21, 23}}, Case{"2027-02-04 12:00:00", {1, 4, 21, 22, 23}},
             Case{"2027-01-04 12:00:00", {1, 4, 21, 22, 23}},  // the clock was ahead
         }) {
        for (int id : {1, 4, 21, 22, 23}) Find(id)->Set(3);
        World::SetClock(c.now);
        NewDay();
        for (int id : {1, 4, 21, 22, 23})
            EXPECT_EQ(Find(id)->Curr == 0, c.over.contains(id)) << c.now << " " << id;
    }
    // The first report of a new period is counted before anybody has looked at the calendar.
    World::SetClock("2027-01-11 00:00:01");
    Slay(1);
    for (int id : {1, 4, 21, 22}) EXPECT_EQ(Find(id)->Curr, 1) << id;
}

TEST_F(Quests, ComeBackAsTheyWere) {
    Slay(25);
    for (int id : {1, 11, 22}) Find(id)->AllReveiveReward(nullptr);
    player.Restart();
    EXPECT_TRUE(
        Data().Modifiyer_Dic.Empty() ||
        std::ranges::all_of(Data().Modifiyer_Dic, [](const auto& kind) { return kind.second.Empty(); }));
    EXPECT_TRUE(Find(1)->Lock());
    EXPECT_EQ(Find(1)->ProgressText(), "3 / 3") << "of 25";
    EXPECT_EQ(Find(11)->ProgressText(), "25 / 30");
    EXPECT_EQ(Find(22)->ProgressText(), "25 / 30");
    EXPECT_EQ(BehaviourTracker::Get(EBehaviour::slain_monster), 25);

    World::SetClock("2026-12-23");
    player.Restart();
    EXPECT_EQ(Find(1)->Curr, 0);
    EXPECT_THAT(player.TakeMarks(), testing::AllOf(Contains("DailyQuest/1"), Not(Contains("WeeklyQuest/4")),
                                                   Not(Contains("Achievement/11"))));
}

TEST(Seasons, ComeBackEachYearAndStartOver) {
    Player player;
    auto slain = [] {
        constexpr int OfWinter = 4101;
        BehaviourTracker::Append(EBehaviour::slain_monster, 10, 0);
        return QuestsData::Instance()->TimeLimitQuestDic.Find("winter_stars")->Get(OfWinter)->Curr;
    };
    EXPECT_EQ(slain(), 10);
    EXPECT_EQ(slain(), 20);
    for (const char* day : {"2029-07-01", "2029-12-24"}) {
        World::SetClock(day);
        player.Restart();
        EXPECT_EQ(QuestsData::Instance()->GetVaildQuestTabList().size(), 1u) << day;
    }
    EXPECT_EQ(slain(), 10);
}

TEST(GoalButton, ShowsTheNextStageToReachUntilThereIsNone) {
    Player player;
    auto next = [] {
        auto quest = QuestsData::Instance()->GetFloatingQuest();
        quest->AllReveiveReward(nullptr);
        return QuestsData::Instance()->GetFloatingQuest();
    };
    UserData::Instance()->SetHighestStage(25);
    EXPECT_EQ(next()->ProgressText(), "25 / 30");
    UserData::Instance()->SetHighestStage(400);
    EXPECT_EQ(next()->Info().type, EBehaviour::slain_monster);
}
