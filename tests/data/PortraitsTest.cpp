#include <gtest/gtest.h>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/PortraitsData.h"
#include "data/profile/UserData.h"
#include "stats/GlobalBuffManager.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

constexpr const char* Rows =
    "id,type,rank,quest_type,key_id,quest_value,buff_id,buff_lv,hide\n"
    "200001,Icon,R,none,0,0,0,0,0\n"
    "200002,Icon,R,reach_stg,0,5,1,2,0\n"
    "200003,Icon,R,slain_monster,0,10,0,0,0\n"
    "200004,Icon,R,none,0,0,0,0,1\n"
    "210001,Frame,R,none,0,0,0,0,0\n"
    "220001,Title,R,none,0,0,0,0,0\n"
    "220002,Title,L,slain_monster,0,10,0,0,0\n";

struct Portraits : testing::Test {
    Player player{Tables{
        {"PortraitTable", Rows},
        {"GlobalBuffTable", "id,apply_type,stat_type,base_value,add_value\n1,Base,AtkPer,0.5,0.25\n"}}};
    PortraitsData& data = *PortraitsData::Instance();

    std::shared_ptr<Portrait> Icon(int id) {
        for (const auto& portrait : data.GetPortraitList(EPortraitType::Icon, ERank::R))
            if (portrait->Id == id) return portrait;
        return nullptr;
    }
    static float Attack() {
        return GlobalBuffManager::GetGlobalBuffStat(EApplyType::Base, EStatType::AtkPer);
    }
};

}  // namespace

TEST_F(Portraits, AreClaimedWithTheirBonusAndLostWithTheirReason) {
    auto icon = Icon(200002);
    float before = Attack();
    EXPECT_TRUE(Icon(200001)->IsReward);  // free
    EXPECT_TRUE(Icon(200001)->IsEquiped());
    data.RewardAll(EPortraitType::Icon);
    EXPECT_FALSE(icon->IsReward);

    UserData::Instance()->SetHighestStage(5);
    EXPECT_TRUE(icon->IsAvailableReward());
    data.RewardAll(EPortraitType::Icon);
    EXPECT_TRUE(icon->IsAvailableEquip());
    EXPECT_FLOAT_EQ(Attack() - before, 0.75f);

    UserData::UserStat().HighestStage = 4;
    data.SyncQuest();
    EXPECT_FALSE(icon->IsReward);
    EXPECT_FLOAT_EQ(Attack(), before);
}

TEST_F(Portraits, CountActions) {
    BehaviourTracker::Append(EBehaviour::slain_monster, 4, 0);
    BehaviourTracker::Append(EBehaviour::slain_monster, 6, 1);  // of another kind
    EXPECT_EQ(Icon(200003)->value, 4);
    BehaviourTracker::Append(EBehaviour::slain_monster, 7, 0);
    BehaviourTracker::Append(EBehaviour::slain_monster, 7, 0);
    EXPECT_EQ(Icon(200003)->value, 11);
}

TEST_F(Portraits, LoadedRecordsReplaceTheStartingOnes) {
    data.LoadDataFromServer(EDataType::PortraitIcon, "200003",
                            engine::ValueMap{{"id", "200003"}, {"value", 10}, {"isReward", "True"}});
    data.LoadDataFromServer(EDataType::PortraitIcon, "200004",
                            engine::ValueMap{{"id", 200004}, {"isReward", true}});  // hidden
    EXPECT_TRUE(Icon(200003)->IsReward);
    EXPECT_FALSE(Icon(200004));
    EXPECT_ANY_THROW(data.LoadDataFromServer(EDataType::PortraitIcon, "1",
                                             engine::ValueMap{{"id", 200003}, {"isReward", "perhaps"}}));
}
