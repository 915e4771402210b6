#include <gtest/gtest.h>

#include "data/goals/MiscellaneousData.h"
#include "engine/ui/Finger.h"
#include "engine/ui/Text.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "screens/growth/witch/UIWitchManagement2.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Holdings.h"
#include "support/Player.h"
#include "ui/UIManager.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;

struct WitchScreen : testing::Test {
    Player player{{}, "build/content"};

    WitchScreen() {
        Data::MiscellaneousData::Instance()->ContentsLockInfoDic.Clear();
        Gain(1000);
        UIManager::Open("UIWitchManagement", EUIOpenType::UNDER_MENU);
        player.Run(0.5);
    }
    static void Gain(double gold) {
        ItemsData::Instance()->AddItem(ItemsData::ITEM_ID_GOLD, gold - Gold(), eItemLogResult::UNKNOWN,
                                       false);
    }
    static double Gold() { return ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_GOLD); }
    static Data::WitchStat& Attack() {
        return Data::WitchsData::Instance()->CurrentWitch()->WitchStatList.front();
    }
    static constexpr const char* Train =
        "UIWitchManagement/Body/RefStatGroup/Training/List/TfStatPointContents/WitchStatRow/RefBtn";
};

}  // namespace

TEST_F(WitchScreen, ATapBuysWhatItsButtonSays) {
    double price = Attack().GetCost(1);
    player.Tap(Train);
    EXPECT_EQ(Attack().Lv, 1);
    EXPECT_EQ(Gold(), 1000 - price);

    player.Tap("UIWitchManagement/Body/RefStatGroup/Training/x10");
    price = Attack().GetCost(10);
    double left = Gold();
    player.Tap(Train);
    EXPECT_EQ(Attack().Lv, 11);
    EXPECT_EQ(Gold(), left - price);

    Gain(Attack().GetCost(10) - 1);
    left = Gold();
    player.Tap(Train);
    EXPECT_EQ(Attack().Lv, 11);
    EXPECT_EQ(Gold(), left);
}

TEST_F(WitchScreen, AHeldButtonGoesOnAndThePetsFollow) {
    Gain(1e6);
    const Data::Pet& pet = *Data::PetsData::Instance()->FindDragonDataById(Data::PetsData::StartDragon_1);
    float before = pet.PowerAtk();
    engine::Vec2 button = engine::Finger::SpotOf(Train).position;
    player.Drag(button, button, 1);
    int levels = Attack().Lv;
    EXPECT_NEAR(levels, 10, 2) << "half a second, then twenty a second";
    float grown = pet.PowerAtk();
    EXPECT_GT(grown, before);
    Data::PetsData::Instance()->CalculateStatusAll();
    EXPECT_EQ(pet.PowerAtk(), grown);
    player.Run(0.5);
    EXPECT_EQ(Attack().Lv, levels) << "letting go is no press";
}

// Whatever tab is open.
TEST_F(WitchScreen, DotsTellWhereSomethingCanBeDone) {
    using Data::EquipmentsData;
    auto dot = [](EContents contents) {
        const auto& screen = *UIManager::GetUI("UIWitchManagement")->GetComponent<UIWitchManagement2>();
        return screen.RefTab->Button(UIWitchManagement2::GetTab(contents))->objNoti->ActiveSelf();
    };
    auto tap = [this](const std::string& path) {
        player.Tap(path);
        player.Run(0.3);
    };
    for (int starter : {EquipmentsData::mDefaultStaff, EquipmentsData::mDefaultBook}) {
        const Data::Equipment& worn = *EquipmentsData::Instance()->GetEquipmentObjectById(starter);
        Have(worn.CostId(), *EquipmentsData::Instance()->FindLevelupCost(1, worn.Info->grade));
    }
    tap(Train);
    EXPECT_TRUE(dot(EContents::WitchEquipment_Staff));
    EXPECT_TRUE(dot(EContents::WitchEquipment_Book));
    tap("UIWitchManagement/Body/RefTab/Staffs");
    tap("UIWitchManagement/Body/RefEquipGroup/List/CellEquipment[0]/Frame");
    tap("UIWitchEquipmentInfo/Sheet/RefBtnLevelup");
    EXPECT_FALSE(dot(EContents::WitchEquipment_Staff)) << "the stones are spent";
    EXPECT_TRUE(dot(EContents::WitchEquipment_Book));
}

TEST_F(WitchScreen, TheSheetFollowsItsCellAndGoesWithItsTab) {
    auto name = [] {
        return engine::Finger::Find("UIWitchEquipmentInfo/Sheet/Name")
            ->GetComponent<engine::Text>()
            ->GetText();
    };
    auto tap = [this](const std::string& path) {
        player.Tap("UIWitchManagement/Body/" + path);
        player.Run(0.3);
    };
    tap("RefTab/Staffs");
    tap("RefEquipGroup/List/CellEquipment[0]/Frame");
    std::string first = name();
    tap("RefEquipGroup/List/CellEquipment[1]/Frame");
    EXPECT_NE(name(), first);
    EXPECT_EQ(UIManager::Instance()->Stack.Count(), 2);
    tap("RefTab/Books");
    EXPECT_EQ(UIManager::Instance()->Stack.Count(), 1);
    tap("RefEquipGroup/List/CellEquipment[0]/Frame");
    int left = 1;
    for (const char* back : {"UIWitchEquipmentInfo/Sheet/Close", "UIWitchManagement/Top/Back"}) {
        player.Tap(back);
        player.Run(0.3);
        EXPECT_EQ(UIManager::Instance()->Stack.Count(), left--);
    }
}

}  // namespace Kazven::UI
