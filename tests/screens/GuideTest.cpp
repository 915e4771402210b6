#include <gtest/gtest.h>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/SettingData.h"
#include "data/stages/StagesData.h"
#include "engine/templates/Templates.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "progress/quests/QuestsData.h"
#include "screens/tutorials/TutorialsData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

struct Guide : testing::Test {
    Player player{Tables{{"TutorialBasicTable",
                          "step,index,quest_type,quest_value,key_id,reward_01,reward_03\n"
                          "1,1,slain_monster,5,0,600003;20,600008;1\n"
                          "2,2,witch_stat_total,0,0,600003;30,\n"
                          "3,3,pet_lvup,2,7,600003;40,"}}};

    static TutorialsData& Data() { return *TutorialsData::Instance(); }
    static void Claim() { Data().TutoRewardAndNext(); }
};

}  // namespace

TEST_F(Guide, LeadsFromGoalToGoalAndEndsOnce) {
    double before = ItemsData::Instance()->GetItemCount(600003);
    auto diamonds = [&] { return ItemsData::Instance()->GetItemCount(600003) - before; };
    engine::Templates::Parse("UIAcquisition", "{}");

    BehaviourTracker::Append(EBehaviour::slain_monster, 4, 0);
    Claim();
    EXPECT_EQ(diamonds(), 0);  // too early
    BehaviourTracker::Append(EBehaviour::slain_monster, 3, 0);
    BehaviourTracker::Append(EBehaviour::slain_monster, 3, 0);
    EXPECT_EQ(Data().TutorialProgressInstance->CurrProgress, 7);  // reached; no more is counted
    Claim();
    EXPECT_EQ(diamonds(), 20);
    Claim();  // what is asked for next is there already
    EXPECT_EQ(diamonds(), 50);

    BehaviourTracker::Append(EBehaviour::pet_lvup, 2, 8);  // another pet
    EXPECT_FALSE(Data().CheckClearCurrTuto());
    BehaviourTracker::Append(EBehaviour::pet_lvup, 2, 7);
    player.Restart();
    EXPECT_TRUE(Data().CheckClearCurrTuto());
    EXPECT_FALSE(Data().IsDoneTutorial());
    Claim();
    Claim();
    EXPECT_EQ(diamonds(), 90);
    EXPECT_TRUE(Data().IsDoneTutorial());
    EXPECT_EQ(BehaviourTracker::Get(EBehaviour::clr_tuto), 1);
}

TEST(GuideGoals, CountWhatWasDoneBefore) {
    struct Case {
        std::string goal;
        std::function<void()> deed;
    };
    for (const Case& each :
         {Case{"start_expedition",
               [] {
                   ExpeditionData::Instance()->ExpeditionInstance->ExpeditionItemList.front().EndTimeTick = 1;
               }},
          Case{"use_auto_skill", [] { SettingData::SetAutoSkill(true); }},
          Case{"play_attr",
               [] { StagesData::Instance()->attrDungeonSaveData->AttrDungeonStepDic[EAttr::Fire] = 1; }}}) {
        SCOPED_TRACE(each.goal);
        Player player(
            Tables{{"TutorialBasicTable", "step,index,quest_type,quest_value\n1,1," + each.goal + ",1"}});
        TutorialsData& guide = *TutorialsData::Instance();
        guide.SetTutorialInfo();
        EXPECT_FALSE(guide.CheckClearCurrTuto());
        each.deed();
        guide.SetTutorialInfo();
        EXPECT_TRUE(guide.CheckClearCurrTuto());
    }
}
