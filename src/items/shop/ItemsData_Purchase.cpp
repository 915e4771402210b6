#include <algorithm>

#include "data/framework/SaveSchedule.h"
#include "data/profile/PostData.h"
#include "data/profile/UserData.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "foundation/ServerClock.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

namespace {

constexpr size_t RememberedTransactions = 20;

}  // namespace

int ItemsData::CountPurchaseCnt(ETermType, int productId) const {
    const auto* record = PurchaseRecordDic.Find(productId);
    return record ? (*record)->CurrentBuyCount : 0;
}

bool ItemsData::OverLimit(const ItemShopProductInfo& product) const {
    return product.purchaseLimit > 0 &&
           CountPurchaseCnt(product.termType, product.id) >= product.purchaseLimit;
}

bool ItemsData::Purchasable(const ItemShopProductInfo& product) const {
    return !OverLimit(product) && UseableItem(product.priceId, product.priceCost);
}

bool ItemsData::HasFreeAdItem() const {
    return std::ranges::any_of(
        TypeShopProductList(EProductType::FreeEvent), [&](const ItemShopProductInfo* product) {
            return CountPurchaseCnt(product->termType, product->id) < product->purchaseLimit;
        });
}

PurchaseRecord& ItemsData::RecordPurchase(const ItemShopProductInfo& product, int count) {
    auto& record = PurchaseRecordDic[product.id];
    bool isFirst = !record;
    if (isFirst) {
        record = std::make_shared<PurchaseRecord>();
        record->Id = product.id;
    }
    record->TotalBuyCount += count;
    record->CurrentBuyCount += count;
    record->LastBuyTick = ServerClock::CURRENT_TICKS();
    if (isFirst || product.termType != ETermType::Once) record->NextResetTick = EndOfTerm(product.termType);
    SaveData(record);
    return *record;
}

bool ItemsData::CheckPurchaseRecordReset() {
    bool reset = false;
    for (const auto& [id, record] : PurchaseRecordDic) reset |= record->CheckReset();
    return reset;
}

void ItemsData::Purchase(const ItemShopProductInfo& product, PurchaseCallback purchaseCb, bool isBuyCount,
                         int buyCount) {
    if (product.priceId == ITEM_ID_CASH) {
        if (OverLimit(product)) return KZUtils::Tell("CAN_NOT_PURCHASE");
        purchaseproductId = product.id;
        callback = std::move(purchaseCb);
        storeWait_ = Outer().BlockInput();
        return Outer().StartStorePurchase(product);
    }
    int count = isBuyCount ? buyCount : 1;
    if (count < 1 || product.priceId == 0) return;
    double price = static_cast<double>(product.priceCost) * count;
    if (!UseItem(product.priceId, price, eItemLogResult::D_PURCHASE_ITEM, true)) return;
    Consume(product, isBuyCount ? buyCount : 0);
    if (purchaseCb) purchaseCb();
}

void ItemsData::purchaseresult(const ItemShopProductInfo& product, const std::string& transaction,
                               std::function<void(bool)> complete) {
    const auto* known = PurchaseRecordDic.Find(product.id);
    bool delivered =
        known && std::ranges::find((*known)->Transactions, transaction) != (*known)->Transactions.end();
    if (!delivered) {
        if (product.productType == EProductType::GooglePlayPoint)
            PurchaseGooglePlayPromotion(product);
        else
            ConsumeCash(product);
        auto& transactions = PurchaseRecordDic.At(product.id)->Transactions;
        transactions.push_back(transaction);
        if (transactions.size() > RememberedTransactions) transactions.erase(transactions.begin());
    }
    // Goods and record reach the cloud together; until then the store must report the purchase again.
    SaveSchedule::Instance()->ForceSave2(std::move(complete));
    if (product.id == purchaseproductId) FinishStorePurchase(true);
}

