#include "screens/menus/ProductPurchase.h"

#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "ui/UIManager.h"

namespace Kazven::UI::ProductPurchase {

using Data::ItemsData;

std::string PriceText(const Data::ItemShopProductInfo& product) {
    return engine::Format("₩ {0:N0}", product.priceCost);
}

bool MayBuy(const Data::ItemShopProductInfo& product) {
    const ItemsData& items = *ItemsData::Instance();
    auto refuse = [](const std::string& why) {
        UIManager::ShowToast(why);
        return false;
    };
    if (product.priorProductId != 0 &&
        items.CountPurchaseCnt(product.termType, product.priorProductId) <= 0) {
        const Data::ItemInfo* prior = items.FindItemInfo(product.priorProductId);
        return prior && refuse(KZLocalization::ConstFormat("SHOP_PRIOR_DESC", prior->Name()));
    }
    if (items.OverLimit(product)) return refuse(KZLocalization::GetConstString("CAN_NOT_PURCHASE"));
    bool isCash = product.priceId == ItemsData::ITEM_ID_CASH;
    if (!isCash && !items.UseableItem(product.priceId, product.priceCost))
        return refuse(KZLocalization::GetConstString("NOT_ENOUGH_WEALTH"));
    return true;
}

void Open(const Data::ItemShopProductInfo& product, std::function<void()> purchaseCb) {
    if (!MayBuy(product)) return;
    switch (product.popupType) {
        case EShopPopupTyep::Promotion:
            UIManager::OpenShopPromotionPopup(product, std::move(purchaseCb), {});
            break;
        case EShopPopupTyep::Normal:
            UIManager::OpenShopNormalPopup(product, std::move(purchaseCb), {});
            break;
        default: break;
    }
}

}  // namespace Kazven::UI::ProductPurchase
