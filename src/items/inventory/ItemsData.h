#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "data/framework/KazvenData.h"
#include "engine/routines/Callback.h"
#include "foundation/Const.h"
#include "items/inventory/Item.h"
#include "items/inventory/ItemInfo.h"
#include "items/shop/ShopProducts.h"

namespace Kazven::Data {

// Whether a gain stops at what a player may hold of an item, and gain of it in a day.
enum class Caps { Apply, Ignore };

// Everything the player holds: counts, caps, boxes, the shop.
//
// All grants: `useLog` tells the item log; what was paid for or promised ignores the caps; `bStageReward`
// adds to what the battle screen counts for the stage.
class ItemsData : public KazvenData<ItemsData> {
public:
    static constexpr int ITEM_ID_GOLD = 600001;
    static constexpr int ITEM_ID_SUMMON_MILEAGE = 600002;
    static constexpr int ITEM_ID_DIAMOND = 600003;
    static constexpr int ITEM_ID_CASH = 600004;
    static constexpr int ITEM_ID_PET_EXP_POTION = 600005;
    static constexpr int ITEM_ID_SUMMON_TICKET = 600006;
    static constexpr int ITEM_ID_SUMMON_BOOK_TICKET = 600007;
    static constexpr int ITEM_ID_SUMMON_STAFF_TICKET = 600008;
    static constexpr int ITEM_ID_MEDAL = 600009;
    static constexpr int ITEM_ID_DICE = 600010;
    static constexpr int ITEM_ID_EVENT_ROULETTE_TOKEN = 600011;
    static constexpr int ITEM_ID_RESEARCH_COIN = 600012;
    static constexpr int ITEM_ID_TIMEATTACK_TOKEN = 600013;
    static constexpr int ITEM_ID_SOUL_STONE = 600014;
    static constexpr int ITEM_ID_PICKUP_SUMMON_TICKET = 600015;
    static constexpr int ITEM_ID_ARCANE_STONE = 610010;
    static constexpr int ITEM_ID_TOWER_COIN = 610011;
    static constexpr int ITEM_ID_OBSIDIAN = 610012;
    static constexpr int ITEM_ID_BOOK_LEVELUP_STONE = 610013;
    static constexpr int ITEM_ID_STAFF_LEVELUP_STONE = 610014;
    static constexpr int ITEM_ID_ALCHEMY_COIN = 620001;
    static constexpr int ITEM_ID_ATTR_DG_TICKET = 680002;
    static constexpr int ITEM_ID_GOLD_DG_TICKET = 680006;
    static constexpr int ITEM_ID_EXP_DG_TICKET = 680007;
    static constexpr int ITEM_ID_TIMEATTACK_TICKET = 680008;
    static constexpr int ITEM_ID_AD_PASS = 690000;
    static constexpr int ITEM_ID_PET_RESET_TICKET = 690005;
    static constexpr int ITEM_ID_CUSTOM_SUMMON_PET_RESET_TICKET = 690006;
    static constexpr int ITEM_ID_SELECT_PET_R = 690007;
    static constexpr int ITEM_ID_SELECT_PET_SR = 690008;
    static constexpr int ITEM_ID_SS_CHANGE_COUPON = 702001;
    static constexpr int ITEM_ID_CHANGE_COUPON = 702002;
    static constexpr int ITEM_ID_PASS_1 = 799990;
    static constexpr int ITEM_ID_PASS_2 = 799991;
    static constexpr int kClearDropItemId = 620000;

    static constexpr int MakeAttrStoneId(EAttr attr) { return 621001 + static_cast<int>(attr); }
    static constexpr int MakeClearDropItemId(int itemId, EAttr attr) {
        return kClearDropItemId + 1000 * (static_cast<int>(attr) + 1) + itemId;
    }

    template <class T>
    using Rows = engine::OrderedMap<int, std::shared_ptr<const T>>;

    Rows<ItemInfo> ItemInfoDic;  // every kind of item, pets, equipment and skins included
    Rows<ItemBundleInfo> ItemBundleInfoDic;
    Rows<ItemRankBoxInfo> ItemRankBoxInfoDic;
    Rows<ItemShopProductInfo> ItemShopProductInfoDic;
    Rows<ShopListTemplate> ShopListTemplateDic;
    Rows<ShopLimitProductInfo> shopLimitProductInfoDic;
    Rows<ItemTimeGoldInfo> ItemTimeGoldDic;
    std::vector<int> CurrencyList;

    engine::OrderedMap<int, std::shared_ptr<Item>> OwnedItemDic;
    engine::OrderedMap<int, std::shared_ptr<PurchaseRecord>> PurchaseRecordDic;
    engine::OrderedMap<int, std::shared_ptr<ItemLimit>> ItemLimitDic;
    engine::OrderedMap<int, std::shared_ptr<ShopLimitProduct>> shopLimitProductDic;
    std::vector<std::shared_ptr<ShopLimitProduct>>
        validShopLimitProductList;  // on sale; after a rebuild by their end