void ItemsData::PurchaseFailed(EPurchaseEnd end) {
    FinishStorePurchase(false);
    switch (end) {
        case EPurchaseEnd::Cancelled:
            return KZUtils::Popup(KZLocalization::GetConstString("PURCHASE_CANCEL"));
        case EPurchaseEnd::Failed: return KZUtils::Popup(KZLocalization::GetConstString("PURCHASE_FAILURE"));
        case EPurchaseEnd::NotInitialized: return KZUtils::PopupError(eERROR_CODE::SHOP_NOT_INITIALIZED);
        case EPurchaseEnd::NoSuchProduct: return KZUtils::PopupError(eERROR_CODE::SHOP_NOT_EXIST_PRODUCT);
        case EPurchaseEnd::Deferred: return;
    }
}

void ItemsData::FinishStorePurchase(bool bought) {
    storeWait_.reset();
    purchaseproductId = 0;
    auto refresh = std::exchange(callback, nullptr);
    if (bought && refresh) refresh();
}

void ItemsData::ConsumeCash(const ItemShopProductInfo& product) {
    RecordPurchase(product);
    OpenEventPass(product);
    auto& user = *UserData::Instance();
    if (user.ThisUser->FirstPurchase == 0) {
        user.ThisUser->FirstPurchase = 1;
        user.SaveData();
        Outer().Track1st_Purchase();
    }
    PushPurchasePost(product, "PURCHASE_POST_TITLE", "PURCHASE_POST_ADD_DONE");
}

void ItemsData::PurchaseGooglePlayPromotion(const ItemShopProductInfo& product) {
    RecordPurchase(product);
    OpenEventPass(product);
    PushPurchasePost(product, "PURCHASE_GOOGLE_PLAY_PROMOTION_POST_TITLE",
                     "PURCHASE_POST_ADD_DONE_GOOGLE_PLAY_PROMOTION");
}

void ItemsData::PushPurchasePost(const ItemShopProductInfo& product, std::string_view titleKey,
                                 std::string_view messageKey) {
    auto post = std::make_shared<Post>();
    post->Uid = std::to_string(KZUtils::GenerateID());
    post->Title = KZLocalization::GetConstString(titleKey);
    post->Desc = product.Name();
    post->RewardType = ePostRewardType::PurchaseReward;
    post->RewardKey = std::to_string(product.id);
    post->RewardCount = 1;
    post->DateToDelete = engine::DateTime::MaxValue().ticks;  // what was paid for never expires
    PostData::Instance()->PushPostBox(post);
    Outer().AddMessageCallback(KZLocalization::GetConstString(messageKey));
}

void ItemsData::OpenEventPass(const ItemShopProductInfo& product) const {
    if (!product.eventPassKey.empty())
        Outer().PurchaseEventPass(product.eventPassKey, product.eventPassIndex);
}

void ItemsData::Consume(const ItemShopProductInfo& product, int buyCount) {
    RecordPurchase(product, std::max(buyCount, 1));
    GrantProduct(product, buyCount);
    OpenEventPass(product);
}

void ItemsData::GrantProduct(const ItemShopProductInfo& product, int buyCount) {
    std::vector<Reward> goods;
    for (const Reward& reward : product.rewardArray) UnpackCore(reward, goods);
    for (Reward& reward : goods) reward.count *= std::max(buyCount, 1);
    if (product.isOpenBundle) goods = AcquireBoxItem(goods, true);
    if (!goods.empty())
        Outer().AddPurchaseCallBack(UnpackageRewards(goods, eItemLogResult::I_PURCHASE_REWARD, true, true),
                                    product.isOpenBundle ? 0 : buyCount);
}

void ItemsData::ShowFreePackAds(const ItemShopProductInfo& product, PurchaseCallback purchaseCb) {
    if (product.productType != EProductType::FreeEvent || product.priceId != 0) return;
    ConsumeFreeAds(product);
    if (purchaseCb) purchaseCb();
}

void ItemsData::ConsumeFreeAds(const ItemShopProductInfo& product) {
    RecordPurchase(product);
    Outer().AddPurchaseCallBack(
        UnpackageRewards(product.rewardArray, eItemLogResult::I_PURCHASE_REWARD, true, true), 0);
}

}  // namespace Kazven::Data
