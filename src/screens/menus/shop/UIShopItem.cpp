#include "screens/menus/shop/UIShopItem.h"

#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "items/inventory/ItemsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/menus/shop/PopupShop.h"
#include "screens/menus/shop/ProductPurchase.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIShopItem_GridEvent);
ENGINE_COMPONENT(UIShopItem_GridNormal);
ENGINE_COMPONENT(UIShopItem_Promotion);

using Data::ItemsData, Data::ItemShopProductInfo;

namespace {

// "Today 2/5"; nothing for a limit without a term.
std::string TermText(const ItemShopProductInfo& product) {
    auto text = [&](const char* key) {
        return KZLocalization::ConstFormat(key, ProductPurchase::RemainingText(product));
    };
    switch (product.termType) {
        case ETermType::Daily: return text("BUY_COUNT_DAILY");
        case ETermType::Weekly: return text("BUY_COUNT_WEEKLY");
        case ETermType::Monthly: return text("BUY_COUNT_MONTHLY");
        case ETermType::Once: return text("BUY_COUNT_ONCE");
        default: return "";
    }
}

}  // namespace

void UIShopItem_Base::Describe(engine::Fields& f) {
    f("TMPProductName", TMPProductName)("TMPDesc", TMPDesc)("TMPAmount", TMPAmount)(
        "TMPBuyCount", TMPBuyCount)("TMPConditionLock", TMPConditionLock);
    f("TMPBonusRate", TMPBonusRate)("FrameBuyCount", FrameBuyCount)("FrameBonusRate", FrameBonusRate);
    f("BlackPanel", BlackPanel)("ConditionLockPanel", ConditionLockPanel)("IconProduct", IconProduct);
    f("BtnPayable", BtnPayable).Operation("HandleBtnBuy", &UIShopItem_Base::HandleBtnBuy);
}

void UIShopItem_Base::SetInfo(const ItemShopProductInfo& product) {
    mProductInfo = &product;
    Write(TMPProductName, product.Name());
    Write(TMPDesc, product.Desc());
    Picture(IconProduct, UIManager::GetItemSprite(product));
    if (!product.rewardArray.empty()) {
        const Data::Reward& first = product.rewardArray.front();
        Write(TMPAmount, KZUtils::ConvertItemCountToDisplay(first.id, first.count));
    }
    if (BtnPayable) ProductPurchase::ShowPrice(*BtnPayable, product);
    Write(TMPBonusRate, product.bonusRateStr);
    Show(FrameBonusRate, !product.bonusRateStr.empty());

    Show(FrameBuyCount, product.purchaseLimit > 0);
    Write(TMPBuyCount, TermText(product));
    Show(BlackPanel, ItemsData::Instance()->OverLimit(product));
    auto lock = ProductPurchase::LockReason(product);
    Show(ConditionLockPanel, lock.has_value());
    Write(TMPConditionLock, lock.value_or(""));
}

void UIShopItem_Base::HandleBtnBuy() {
    if (!mProductInfo) return;
    auto lock = ProductPurchase::LockReason(*mProductInfo);
    if (!lock) return ProductPurchase::Open(*mProductInfo, BuyRefresh);
    if (mProductInfo->popupType == EShopPopupTyep::Promotion)
        UI::OpenShopPromotionInfoPopup(*mProductInfo, *lock);
    else if (mProductInfo->popupType == EShopPopupTyep::Normal)
        UI::OpenShopNormalInfoPopup(*mProductInfo, *lock);
}

// --- packages

void UIShopItem_Promotion::Describe(engine::Fields& f) {
    UIShopItem_Base::Describe(f);
    f("TMPRemainTime", TMPRemainTime)("ObjRemainTime", ObjRemainTime);
    f("ObjNew", ObjNew)("ObjRecomend", ObjRecomend)("ObjEvent", ObjEvent)("ObjOnePlus", ObjOnePlus);
    f("ObjReward", ObjReward)("TransformRewards", TransformRewards);
}
void UIShopItem_Promotion::SetInfo(const ItemShopProductInfo& product) {
    UIShopItem_Base::SetInfo(product);
    Show(ObjNew, product.New);
    Show(ObjRecomend, product.Recomend);
    Show(ObjEvent, product.Event);
    Show(ObjOnePlus, product.OnePlusOne);
    rewards_.ShowRewards(ObjReward, TransformRewards, product.rewardArray);

    bool isForATime =
        product.startTime != engine::DateTime{} && product.endTime != engine::DateTime::MaxValue();
    Show(ObjRemainTime, isForATime);
    remainTime_.Stop();
    if (isForATime) remainTime_ = StartRoutine(ShowRemainTime(product.endTime));
}
engine::Task<> UIShopItem_Promotion::ShowRemainTime(engine::DateTime end) {
    for (;;) {
        Write(TMPRemainTime, OtherExtension::ToLocalString(end - VirtualServerManager::NOW()));
        co_await engine::RealSeconds(1);
    }
}

}  // namespace Kazven::UI
