#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "foundation/ServerClock.h"
#include "items/expedition/Expedition.h"
#include "items/expedition/ExpeditionTeam.h"
#include "stats/pets/PetsData.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

// An offer that is under way may be made no longer, and a level that was reached may open more slots.
TEST(Expeditions, GoOnWithNewTables) {
    auto offer = [](int id) {
        return "id,loc_name,rank,exp,time,reward,type_0,type_value_0\n" + std::to_string(id) +
               ",,1,10,30,600003;14,Attr,2\n";
    };
    auto level = [](int slots) {
        return "id,lv,need_exp,pre_exp,loc_name,max_slot_cnt,rate_0,is_max\n1,1,20,0,," +
               std::to_string(slots) + ",1,0\n";
    };
    Player player(Tables{{"ExpeditionPoolTable", offer(1)}, {"ExpeditionInfoTable", level(1)}});
    auto expedition = [] { return ExpeditionData::Instance()->ExpeditionInstance; };
    expedition()->ExpeditionItemList.front().Start();
    int changes = expedition()->FreeChangeCnt;
    EXPECT_FALSE(expedition()->ChangeIdle()) << "there is nothing to change";
    EXPECT_EQ(expedition()->FreeChangeCnt, changes);

    player.Table("ExpeditionPoolTable", offer(2));
    player.Table("ExpeditionInfoTable", level(3));
    player.Restart();
    ExpeditionItem& away = expedition()->ExpeditionItemList.front();
    EXPECT_TRUE(away.IsRunning());
    EXPECT_EQ(expedition()->AvailableChangeCnt(), 2);
    away.Cancel();
    EXPECT_EQ(away.Id, 2);
    EXPECT_TRUE(away.TableInfo);
}

TEST(Expeditions, PayOnceAndOpenSlotsOneByOne) {
    Player player;
    ExpeditionData& data = *ExpeditionData::Instance();
    Expedition& expedition = *data.ExpeditionInstance;
    ExpeditionItem& slot = expedition.ExpeditionItemList.front();
    double before = Items().GetItemCount(slot.RewardId);
    int reward = slot.RewardId;
    slot.GetReward();
    EXPECT_EQ(Items().GetItemCount(reward), before) << "an idle slot pays nothing";
    double promised = slot.RewardCnt;
    slot.Start();
    auto offers = std::exchange(data.ExpeditionPoolDic, {});  // no new one can be drawn
    slot.GetReward();
    slot.GetReward();
    EXPECT_EQ(Items().GetItemCount(reward), before + promised);
    EXPECT_TRUE(slot.IsIdle());
    data.ExpeditionPoolDic = std::move(offers);

    // Offers that are no longer made: an idle slot gets another one, a run pays what it promised.
    slot.Parse({{"Id", 9999}});
    EXPECT_TRUE(slot.TableInfo && slot.Id != 9999);
    slot.Parse({{"Id", 9999}, {"RewardId", ItemsData::ITEM_ID_DICE}, {"RewardCnt", 7}, {"EndTimeTick", 1}});
    before = Items().GetItemCount(ItemsData::ITEM_ID_DICE);
    slot.GetReward();
    EXPECT_EQ(Items().GetItemCount(ItemsData::ITEM_ID_DICE), before + 7);

    player.Restart();
    Expedition& again = *ExpeditionData::Instance()->ExpeditionInstance;
    again.AddExp(ExpeditionData::Instance()->ExpeditionInfoList[2].NeedExp);
    EXPECT_EQ(std::ranges::count_if(again.ExpeditionItemList, &ExpeditionItem::IsOpen),
              again.TableInfo->MaxSlotCnt);
}

TEST(Expeditions, TakeAPetForEachConditionOfAKind) {
    Player player;
    PetsData& pets = *PetsData::Instance();
    std::vector<std::shared_ptr<Pet>> team;
    for (int id : {110301, 110302, 110304, 110305})
        team.push_back(pets.AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false));
    for (size_t i = 0; i < team.size(); ++i) team[i]->Lv = std::array{60, 20, 5, 1}[i];
    ExpeditionPool offer = *ExpeditionData::Instance()->GetExpeditionPool(1);
    offer.ConditionTypeArray = {EExpeditionConditionType::Lv, EExpeditionConditionType::Lv};
    offer.ConditionCntArray = {10, 50};
    ExpeditionItem& slot = ExpeditionData::Instance()->ExpeditionInstance->ExpeditionItemList.front();
    slot.SetInfo(offer);

    ExpeditionTeam choice(offer);
    choice.Add(team[0]);
    choice.Add(team[1]);
    EXPECT_FALSE(slot.Send(choice)) << "the strong one stands for the first condition only";
    choice.Remove(0);
    EXPECT_FALSE(choice.mConditionCheckList[0]) << "who stays is not asked again";
    choice.Remove(1);
    choice.Add(team[1]);
    EXPECT_FALSE(slot.Send(choice));
    choice.Add(team[0]);
    EXPECT_EQ(choice.FreePets().front(), team[2]) << "of those left, the highest level";
    EXPECT_TRUE(slot.Send(choice));
    EXPECT_FALSE(slot.Send(choice)) << "they are away";
    for (const auto& pet : ExpeditionTeam(offer).FreePets())
        EXPECT_FALSE(std::ranges::count(slot.PetIdList, pet->Id)) << pet->Id;
    EXPECT_FALSE(slot.Claim()) << "they are still under way";

    // What has ended behind a question is claimed without paying.
    Have(ItemsData::ITEM_ID_DIAMOND, 100);
    slot.EndTimeTick = ServerClock::CURRENT_TICKS();
    EXPECT_TRUE(slot.ClaimNow());
    EXPECT_GE(Items().GetItemCount(ItemsData::ITEM_ID_DIAMOND), 100);

    // Nobody is left to meet the conditions, or everybody that is needed is found.
    slot.SetInfo(offer);
    EXPECT_FALSE(ExpeditionTeam(offer).Choose()) << "one is strong enough for either, nobody for both";
    team[1]->Lv = 55;
    ExpeditionTeam automatic(offer);
    EXPECT_TRUE(automatic.Choose());
    EXPECT_TRUE(slot.Send(automatic));
}
