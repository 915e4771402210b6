#include <gtest/gtest.h>

#include "items/equipment/EquipmentsData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

TEST(Equipment, MergesAWholeChainInOnePass) {
    Player player(
        Tables{{"EquipmentTable",
                "id,loc_name,type,item_rank,grade,next_grade_id,max_lv,cost,merge_reward,stat_type_0,"
                "stat_value_0,stat_add_value_0,effect_0,effect_0_base_value,effect_0_add_value,eq_type\n"
                "731001,Equip/A,Equipment,C,0,731002,3,4,2,AtkMulty,1,0.5,7001,0.1,0.1,Staff\n"
                "731002,Equip/B,Equipment,C,1,731003,3,4,3,AtkMulty,2,0.5,0,0,0,Staff\n"
                "731003,Equip/C,Equipment,C,2,0,3,4,5,AtkMulty,3,0.5,0,0,0,Staff\n"
                "732001,Equip/D,Equipment,C,0,0,3,0,0,HpMulty,1,0.5,0,0,0,Book\n"}});
    EquipmentsData& equipments = *EquipmentsData::Instance();
    equipments.AddEquipment(731001, 36, eItemLogResult::UNKNOWN, false);  // 37 with the first one
    int stones = 0;
    auto merged = equipments.MergeAll(EEquipmentType::Staff, stones);
    EXPECT_EQ(merged[731002], 9);
    EXPECT_EQ(merged[731003], 2);
    EXPECT_EQ(stones, 9 * 2 + 2 * 3);
    EXPECT_EQ(equipments.GetEquipmentObjectById(731001)->Stack, 1);
    EXPECT_EQ(equipments.GetEquipmentObjectById(731002)->Stack, 1);

    Equipment& staff = *equipments.GetEquipmentObjectById(731001);
    staff.ForceLevelup();
    EXPECT_FLOAT_EQ(staff.Stat[EStatType::AtkMulty], 1.5f);
    staff.ForceLevelup();
    EXPECT_FLOAT_EQ(staff.Stat[EStatType::AtkMulty], 4) << "the top level doubles everything";
}
