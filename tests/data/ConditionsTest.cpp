#include <gtest/gtest.h>

#include <functional>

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
