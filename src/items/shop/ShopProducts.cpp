#include "items/shop/ShopProducts.h"

#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "data/profile/UserData.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "foundation/ServerClock.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

namespace {

using engine::DateTime;
using engine::TimeSpan;

// Windows: an empty cell leaves that side open, a missing column gives the earliest moment.
DateTime StartOf(const Row& row) { return row.Date("start_time").value_or(DateTime{}); }
DateTime EndOf(const Row& row) {
    return row.Has("end_time") ? row.Date("end_time").value_or(DateTime::MaxValue()) : DateTime{};
}

bool BoolOf(const Row& row, std::string_view column) { return row.Has(column) && row.NeedBool(column); }

}  // namespace

ShopListTemplate::ShopListTemplate(const Row& row)
    : m_nShopListTemplateID(row.NeedInt("id")),
      m_strTabName(row.Text("loc_name")),
      m_strTabIconName(row.Text("tab_icon")),
      m_nShopListPriority(row.Int("tab_priority")),
      m_productType(row.Enum<EProductType>("product_type")),
      m_gridType(row.Enum<EShopGridType>("grid_type")),
      m_customkey(row.Text("custom_key")),
      m_eventId(row.Text("event_id")),
      m_eventImg(row.Text("event_img")),
      startTime(StartOf(row)),
      endTime(EndOf(row)),
      m_cost_idx(row.Ids("cost_ids")) {
    row.Need({"tab_priority", "product_type"});
}

bool ShopListTemplate::IsValid() const {
    if (m_productType == EProductType::NewbieShop) {
        int days = KZUtils::GetIntFromString(m_customkey, -1);
        int64_t joined = UserData::UserStat().CreateDate;
        return days >= 0 && ServerClock::TODAY_DATE_TICKS() < joined + days * TimeSpan::TicksPerDay;
    }
    if (m_productType == EProductType::ReturnShop) return UserData::Instance()->IsVaildReturn();
    DateTime now = ServerClock::NOW();
    return startTime < now && now < endTime;
}

std::string ShopListTemplate::SHOP_LIST_TAB_NAME() const { return KZLocalization::Get(m_strTabName); }
std::string ShopListTemplate::EndTimeStr() const {
    return OtherExtension::ToLocalString(endTime - ServerClock::NOW());
}

ItemShopProductInfo::ItemShopProductInfo(const Row& row)
    : ItemInfo(row),
      productType(row.Enum<EProductType>("product_type")),
      priceId(row.NeedInt("price_type")),
      priceCost(row.NeedInt("price_value")),
      sku(row.Text("sku")),
      priorProductId(row.Int("prior")),
      termType(row.Enum<ETermType>("term")),
      popupType(row.Enum<EShopPopupTyep>("popup_type")),
      purchaseLimit(row.Int("term_limit")),
      EventId(row.Text("event_id")),
      isOpenBundle(row.Int("open_bundle") == 1),
      startTime(StartOf(row)),
      endTime(EndOf(row)),
      bonusRateStr(row.Text("bonus_rate")),
      iconName(row.Text("icon")),
      New(row.Int("new") == 1),
      Recomend(row.Int("recomend") == 1),
      Event(row.Int("event") == 1),
      OnePlusOne(row.Int("one_plus_one") == 1),
      isItemIconName(row.Int("use_item_icon") == 1),
      customTooltip(row.Text("loc_customtooltip")),
      user_condition(row.Int("user_condition")),
      eventPassKey(row.Text("event_pass_key")),
      eventPassIndex(row.Int("event_pass_index")),
      loginRewardKey(row.Text("login_reward_key")) {
    itemType = EItemType::ShopProduct;
    row.Need({"product_type", "sku", "prior", "term", "term_limit", "bonus_rate", "icon", "new", "recomend",
              "event", "one_plus_one", "user_condition"});
    for (int i = 0; i < 10; ++i) {
        std::string column = "content_" + std::to_string(i);
        row.Need({column});
        if (!row.Text(column).empty()) rewardArray.push_back(row.GetReward(column));
    }
}

bool ItemShopProductInfo::IsVaildProduct() const {
    DateTime now = ServerClock::NOW();
    return startTime <= now && now <= endTime;
}

