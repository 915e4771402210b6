#include "screens/menus/events/kzUIShopLimitProductPage.h"

#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "items/inventory/ItemsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/menus/shop/ProductPurchase.h"
#include "ui/Parts.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/SkeletonForUI.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIShopLimitProductPage);
ENGINE_COMPONENT(kzUIShopLimitProductPage_Reward);
ENGINE_COMPONENT(kzUIShopLimitProductPage_BackChange);
ENGINE_COMPONENT(kzUIShopLimitProductPage_MainIconChange);
ENGINE_COMPONENT(kzUIShopLimitProductPage_SubChange);
ENGINE_COMPONENT(kzUIShopLimitProductPage_ColorChange);
ENGINE_COMPONENT(kzUIShopLimitProductPage_SkeletonChange);
ENGINE_COMPONENT(kzUIShopLimitProductPage_SubString);
ENGINE_COMPONENT(kzUIShopLimitProductPage_SubStringLoc);

using Data::ItemsData, Data::ShopLimitProductInfo;

void kzUIShopLimitProductPage_Reward::Describe(engine::Fields& f) {
    f("refItem", refItem)("tmpName", tmpName)("tmpCount", tmpCount);
}
void kzUIShopLimitProductPage_Reward::SetData(const Data::Reward& reward) {
    if (refItem) refItem->SetItem(reward);
    Write(tmpName, ItemsData::Instance()->GetItemName(reward.id));
    Write(tmpCount, "x" + KZUtils::ConvertItemCountToDisplay(reward.id, reward.count));
}

// --- the page

void kzUIShopLimitProductPage::Describe(engine::Fields& f) {
    f("atlasDeco", atlasDeco)("tmpName", tmpName)("tmpEffect", tmpEffect)("tmpTime", tmpTime);
    f("tmpBuyCount", tmpBuyCount)("objBuyCount", objBuyCount)("btnBuy", btnBuy);
    f("objRewardListItem", objRewardListItem)("refRewardList", refRewardList);
    f.Operation("OnClickPurchase", &kzUIShopLimitProductPage::OnClickPurchase);
}

void kzUIShopLimitProductPage::SetInfo(std::shared_ptr<Data::ShopLimitProduct> offer) {
    _info = std::move(offer);
    _productInfo = ItemsData::Instance()->GetItemShopProduct(_info->info->productId);
    if (!_productInfo) return;
    Write(tmpName, _productInfo->Name());
    std::string worth = KZLocalization::GetConstString("Buy_Effect_Rate");
    bool hasRate = !_productInfo->bonusRateStr.empty();
    Write(tmpEffect, hasRate ? _productInfo->bonusRateStr + " " + worth : worth);
    ShowPurchase();
    for (auto* module : Owner().GetComponents<kzUIShopLimitProductPage_Module>())
        module->SetData(*_info->info, *this);
    rewards_.Show(
        objRewardListItem, refRewardList, _productInfo->rewardArray,
        [](kzUIShopLimitProductPage_Reward& cell, const Data::Reward& reward) { cell.SetData(reward); });
    _c_refreshRemainTime.Stop();
    _c_refreshRemainTime = StartRoutine(C_RefreshRemainTime());
}
void kzUIShopLimitProductPage::ShowPurchase() {
    if (btnBuy) ProductPurchase::ShowPrice(*btnBuy, *_productInfo);
    Write(tmpBuyCount, ProductPurchase::RemainingText(*_productInfo));
    Show(objBuyCount, _productInfo->purchaseLimit > 1);
}
engine::Task<> kzUIShopLimitProductPage::C_RefreshRemainTime() {
    for (;;) {
        engine::TimeSpan left{_info->endTick - VirtualServerManager::CURRENT_TICKS()};
        Write(tmpTime, OtherExtension::ToLocalStringShort(left));
        co_await engine::RealSeconds(1);
    }
}

void kzUIShopLimitProductPage::OnClickPurchase() {
    if (!_productInfo || !ProductPurchase::MayBuy(*_productInfo)) return;
    // The store can answer when the offers are closed.
    ProductPurchase::Buy(*_productInfo, 0, [self = engine::Ref(this)] {
        if (self) self->PurchaseComplete();
    });
}
// The shop itself takes away what cannot be bought any more.
void kzUIShopLimitProductPage::PurchaseComplete() { ShowPurchase(); }

void kzUIShopLimitProductPage::SetDeco(const std::string& name,
                                       const engine::Ref<engine::Image>& image) const {
    if (!name.empty() && !atlasDeco.empty()) Picture(image, engine::Sprite::Find(atlasDeco + "/" + name));
}

// --- its look

void kzUIShopLimitProductPage_BackChange::SetData(const ShopLimitProductInfo& offer,
                                                  const kzUIShopLimitProductPage& page) {
    page.SetDeco(offer.uiBack, img);
}
void kzUIShopLimitProductPage_MainIconChange::SetData(const ShopLimitProductInfo& offer,
                                                      const kzUIShopLimitProductPage& page) {
    page.SetDeco(offer.uiDecoMain, img);
}
void kzUIShopLimitProductPage_SubChange::SetData(const ShopLimitProductInfo& offer,
                                                 const kzUIShopLimitProductPage& page) {
    page.SetDeco(offer.uiDecoSub_1, imgDeco_1);
    page.SetDeco(offer.uiDecoSub_2, imgDeco_2);
}
void kzUIShopLimitProductPage_ColorChange::SetData(const ShopLimitProductInfo& offer,
                                                   const kzUIShopLimitProductPage&) {
    if (img) img->Color = engine::Color::Parse("#" + offer.color).value_or(engine::Color{1, 1, 1});
}
void kzUIShopLimitProductPage_SkeletonChange::Describe(engine::Fields& f) { f("skeleton", skeleton); }
void kzUIShopLimitProductPage_SkeletonChange::SetData(const ShopLimitProductInfo& offer,
                                                      const kzUIShopLimitProductPage&) {
    Show(skeleton, !offer.skeleton.empty());
    if (skeleton && !offer.skeleton.empty()) skeleton->ChangeDragonSkeletonAsset(offer.skeleton, "Idle");
}
void kzUIShopLimitProductPage_SubString::SetData(const ShopLimitProductInfo& offer,
                                                 const kzUIShopLimitProductPage&) {
    Write(tmp, offer.subString);
}
void kzUIShopLimitProductPage_SubStringLoc::SetData(const ShopLimitProductInfo& offer,
                                                    const kzUIShopLimitProductPage&) {
    Write(tmp, offer.subStringLoc());
}

}  // namespace Kazven::UI
