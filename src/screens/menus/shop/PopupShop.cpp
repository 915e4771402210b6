#include "screens/menus/shop/PopupShop.h"

#include <algorithm>
#include <utility>

#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "screens/menus/shop/ProductPurchase.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/ToolTipItem.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PopupShop_Normal);
ENGINE_COMPONENT(PopupShop_NormalInfo);
ENGINE_COMPONENT(PopupShop_Promotion);
ENGINE_COMPONENT(PopupShop_PromotionInfo);
ENGINE_COMPONENT(PopupShop_Promotion_RewardItem);

using Data::ItemsData, Data::ItemShopProductInfo;

void PopupShop::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TMPName", TMPName)("TMPBuyCount", TMPBuyCount)("ObjBuyCount", ObjBuyCount)("RefBuyBtn", RefBuyBtn);
    f.Operation("OnClickBuy", &PopupShop::OnClickBuy);
}
void PopupShop::ShowPopup(const ItemShopProductInfo& product) {
    mProductInfo = &product;
    Write(TMPName, product.Name());
    Show(ObjBuyCount, product.purchaseLimit > 0);
    Write(TMPBuyCount, ProductPurchase::RemainingText(product));
    RefreshBtn();
}
void PopupShop::RefreshBtn() {
    if (!mProductInfo || !RefBuyBtn) return;
    if (mConditionDesc) return ProductPurchase::ShowLockedPrice(*RefBuyBtn, *mProductInfo);
    ProductPurchase::ShowPrice(*RefBuyBtn, *mProductInfo, std::max(CurrentCnt, 1));
}
void PopupShop::OnClickBuy() {
    if (!mProductInfo) return;
    if (mConditionDesc) return UIManager::ShowToast(*mConditionDesc);
    if (!ProductPurchase::MayBuy(*mProductInfo, std::max(CurrentCnt, 1))) {
        PurchaseCB();
        return;
    }
    Close();
    ProductPurchase::Buy(*mProductInfo, CurrentCnt, PurchaseCB);
}

// --- as many as the player wants

void PopupShop_Normal::Describe(engine::Fields& f) {
    PopupShop::Describe(f);
    f("TMPCount", TMPCount)("RefItem", RefItem)("SliderCount", SliderCount)
        .Operation("OnClickMinus", &PopupShop_Normal::OnClickMinus)
        .Operation("OnClickMin", &PopupShop_Normal::OnClickMin)
        .Operation("OnClickPlus", &PopupShop_Normal::OnClickPlus)
        .Operation("OnClickMax", &PopupShop_Normal::OnClickMax);
}
void PopupShop_Normal::ShowPopup(const ItemShopProductInfo& product) {
    constexpr int MostAtOnce = 100;
    bool isForItems = product.priceId != 0 && product.priceId != ItemsData::ITEM_ID_CASH;
    if (!isForItems || product.rewardArray.empty()) return Close();
    // Gold can be more than a whole number holds. A player who cannot pay one still sees what it costs.
    double affordable = ItemsData::Instance()->GetItemCount(product.priceId) / std::max(product.priceCost, 1);
    double remaining = ProductPurchase::Remaining(product).value_or(MostAtOnce);
    MaxCount = affordable < 1 ? 1 : static_cast<int>(std::min(remaining, affordable));
    if (MaxCount <= 0) return Close();
    if (RefItem) RefItem->SetItem(product.rewardArray.front());
    if (SliderCount) {
        SliderCount->Min = 1;
        SliderCount->Max = MaxCount;
        SliderCount->Whole = true;
        SliderCount->OnChange.Add(*this, &PopupShop_Normal::OnSliderValueChange);
    }
    PopupShop::ShowPopup(product);
    Choose(1);
}
void PopupShop_Normal::Choose(int count) {
    CurrentCnt = std::clamp(count, 1, MaxCount);
    if (SliderCount) SliderCount->SetValueSilently(CurrentCnt);
    Write(TMPCount, std::to_string(CurrentCnt));
    RefreshBtn();
}
void PopupShop_Normal::OnSliderValueChange(double value) { Choose(static_cast<int>(value)); }

// --- a package

void PopupShop_Promotion_RewardItem::Describe(engine::Fields& f) {
    f("ImgIcon", ImgIcon)("TMPName", TMPName)("TMPCount", TMPCount)
        .Operation("OnClickItem", &PopupShop_Promotion_RewardItem::OnClickItem);
}
void PopupShop_Promotion_RewardItem::SetItem(const Data::Reward& reward) {
    mItemInfo = ItemsData::Instance()->FindItemInfo(reward.id);
    if (!mItemInfo) return;
    Picture(ImgIcon, UIManager::GetItemSprite(*mItemInfo));
    Write(TMPName, mItemInfo->Name());
    Write(TMPCount, "x" + KZUtils::ConvertItemCountToDisplay(reward.id, reward.count));
}
void PopupShop_Promotion_RewardItem::OnClickItem() {
    if (mItemInfo) ToolTipItem::ShowItem(*mItemInfo, Owner());
}

void PopupShop_Promotion::Describe(engine::Fields& f) {
    PopupShop::Describe(f);
    f("ImgProduct", ImgProduct)("RefRewardItems", RefRewardItems);
}
void PopupShop_Promotion::ShowPopup(const ItemShopProductInfo& product) {
    PopupShop::ShowPopup(product);
    Picture(ImgProduct, UIManager::GetItemSprite(product));
    for (size_t i = 0; i < RefRewardItems.size(); ++i) {
        if (!RefRewardItems[i]) continue;
        bool isShown = i < product.rewardArray.size();
        RefRewardItems[i]->SetActive(isShown);
        if (isShown) RefRewardItems[i]->SetItem(product.rewardArray[i]);
    }
}

// --- opening

namespace {

template <class T>
T* OpenPopup(const char* address) {
    return UIManager::Open<T>(address, EUIOpenType::POPUP);
}
template <class T>
void Sell(T* popup, const ItemShopProductInfo& product, std::function<void()> purchased) {
    if (!popup) return;
    popup->PurchaseCB = std::move(purchased);
    popup->ShowPopup(product);
}

}  // namespace

void OpenShopPromotionPopup(const ItemShopProductInfo& product, std::function<void()> purchased) {
    Sell(OpenPopup<PopupShop_Promotion>("UIShopPromotionPopup"), product, std::move(purchased));
}
void OpenShopNormalPopup(const ItemShopProductInfo& product, std::function<void()> purchased) {
    Sell(OpenPopup<PopupShop_Normal>("UIShopNormalPopup"), product, std::move(purchased));
}
void OpenShopPromotionInfoPopup(const ItemShopProductInfo& product, const std::string& desc) {
    if (auto* popup = OpenPopup<PopupShop_PromotionInfo>("UIShopPromotionInfoPopup"))
        popup->ShowPopup(product, desc);
}
void OpenShopNormalInfoPopup(const ItemShopProductInfo& product, const std::string& desc) {
    if (auto* popup = OpenPopup<PopupShop_NormalInfo>("UIShopNormalInfoPopup"))
        popup->ShowPopup(product, desc);
}

}  // namespace Kazven::UI