int64_t EndOfTerm(ETermType term) {
    DateTime now = ServerClock::NOW();
    switch (term) {
        case ETermType::Daily: return now.Date().AddDays(1).ticks;
        case ETermType::Weekly: return OtherExtension::StartOfNextWeek(now).ticks;
        case ETermType::Monthly: return OtherExtension::StartOfNextMonth(now).ticks;
        default: return DateTime::MaxValue().ticks;
    }
}

bool PurchaseRecord::CheckReset() {
    const ItemShopProductInfo* product = ItemsData::Instance()->GetItemShopProduct(Id);
    // An end that is further off than a whole term was set by a clock that was ahead.
    bool isAhead = product && NextResetTick > EndOfTerm(product->termType);
    if (ServerClock::CURRENT_TICKS() < NextResetTick && !isAhead) return false;
    CurrentBuyCount = 0;
    ItemsData::Instance()->SaveData(*this);
    return true;
}

void PurchaseRecord::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("Id", Id);
    dicData.Set("TotalBuyCount", TotalBuyCount);
    dicData.Set("CurrentBuyCount", CurrentBuyCount);
    dicData.Set("LastBuyTick", LastBuyTick);
    dicData.Set("NextResetTick", NextResetTick);
    if (!Transactions.empty())
        dicData.Set("Transactions", ValueList(Transactions.begin(), Transactions.end()));
}

void PurchaseRecord::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "Id", Id);
    ReadSaved(dicData, "TotalBuyCount", TotalBuyCount);
    ReadSaved(dicData, "CurrentBuyCount", CurrentBuyCount);
    ReadSaved(dicData, "LastBuyTick", LastBuyTick);
    ReadSaved(dicData, "NextResetTick", NextResetTick);
    if (const Value* transactions = dicData.Find("Transactions"))
        for (const Value& transaction : SavedList(*transactions))
            Transactions.push_back(transaction.AsText());
}

ShopLimitProductInfo::ShopLimitProductInfo(const Row& row)
    : id(row.Int("id")),
      name_key(row.Text("name_key")),
      subStringLocKey(row.Text("sub_string_loc_key")),
      subString(row.Text("sub_string")),
      tabIcon(row.Text("tab_icon")),
      buyHour(row.Int("buy_hour")),
      productId(row.Int("product_id")),
      conditionType(row.Enum<EBehaviour>("condition_type")),
      conditionKeyId(row.Int("condition_key_id")),
      conditionValue(row.Int("condition_value")),
      syncCondition(BoolOf(row, "sync_condition")),
      forceShow(BoolOf(row, "force_show")),
      prefab(row.Text("prefab")),
      uiDecoMain(row.Text("ui_deco_main")),
      uiDecoSub_1(row.Text("ui_deco_sub_1")),
      uiDecoSub_2(row.Text("ui_deco_sub_2")),
      uiBack(row.Text("ui_back")),
      color(row.Text("color")),
      skeleton(row.Text(row.Has("skeleton") ? "skeleton" : "spine")) {}

std::string ShopLimitProductInfo::name() const { return KZLocalization::Get(name_key); }
std::string ShopLimitProductInfo::subStringLoc() const { return KZLocalization::Get(subStringLocKey); }

ShopLimitProduct::ShopLimitProduct(std::shared_ptr<const ShopLimitProductInfo> opened)
    : id(opened->id),
      endTick(ServerClock::CURRENT_TICKS() + opened->buyHour * TimeSpan::TicksPerHour),
      info(std::move(opened)) {}

bool ShopLimitProduct::isValid() const {
    if (ServerClock::CURRENT_TICKS() >= endTick || !info) return false;
    const ItemShopProductInfo* product = ItemsData::Instance()->GetItemShopProduct(info->productId);
    return product && !ItemsData::Instance()->OverLimit(*product);
}

void ShopLimitProduct::SetShow() {
    isShow = true;
    ItemsData::Instance()->SaveData(*this);
}

void ShopLimitProduct::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("id", id);
    dicData.Set("endTick", std::to_string(endTick));
    dicData.Set("isShow", isShow);
}

void ShopLimitProduct::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "id", id);
    ReadSaved(dicData, "endTick", endTick);
    if (const Value* value = dicData.Find("isShow")) isShow = value->AsBool();
}

}  // namespace Kazven::Data
