#include <gtest/gtest.h>

#include "data/profile/WitchsData.h"
#include "items/inventory/ItemsData.h"
#include "stats/witch/Witch.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;

struct WitchTraining : testing::Test {
    Player player{{}, "build/content"};

    WitchTraining() {
        Gain(1000);
        UIManager::Open("UIWitchManagement", EUIOpenType::UNDER_MENU);
        player.Run(0.5);
    }
    static void Gain(double gold) {
        ItemsData::Instance()->AddItem(ItemsData::ITEM_ID_GOLD, gold - Gold(), eItemLogResult::UNKNOWN, false,
                                       true, false);
    }
    static double Gold() { return ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_GOLD); }
    static Data::WitchStat& Attack() {
        return Data::WitchsData::Instance()->CurrentWitch()->WitchStatList.front();
    }
    static constexpr const char* Train =
        "UIWitchManagement/Body/RefStatGroup/Training/List/TfStatPointContents/WitchStatRow/RefBtn";
};

}  // namespace

TEST_F(WitchTraining, ATapBuysWhatItsButtonSays) {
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

}  // namespace Kazven::UI
