#include <gtest/gtest.h>

#include "data/profile/PostData.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/menus/events/kzUIShopLimitProduct.h"
#include "screens/menus/shop/ProductPurchase.h"
#include "screens/menus/shop/UIShop.h"
#include "support/Holdings.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;

struct Shop : testing::Test {
    Player player{{}, "build/content"};

    static void Have(int id, double count) {
        Items().UseItem(id, Items().GetItemCount(id), eItemLogResult::UNKNOWN, false);
        Items().AddItem(id, count, eItemLogResult::UNKNOWN, false);
    }
    void Open(EProductType tab) {
        UIManager::Open<UIShop>("UIShop", EUIOpenType::UNDER_MENU)->Force_Select = tab;
        player.Run(0.5);
    }
    void Tap(const std::string& path) {
        player.Tap(path);
        player.Run(0.4);
    }
};

}  // namespace

TEST_F(Shop, SellsAsManyAsThePlayerMayBuyAndCanPay) {
    struct Case {
        double diamonds;
        int boughtToday, most;
    };
    const Data::ItemShopProductInfo& milk = *Items().GetItemShopProduct(810008);  // ten a day, 100 each
    for (auto [diamonds, boughtToday, most] :
         {Case{1050, 0, 10}, Case{250, 0, 2}, Case{1e12, 9, 1}, Case{5000, 10, 0}, Case{99, 0, 0}}) {
        Items().PurchaseRecordDic.Clear();
        if (boughtToday > 0) Items().RecordPurchase(milk, boughtToday);
        Have(ItemsData::ITEM_ID_DIAMOND, diamonds);
        ProductPurchase::Open(milk, {});
        player.Run(0.4);
        EXPECT_EQ(UIManager::IsExistUI("UIShopNormalPopup"), most > 0);
        if (most > 0) {
            Tap("UIShopNormalPopup/Frame/Content/Max");
            Tap("UIShopNormalPopup/Frame/Content/Buy");
        }
        EXPECT_EQ(Items().CountPurchaseCnt(milk.termType, milk.id), boughtToday + most) << diamonds;
        EXPECT_EQ(Items().GetItemCount(ItemsData::ITEM_ID_DIAMOND), diamonds - most * 100) << diamonds;
        EXPECT_FALSE(UIManager::ExistStackUI());
    }
}

TEST_F(Shop, EveryWayToPayBringsTheGoods) {
    constexpr const char* Price = "UIShop/Body/Goods/Grid/Rows/ShopGoodsNormal/Price";
    constexpr const char* Package = "UIShopPromotionPopup/Frame/Content/Buy";
    const Data::ItemShopProductInfo* ordered = nullptr;
    Outer().StartStorePurchase = [&](const Data::ItemShopProductInfo& product) { ordered = &product; };

    Have(ItemsData::ITEM_ID_DIAMOND, 100);
    double milk = Items().GetItemCount(600005);
    Open(EProductType::Material);
    Tap(Price);
    Tap("UIShopNormalPopup/Frame/Content/Buy");
    EXPECT_EQ(Items().GetItemCount(600005), milk + 30000);
    UIManager::CloseAll();

    // A player who owns the pass is paid without a video.
    Have(690000, 1);
    Open(EProductType::FreeEvent);
    Tap(Price);
    Tap(Package);
    EXPECT_EQ(Items().GetItemCount(ItemsData::ITEM_ID_DIAMOND), 50);
    UIManager::CloseAll();

    // The store answers when the shop is gone.
    Open(EProductType::Diamond);
    Tap(Price);
    Tap(Package);
    ASSERT_TRUE(ordered);
    UIManager::CloseAll();
    player.Run(0.1);
    Items().purchaseresult(*ordered, "T1", {});
    ASSERT_EQ(Data::PostData::Instance()->GetListPostBox().size(), 1u);
    EXPECT_EQ(Data::PostData::Instance()->GetListPostBox()[0]->RewardKey, std::to_string(ordered->id));
}

// An offer leaves when its time is over or it was bought; the shop of offers closes with the last one.
TEST_F(Shop, OffersEnd) {
    World::SetClock("2026-12-22 10:00:00");
    Items().TestAddShopLimitProductAll();
    ASSERT_EQ(Items().validShopLimitProductList.size(), 2u);  // for 12 and for 24 hours
    auto* offers = UIManager::Open<kzUIShopLimitProduct>("UIShopLimitProduct", EUIOpenType::POPUP);
    offers->Initialize();
    player.Run(0.5);
    auto shown = [] { return Items().shopLimitProdct_FirstEnd()->id; };
    EXPECT_EQ(shown(), 2);
    World::SetClock("2026-12-22 22:00:00");
    player.Run(0.5);
    EXPECT_EQ(shown(), 1);
    ASSERT_TRUE(UIManager::IsExistUI("UIShopLimitProduct"));

    Outer().StartStorePurchase = [](const Data::ItemShopProductInfo& product) {
        Items().purchaseresult(product, "T1", {});
    };
    Tap("UIShopLimitProduct/Frame/Pages/UILimitProduct_Pet/Buy");
    EXPECT_FALSE(UIManager::IsExistUI("UIShopLimitProduct"));
}

}  // namespace Kazven::UI