    std::string_view SaveKey() const override { return Const::SAVEKEY_ITEM; }
    std::vector<EDataType> dataType_Normal() const override {
        return {EDataType::Item, EDataType::PurchaseRecord, EDataType::ItemLimit};
    }
    std::vector<EDataType> dataType_AfterLoad() const override { return {EDataType::ShopLimitProduct}; }
    engine::Task<> InitializeAsync() override;
    void BeforeDataLoad(EDataType type) override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    // --- counts

    void AddItem(int itemId, double itemCount, eItemLogResult log, bool useLog = true,
                 Caps caps = Caps::Ignore, bool bStageReward = false);
    // Takes over a loaded record, or adds its count to the one that is held.
    void AddItem(const std::shared_ptr<Item>& item, eItemLogResult log, bool useLog, bool stageReward);
    bool UseItem(int itemId, double useCount, eItemLogResult log, bool useLog);
    // Pays the price; where there is too little, it tells the player what is missing.
    bool Pay(int itemId, double price, eItemLogResult log);
    bool UseableItem(int itemId, double useCount) const { return useCount <= GetItemCount(itemId); }
    double GetItemCount(int id) const;
    bool HasItem(int itemId) const { return GetItemCount(itemId) >= 1; }
    const ItemInfo* FindItemInfo(int itemId) const;
    std::shared_ptr<Item> FindItemInstance(int itemId) const { return OwnedItemDic.Get(itemId); }
    // The record, whose changes `owner` hears of from now on; nothing for an item that was never held.
    std::shared_ptr<Item> RegisterItemCB(int itemId, const engine::Component& owner,
                                         Item::ITEM_REFRESH_CB callback);
    std::string GetItemName(int id) const;
    std::string GetItemCountStr(int id) const;
    bool IsPassAd() const { return FindItemInstance(ITEM_ID_AD_PASS) != nullptr; }
    bool AvailableUseItemBox() const;
    std::vector<const ItemInfo*> GetItemMaterialList() const;
    void AllItemCalcExpandLimitCount();
    bool CheckItemLimitReset();
    // Shows an item that the player did not have before in the quick inventory of the battle.
    engine::Callback<void(const std::shared_ptr<Item>&)> CreateInventoryItem;

    // --- rewards

    // A video over the battle was watched. What it has brought.
    std::vector<Reward> AcquireIngameAdReward(int count);

    // What a reward pays: a range is drawn from anew, both ends included.
    static double CountOf(const Reward& reward);
    void AcquireReward(const Reward& reward, eItemLogResult reason, bool useLog = true,
                       Caps caps = Caps::Ignore, bool bStageReward = false);
    void AcquireReward(const std::vector<Reward>& rewardArary, eItemLogResult reason, bool useLog = true,
                       Caps caps = Caps::Ignore, bool bStageReward = false);
    void AcquireReward(int itemId, double count, eItemLogResult reason, bool useLog = true,
                       Caps caps = Caps::Ignore, bool bStageReward = false);
    void AcquireReward(EItemType itemType, int itemId, double count, eItemLogResult reason,
                       bool useLog = true, Caps caps = Caps::Ignore, bool bStageReward = false);
    // Draws ranged counts, merges when asked, grants everything without caps, and returns what was granted.
    // Boxes are granted closed.
    std::vector<Reward> UnpackageRewards(const std::vector<Reward>& rewardArray, eItemLogResult reason,
                                         bool useLog, bool bMerge);
    // One entry an item, by item id.
    std::vector<Reward> ArrangeReward(const std::vector<Reward>& rewardList) const;
    // What opening yields; grants nothing.
    std::vector<Reward> AcquireBoxItem(const std::vector<Reward>& rewardArr, bool arrange);
    std::vector<Reward> AcquireBoxItem(const ItemInfo& info, double cnt, bool arrange);
    // Opens boxes that the player holds and grants what was in them. Nothing happens when fewer are held, nor
    // to boxes from which the player chooses.
    std::vector<Reward> OpenBoxes(const ItemInfo& info, int count);
    bool IsChoiceBox(int itemId) const;  // the player picks a pet
    void UnpackCore(const Reward& reward, std::vector<Reward>& rewardList);
    void UnpackBox(const Reward& reward, std::vector<Reward>& rewardList);
    Reward UnpackBundle(const ItemInfo& itemInfo);
    Reward UnpackRankBox(const ItemInfo& itemInfo);
    Reward UnpackTimeGold(const ItemInfo& itemInfo);

    // --- shop

