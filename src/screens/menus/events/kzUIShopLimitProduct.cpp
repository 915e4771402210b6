#include "screens/menus/events/kzUIShopLimitProduct.h"

#include <algorithm>

#include "data/framework/ResHelper.h"
#include "engine/routines/Waits.h"
#include "foundation/OtherExtension.h"
#include "items/inventory/ItemsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/menus/events/kzUIShopLimitProductPage.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIShopLimitProduct);
ENGINE_COMPONENT(kzUIShopLimitProduct_TabItem);
ENGINE_COMPONENT(kzUIShopLimitProductIcon);

using Data::ItemsData, Data::ShopLimitProduct;

namespace {

engine::TimeSpan Left(int64_t endTick) { return {endTick - VirtualServerManager::CURRENT_TICKS()}; }

}  // namespace

// --- a tab

void kzUIShopLimitProduct_TabItem::Describe(engine::Fields& f) {
    BtnTab_2::Describe(f);
    f("tmpTime", tmpTime);
}
void kzUIShopLimitProduct_TabItem::SetOffer(const ShopLimitProduct& offer) {
    id_ = offer.id;
    _endTick = offer.endTick;
    SetText(offer.info->name());
    SetIcon(offer.info->tabIcon);
    RefreshTime();
}
void kzUIShopLimitProduct_TabItem::RefreshTime() {
    Write(tmpTime, OtherExtension::TOLocalStringSpendTimeShort(Left(_endTick)));
}

// --- the offers

void kzUIShopLimitProduct::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefTab", RefTab)("UITabButtonPrefab", UITabButtonPrefab)("TransformTabBtn", TransformTabBtn);
    f("tfContents", tfContents);
}

void kzUIShopLimitProduct::Initialize(const ShopLimitProduct* initSelect) {
    ItemsData::Instance()->GetValidFirstEnd();
    offers_ = ItemsData::Instance()->validShopLimitProductList;
    if (offers_.empty()) return Close();
    if (!RefTab || !UITabButtonPrefab || !TransformTabBtn) return;
    int selected = 0;
    for (size_t i = 0; i < offers_.size(); ++i) {
        int tab = static_cast<int>(i);
        if (i == _tabList.size()) {
            auto* made = engine::Instantiate(*UITabButtonPrefab, TransformTabBtn.get())
                             .GetComponent<kzUIShopLimitProduct_TabItem>();
            if (!made) return;
            _tabList.emplace_back(made);
            RefTab->tabList.emplace_back().BtnTabEntry = made;
            RefTab->AddListener(tab, [this, made] { OnClickTab(made->OfferId()); });
        }
        _tabList[i]->SetOffer(*offers_[i]);
        RefTab->SetNoti(tab, !offers_[i]->isShow);
        offers_[i]->SetShow();
        if (initSelect && initSelect->id == offers_[i]->id) selected = tab;
    }
    for (size_t i = 0; i < _tabList.size(); ++i) _tabList[i]->Owner().SetActive(i < offers_.size());
    RefTab->Initialize(selected);
}

// An offer that has ended, or was bought as often as possible, goes. A message above is read first.
engine::Task<> kzUIShopLimitProduct::C_Refresh() {
    for (;;) {
        auto isValid = [](const auto& offer) { return offer->isValid(); };
        if (Active && !std::ranges::all_of(offers_, isValid)) Initialize();
        for (const auto& tab : _tabList) tab->RefreshTime();
        co_await engine::RealSeconds(0.2);
    }
}

void kzUIShopLimitProduct::OnClickTab(int id) {
    chosen_ = id;
    StartRoutine(ShowPage(id));
}

// Each page is loaded once. One that comes late waits until its tab is chosen again.
engine::Task<> kzUIShopLimitProduct::ShowPage(int id) {
    auto offer = ItemsData::Instance()->GetShopLimitProduct(id);
    if (!offer) co_return;
    const std::string& address = offer->info->prefab;
    if (!_pageDic.Contains(address)) {
        engine::SceneObject* made = co_await Data::AssetCatalogManager::InstantiateAsync(address, tfContents);
        auto* page = made ? made->GetComponent<kzUIShopLimitProductPage>() : nullptr;
        if (!page) co_return;
        made->SetActive(false);
        if (_pageDic.Contains(address))
            engine::Destroy(*made);
        else
            _pageDic.Add(address, *page);
    }
    if (chosen_ != id) co_return;
    if (_curPage) _curPage->Owner().SetActive(false);
    _curPage = _pageDic.At(address);
    _curPage->Owner().SetActive(true);
    _curPage->SetInfo(offer);
    for (size_t i = 0; i < offers_.size(); ++i)
        if (offers_[i]->id == id) RefTab->SetNoti(static_cast<int>(i), false);
}

// --- over the battlefield

void kzUIShopLimitProductIcon::Describe(engine::Fields& f) {
    Locker::Describe(f);
    f("imgIcon", imgIcon)("tmpTime", tmpTime)("objTodayEnd", objTodayEnd);
}
void kzUIShopLimitProductIcon::RefreshTime() {
    auto offer = ItemsData::Instance()->shopLimitProdct_FirstEnd();
    if (!offer) return;
    engine::TimeSpan left = Left(offer->endTick);
    Picture(imgIcon, engine::Sprite::Find("AtlasShop/" + offer->info->uiDecoMain));
    Write(tmpTime, OtherExtension::TOLocalStringSpendTimeShort(left));
    Show(objTodayEnd, left.ticks <= engine::TimeSpan::TicksPerDay);
}

}  // namespace Kazven::UI
