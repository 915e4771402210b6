#include <gtest/gtest.h>

#include <functional>

#include "data/profile/UserData.h"
#include "engine/core/Random.h"
#include "items/inventory/DropEventsData.h"
#include "items/inventory/ItemsData.h"
#include "progress/events/TotalEventsData.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

// One each row: "id,prior,start_time,end_time,event_pass_key", all for 600003 once a day.
std::string Products(const std::vector<std::string>& rows) {
    std::string csv =
        "id,prior,start_time,end_time,event_pass_key,product_type,price_type,price_value,term,term_limit,"
        "sku,bonus_rate,icon,new,recomend,event,one_plus_one,user_condition";
    for (int i = 0; i < 10; ++i) csv += ",content_" + std::to_string(i);
    for (const std::string& row : rows)
        csv += "\n" + row + ",Package,600003,1,Daily,1,,,,0,0,0,0,0,600010;1,,,,,,,,,";
    return csv;
}

template <class Rows, class Id>
std::vector<int> IdsOf(const Rows& rows, Id id) {
    std::vector<int> ids;
    for (const auto& row : rows) ids.push_back((*row).*id);
    return ids;
}

}  // namespace

TEST(Shop, ShowsWhatIsOnSale) {
    const std::string night = "2026-12-22 20:00:00,2026-12-23 20:00:00";
    // The night's tab takes the place of the usual one. The last tab is for newcomers, for a day.
    Player player(Tables{
        {"ShopListTable", "id,tab_priority,product_type,custom_key,start_time,end_time\n1,2,Package,," +
                              night + "\n2,2,Package,,,\n3,1,NewbieShop,1,,\n"},
        {"ItemShopProductTable", Products({"11,0,,,", "12,0," + night + ",", "13,11,,,"})},
        {"DropEventTable",
         "id,type,dropItemId,dropItemImg,dropRate,minCount,maxCount,startTime,endTime\n"
         "1,0,670001,,0.5,2,4," +
             night + "\n"}});
    const DropEvent& drops = DropEventsData::Instance()->DropEventInfoDic.At(1);
    struct Moment {
        const char* now;
        std::vector<int> tabs, products;
        bool monstersDrop;
    };
    for (const Moment& moment : {
             Moment{"2026-12-22 19:59:59", {3, 2}, {11}, false},
             Moment{"2026-12-22 20:00:00", {3, 2}, {11, 12}, false},
             Moment{"2026-12-22 20:00:01", {3, 1}, {11, 12}, true},
             Moment{"2026-12-23 20:00:00", {3, 2}, {11, 12}, false},
             Moment{"2026-12-23 20:00:01", {3, 2}, {11}, false},
             Moment{"2026-12-24 00:00:00", {2}, {11}, false},
         }) {
        Player::SetClock(moment.now);
        EXPECT_EQ(IdsOf(Items().GetCurrentShopList(), &ShopListTemplate::m_nShopListTemplateID), moment.tabs)
            << moment.now;
        EXPECT_EQ(IdsOf(Items().TypeShopProductList(EProductType::Package), &ItemShopProductInfo::id),
                  moment.products)
            << moment.now;
        EXPECT_EQ(drops.IsValidEvent(), moment.monstersDrop) << moment.now;
    }
    // A player who has bought the first one today may buy the next one.
    Items().RecordPurchase(*Items().GetItemShopProduct(11));
    EXPECT_EQ(Items().TypeShopProductList(EProductType::Package).size(), 2u);
    Player::SetClock("2026-12-25 00:00:00");
    Items().CheckPurchaseRecordReset();
    EXPECT_EQ(Items().TypeShopProductList(EProductType::Package).size(), 1u);

    engine::Random::Script({0.49, 0.5, 0, 1});
    EXPECT_TRUE(drops.IsRateCheck());
    EXPECT_FALSE(drops.IsRateCheck());
    EXPECT_EQ(drops.dropItemCount(), 2);
    EXPECT_EQ(drops.dropItemCount(), 4);
}

TEST(Shop, OffersOpenOnceForSomeHours) {
    Player player(Tables{{"ItemShopProductTable", Products({"11,0,,,", "12,0,,,"})},
                         {"ShopLimitProductTable",
                          "id,buy_hour,product_id,condition_type,condition_value,sync_condition\n"
                          "1,24,11,reach_stg,10,false\n"
                          "2,20,12,reach_stg,10,false\n"
                          "3,24,11,play_time,0,true\n"}});
    auto reach = [](int stage) { UserData::Instance()->SetHighestStage(stage); };
    struct Moment {
        const char* now;
        std::function<void()> happens;
        std::vector<int> offers;  // the first to end comes first
    };
    for (const Moment& moment : {
             Moment{"2026-12-22 12:00:00", [&] { reach(9); }, {}},
             Moment{"2026-12-22 12:00:00", [&] { reach(10); }, {2, 1}},
             Moment{
                 "2026-12-22 23:00:00", [] { Items().RecordPurchase(*Items().GetItemShopProduct(12)); }, {1}},
             Moment{"2026-12-23 00:00:00", [] { Items().CheckPurchaseRecordReset(); }, {2, 1}},
             Moment{"2026-12-23 08:00:00", [] {}, {1}},
             Moment{"2026-12-23 12:00:00", [&] { reach(11); }, {}},
         }) {
        Player::SetClock(moment.now);
        moment.happens();
        Items().GetValidFirstEnd();
        EXPECT_EQ(IdsOf(Items().validShopLimitProductList, &ShopLimitProduct::id), moment.offers)
            << moment.now;
    }
}

TEST(Shop, APaidPassOpensAtOnceAndNotAgainWithItsPost) {
    Player player(Tables{{"ItemShopProductTable", Products({"11,0,,,night_pass"})},
                         {"TotalEventTable", "key,type\nnight_pass,EventPass"}});
    TotalEventsData& events = *TotalEventsData::Instance();
    events.CreateEventInstance();
    auto& steps = dynamic_cast<kzIngameEvent_Pass&>(*events.GetEvent("night_pass")).purchaseIndexList;
    const ItemShopProductInfo& pass = *Items().GetItemShopProduct(11);
    Items().purchaseresult(pass, "T1", [](bool) {});
    EXPECT_EQ(std::exchange(steps, {}).size(), 1u);
    Items().ForceAddProductItemWithoutRecord(pass);
    EXPECT_TRUE(steps.empty()) << "by now it may be the pass of the next season";
}
