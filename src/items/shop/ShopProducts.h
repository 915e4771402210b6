#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/BaseServerData.h"
#include "data/framework/Reward.h"
#include "engine/data/DateTime.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EProductType.h"
#include "foundation/enums/EShopGridType.h"
#include "foundation/enums/EShopPopupTyep.h"
#include "foundation/enums/ETermType.h"
#include "items/inventory/ItemInfo.h"

namespace Kazven::Data {

// A tab of the shop.
struct ShopListTemplate {
    int m_nShopListTemplateID = 0;
    std::string m_strTabName, m_strTabIconName;
    int m_nShopListPriority = 0;  // order; of valid tabs with the same one the first of the table shows
    EProductType m_productType = EProductType::None;
    EShopGridType m_gridType = EShopGridType::Promotion;
    std::string m_customkey;  // days after joining during which a newcomers' tab shows
    std::string m_eventId, m_eventImg;
    engine::DateTime startTime, endTime;  // without the column "end_time" a tab never shows
    std::vector<int> m_cost_idx;          // currencies of the top bar

    explicit ShopListTemplate(const Row& row);
    bool IsValid() const;
    std::string SHOP_LIST_TAB_NAME() const;
    std::string EndTimeStr() const;  // time left
};

// Something the shop sells. It is an item as well.
struct ItemShopProductInfo : ItemInfo {
    EProductType productType = EProductType::None;
    int priceId = 0;  // item that is paid; 600004 real money, 0 a rewarded advert
    int priceCost = 0;
    std::string sku;  // the store's id
    int priorProductId = 0;
    ETermType termType = ETermType::None;
    EShopPopupTyep popupType = EShopPopupTyep::Normal;
    int purchaseLimit = 0;  // in each term; 0: none
    std::string EventId;
    bool isOpenBundle = false;  // boxes are opened when they are granted
    engine::DateTime startTime, endTime;
    std::string bonusRateStr, iconName;
    bool New = false, Recomend = false, Event = false, OnePlusOne = false;
    bool isItemIconName = false;
    std::string customTooltip;
    int user_condition = 0;
    std::string eventPassKey;
    int eventPassIndex = 0;
    std::string loginRewardKey;
    std::vector<Reward> rewardArray;

    explicit ItemShopProductInfo(const Row& row);
    bool IsVaildProduct() const;
};

// When the count of a product that is bought now starts again.
int64_t EndOfTerm(ETermType term);

// Why a purchase in the store has brought nothing.
ENGINE_ENUM(EPurchaseEnd, Cancelled, Failed, NotInitialized, NoSuchProduct, Deferred)

// How often a product was bought.
class PurchaseRecord : public BaseServerData {
public:
    int Id = 0;
    int TotalBuyCount = 0;
    int CurrentBuyCount = 0;  // in the running term
    int64_t LastBuyTick = 0, NextResetTick = 0;
    // Store transactions whose goods were handed over, the oldest first: they are forgotten first.
    std::vector<std::string> Transactions;

    std::string UID() const override { return std::to_string(Id); }
    EDataType DataType() const override { return EDataType::PurchaseRecord; }
    bool CheckReset();

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// An offer that opens for some hours once its condition is met.
struct ShopLimitProductInfo {
    int id = 0;
    std::string name_key, subStringLocKey, subString, tabIcon;
    int buyHour = 0, productId = 0;
    EBehaviour conditionType = EBehaviour::none;
    int conditionKeyId = 0, conditionValue = 0;
    bool syncCondition = false;  // also tested when play starts
    bool forceShow = false;      // opens by itself once
    std::string prefab, uiDecoMain, uiDecoSub_1, uiDecoSub_2, uiBack, color, skeleton;

    explicit ShopLimitProductInfo(const Row& row);
    std::string name() const;
    std::string subStringLoc() const;
};

// An offer that has opened. It never opens again.
class ShopLimitProduct : public BaseServerData {
public:
    int id = 0;
    int64_t endTick = 0;
    bool isShow = false;
    std::shared_ptr<const ShopLimitProductInfo> info;

    ShopLimitProduct() = default;
    explicit ShopLimitProduct(std::shared_ptr<const ShopLimitProductInfo> opened);

    std::string UID() const override { return std::to_string(id); }
    EDataType DataType() const override { return EDataType::ShopLimitProduct; }
    bool isValid() const;
    void SetShow();

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

}  // namespace Kazven::Data
