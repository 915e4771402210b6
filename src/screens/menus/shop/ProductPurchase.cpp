#include "screens/menus/shop/ProductPurchase.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserConditionData.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "online/services/KazvenAdmob.h"
#include "online/services/KazvenBilling.h"
#include "screens/menus/shop/PopupShop.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI::ProductPurchase {

using Data::ItemsData;

namespace {

double Cost(const Product& product, int count) { return static_cast<double>(product.priceCost) * count; }
bool IsPaidWithItems(const Product& product) {
    return product.priceId != 0 && product.priceId != ItemsData::ITEM_ID_CASH;
}

}  // namespace

std::string PriceText(const Product& product) { return KazvenBilling::GetProductPrice(product.sku); }

void ShowPrice(PayableButton& button, const Product& product, int count) {
    if (Remaining(product) == 0)
        button.SetMax(KZLocalization::GetConstString("Purchase_Done"));
    else if (product.priceId == 0)
        button.SetAdItem(KZLocalization::GetConstString("Show_AD"));
    else if (product.priceId == ItemsData::ITEM_ID_CASH)
        button.SetPurchase(PriceText(product));
    else
        button.SetCost(product.priceId, Cost(product, count), true);
}
void ShowLockedPrice(PayableButton& button, const Product& product) {
    ShowPrice(button, product);
    if (IsPaidWithItems(product)) return button.SetLock();
    button.SetLock(product.priceId == 0 ? KZLocalization::GetConstString("Show_AD") : PriceText(product));
}

std::optional<int> Remaining(const Product& product) {
    if (product.purchaseLimit <= 0) return std::nullopt;
    int bought = ItemsData::Instance()->CountPurchaseCnt(product.termType, product.id);
    return std::max(product.purchaseLimit - bought, 0);
}
std::string RemainingText(const Product& product) {
    auto remaining = Remaining(product);
    return remaining ? engine::Format("{0}/{1}", *remaining, product.purchaseLimit) : "";
}

std::optional<std::string> LockReason(const Product& product) {
    if (product.user_condition != 0) {
        const auto& conditions = *Data::UserConditionData::Instance();
        if (conditions.CheckCondition(product.user_condition, false)) return std::nullopt;
        return conditions.GetUserConditionDesc(product.user_condition);
    }
    const ItemsData& items = *ItemsData::Instance();
    if (product.priorProductId == 0 || items.CountPurchaseCnt(product.termType, product.priorProductId) > 0)
        return std::nullopt;
    const Data::ItemInfo* prior = items.FindItemInfo(product.priorProductId);
    return prior ? KZLocalization::ConstFormat("SHOP_PRIOR_DESC", prior->Name()) : "";
}

bool MayBuy(const Product& product, int count) {
    auto refuse = [](const std::string& why) {
        if (!why.empty()) UIManager::ShowToast(why);
        return false;
    };
    if (auto reason = LockReason(product)) return refuse(*reason);
    if (Remaining(product).value_or(count) < count)
        return refuse(KZLocalization::GetConstString("CAN_NOT_PURCHASE"));
    if (IsPaidWithItems(product) &&
        !ItemsData::Instance()->UseableItem(product.priceId, Cost(product, count))) {
        UIManager::ShowToastNotEnoughItem(product.priceId);
        return false;
    }
    return true;
}

void Open(const Product& product, Callback purchaseCb) {
    if (!MayBuy(product)) return;
    switch (product.popupType) {
        case EShopPopupTyep::Promotion: UI::OpenShopPromotionPopup(product, std::move(purchaseCb)); break;
        case EShopPopupTyep::Normal: UI::OpenShopNormalPopup(product, std::move(purchaseCb)); break;
        default: break;
    }
}

void Buy(const Product& product, int count, Callback purchaseCb) {
    if (product.productType != EProductType::FreeEvent) {
        ItemsData::Instance()->Purchase(product, std::move(purchaseCb), count > 0, count);
        GameManager::ForceSave();
        return;
    }
    KazvenAdmob::ShowADSReward([&product, purchaseCb = std::move(purchaseCb)](bool isEarned) {
        if (!isEarned) return;
        ItemsData::Instance()->ShowFreePackAds(product, purchaseCb);
        BehaviourTracker::Append(EBehaviour::watch_adv, 1, 0);
        GameManager::ForceSave();
    });
}

}  // namespace Kazven::UI::ProductPurchase