    const ItemShopProductInfo* GetItemShopProduct(int nProductID) const;
    const ItemShopProductInfo* GetItemShopProductInfoBySku(const std::string& sku) const;
    std::vector<const ShopListTemplate*> GetCurrentShopList() const;
    std::vector<const ShopListTemplate*> GetCustomShopList() const;
    std::vector<const ItemShopProductInfo*> TypeShopProductList(EProductType productType) const;
    std::vector<const ItemShopProductInfo*> EventShopProductList(EProductType productType,
                                                                 const std::string& eventId) const;

    // --- purchases

    using PurchaseCallback = std::function<void()>;

    int CountPurchaseCnt(ETermType term, int productId) const;
    bool OverLimit(const ItemShopProductInfo& productInfo) const;
    bool Purchasable(const ItemShopProductInfo& productInfo) const;
    bool HasFreeAdItem() const;
    PurchaseRecord& RecordPurchase(const ItemShopProductInfo& productInfo, int count = 1);
    bool CheckPurchaseRecordReset();

    // Buys with the product's price. Goods for real money come as a post once the store reports the purchase;
    // the callback then only refreshes the screen that started it.
    void Purchase(const ItemShopProductInfo& productInfo, PurchaseCallback purchaseCb, bool isBuyCount,
                  int buyCount);
    // The store reports a paid purchase, whenever that is; the player's wait ends with the one that was begun
    // last. `complete` is called with true when the goods are
    // safely saved: only then may the store forget the transaction. One that was delivered already is only
    // confirmed.
    void purchaseresult(const ItemShopProductInfo& productInfo, const std::string& transaction,
                        std::function<void(bool saved)> complete);
    // The purchase under way ends without goods. Those of a deferred one come once it is paid.
    void PurchaseFailed(EPurchaseEnd end);
    void ConsumeCash(const ItemShopProductInfo& productInfo);
    void PurchaseGooglePlayPromotion(const ItemShopProductInfo& productInfo);
    // Records the purchase and grants the goods at once. `buyCount`: how many the player chose to buy, told
    // with the goods; 0 for products that are bought one by one.
    void Consume(const ItemShopProductInfo& productInfo, int buyCount = 0);
    void ForceAddProductItem(const ItemShopProductInfo& productInfo) { Consume(productInfo); }
    void PurchaseEventShop(const ItemShopProductInfo& productInfo) { Consume(productInfo); }
    // Grants the goods of a purchase that was recorded when it was paid; its event pass was opened then.
    void ForceAddProductItemWithoutRecord(const ItemShopProductInfo& productInfo) {
        GrantProduct(productInfo, 0);
    }
    void ShowFreePackAds(const ItemShopProductInfo& productInfo, PurchaseCallback purchaseCb);
    void ConsumeFreeAds(const ItemShopProductInfo& productInfo);

    // --- offers that open for some hours

    void CheckShopLimitProductAll();                            // when play starts
    void CheckShopLimitProductAll(EBehaviour type, int keyid);  // after an action
    void AddShopLimitProduct(const std::shared_ptr<ShopLimitProduct>& product);
    void GetValidFirstEnd();
    void CheckFirstEnd(const std::shared_ptr<ShopLimitProduct>& product);
    std::shared_ptr<ShopLimitProduct> shopLimitProdct_FirstEnd() const;
    std::shared_ptr<ShopLimitProduct> GetShopLimitProduct(int id) const {
        return shopLimitProductDic.Get(id);
    }
    void TestAddShopLimitProductAll();

private:
    void AddToHeld(Item& held, double count, eItemLogResult log, bool useLog, Caps caps, bool bStageReward);
    void AddFirst(const ItemInfo& info, double count, eItemLogResult log, bool useLog, Caps caps,
                  bool bStageReward);
    void ResetToStart();
    void Grant(EItemType itemType, int itemId, double count, eItemLogResult reason, bool useLog, Caps caps,
               bool bStageReward);
    void GrantProduct(const ItemShopProductInfo& productInfo, int buyCount);
    void PushPurchasePost(const ItemShopProductInfo& productInfo, std::string_view titleKey,
                          std::string_view messageKey);
    void OpenShopLimitProduct(const std::shared_ptr<const ShopLimitProductInfo>& info);
    void FinishStorePurchase(bool bought);
    void OpenEventPass(const ItemShopProductInfo& productInfo) const;

    void IndexProducts();

    using Products = std::vector<const ItemShopProductInfo*>;
    engine::OrderedMap<std::string, const ItemShopProductInfo*> ItemShopProductInfoBySkuDic;
    engine::OrderedMap<EProductType, Products> mCachedTypeShopProductDic;
    engine::OrderedMap<std::string, Products> mCachedEventShopProductDic;  // by event

    // The store purchase that the player waits for: its product, 0 without one, and what refreshes the screen.
    int purchaseproductId = 0;
    PurchaseCallback callback;
    std::shared_ptr<void> storeWait_;  // keeps the player from touching anything meanwhile
};

}  // namespace Kazven::Data
