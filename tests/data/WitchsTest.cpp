#include <gmock/gmock.h>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserConditionData.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "foundation/OuterServices.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "screens/tutorials/TutorialsData.h"
#include "stats/witch/WitchsData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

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

TEST(Conditions, OpenWhenTheyAreMet) {
    struct Case {
        const char* row;
        std::function<void()> reach;
    };
    auto user = []() -> UserData& { return *UserData::Instance(); };
    for (const Case& c : {
             Case{"stage_clear,10", [&] { user().SetHighestStage(11); }},
             Case{"reach_episode,2", [&] { user().SetHighestStage(400); }},
             Case{"have_item,600010",
                  [] { ItemsData::Instance()->AddItem(600010, 1, eItemLogResult::UNKNOWN, false); }},
             Case{"clear_tuto,5",
                  [] { TutorialsData::Instance()->TutorialProgressInstance->CurrTutoStep = 4; }},
             Case{"clear_witch_stepup,1", [] { WitchsData::Instance()->CurrentWitch()->StepupWitch(); }},
             Case{"clear_tower,3", [] { StagesData::Instance()->towerSaveData->totalClear = 3; }},
             Case{
                 "have_staff_grade,4",
                 [] { EquipmentsData::Instance()->AddEquipment(731005, 1, eItemLogResult::UNKNOWN, false); }},
             Case{"have_witch_skin,960002",
                  [] { WitchsData::Instance()->AddWitchSkin(960002, eItemLogResult::UNKNOWN, false); }},
         }) {
        Player player(Tables{
            {"UserConditionTable", std::string("conditiontype,value,id,loc_desc\n") + c.row + ",1,{0}"}});
        std::string toast;
        auto show = std::exchange(Outer().ShowToast, [&](const std::string& text, bool) { toast = text; });
        user().SetHighestStage(10);
        const UserConditionData& conditions = *UserConditionData::Instance();
        EXPECT_FALSE(conditions.CheckCondition(1, false)) << c.row;
        EXPECT_EQ(toast, "");
        EXPECT_FALSE(conditions.CheckCondition(1, true)) << c.row;
        EXPECT_NE(toast, "") << c.row;
        c.reach();
        EXPECT_TRUE(conditions.CheckCondition(1, false)) << c.row;
        EXPECT_TRUE(conditions.CheckCondition(2, true)) << "no such condition";
        Outer().ShowToast = show;
    }
}
