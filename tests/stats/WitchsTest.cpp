#include <gmock/gmock.h>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "stats/witch/WitchsData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;
using testing::Contains;

TEST(Witchs, SavedOnesReplaceTheStartingOne) {
    Player player;
    WitchsData& data = *WitchsData::Instance();
    ASSERT_NE(data.CurrentWitch(), nullptr);
    EXPECT_THAT(player.TakeMarks(), Contains("Witch/100001"));

    auto record = data.CurrentWitch()->ToDictionary();
    record.Set("WitchStep", "3");
    data.SaveData(*data.CurrentWitch());
    data.BeforeDataLoad(EDataType::Witch);
    EXPECT_EQ(data.CurrentWitch(), nullptr);
    EXPECT_TRUE(data.Modifiyer_Dic.At(EDataType::Witch).Empty());
    data.LoadDataFromServer(EDataType::Witch, "100001", record);
    EXPECT_EQ(data.CurrentWitch()->WitchStep, 3);
    EXPECT_EQ(data.CurrWitchStep(), data.GetWitchStepInfo(3));

    record.Set("Id", "5");
    EXPECT_ANY_THROW(data.LoadDataFromServer(EDataType::Witch, "5", record)) << "no row";
}

TEST(Witchs, StepsOpenPetSlots) {
    Player player(Tables{{"WitchStepInfoTable", "id,slot\n1,1\n2,1\n3,2\n4,3\n5,5"}});
    const WitchsData& data = *WitchsData::Instance();
    for (auto [slots, step] : {std::pair{1, 0}, {3, 3}, {4, 4}, {6, 5}})
        EXPECT_EQ(data.GetStepupInfoBySlot(slots), step);
    EXPECT_EQ(data.GetWitchStepInfo(-1), nullptr);
    EXPECT_EQ(data.GetWitchStepInfo(5), nullptr);
    UserData::Instance()->SetHighestStage(400);
    EXPECT_TRUE(data.AvailableStepUp());
    data.CurrentWitch()->WitchStep = 4;
    EXPECT_FALSE(data.AvailableStepUp());
    data.CurrentWitch()->WitchStep = 7;
    EXPECT_EQ(data.WitchStepThatApplies(), data.GetWitchStepInfo(4));
}

TEST(Witchs, ASkinIsGainedOnce) {
    Player player;
    WitchsData& data = *WitchsData::Instance();
    constexpr int ForDiamonds = 960002, Unknown = 1;
    EXPECT_FALSE(data.CheckConditionSkin(ForDiamonds));
    for (int id : {ForDiamonds, ForDiamonds, Unknown}) data.AddWitchSkin(id, eItemLogResult::UNKNOWN, false);
    EXPECT_TRUE(data.CheckConditionSkin(ForDiamonds));
    EXPECT_EQ(BehaviourTracker::Get(EBehaviour::have_witch_skin), 1);
    EXPECT_EQ(BehaviourTracker::Get(EBehaviour::witch_skin_cnt), 1);
    EXPECT_FALSE(data.CheckConditionSkin(Unknown));
    EXPECT_EQ(data.GetWitchSkinName(Unknown), "");
}
