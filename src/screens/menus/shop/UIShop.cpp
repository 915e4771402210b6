#include "screens/menus/shop/UIShop.h"

#include <algorithm>
#include <tuple>

#include "battle/core/GameManager.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "items/inventory/ItemsData.h"
#include "screens/menus/shop/ProductPurchase.h"
#include "screens/menus/shop/UIShopItem.h"
#include "ui/Parts.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIShop);

using Data::ItemsData, Data::ItemShopProductInfo, Data::ShopListTemplate;

void UIShop::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("RefPromotionListView", RefPromotionListView)("RefGridNormalView", RefGridNormalView);
    f("RefGridEventView", RefGridEventView)("ObjGroupPromotion", ObjGroupPromotion);
    f("ObjGroupGridNormal", ObjGroupGridNormal)("ObjGroupGridEvent", ObjGroupGridEvent);
    f("RefRecommended", RefRecommended)("RoomForRecommended", RoomForRecommended);
    f("RefTab", RefTab)("UITabButtonPrefab", UITabButtonPrefab)("TransformTabBtn", TransformTabBtn);
}

void UIShop::OnStart() {
    _InitPage();
    RefreshRedPoint();
    // Open at midnight, it sells what the new day allows again.
    GameManager::Instance()->dailyForceRefresh.Add(*this, [this] {
        RefreshProducts();
        RefreshRedPoint();
    });
}

void UIShop::_InitPage() {
    for (const auto& group : {ObjGroupPromotion, ObjGroupGridNormal, ObjGroupGridEvent}) Show(group, false);
    if (!RefTab || !UITabButtonPrefab || !TransformTabBtn) return;
    RefTab->tabList.clear();
    int selected = 0;
    for (const ShopListTemplate* tab : ItemsData::Instance()->GetCurrentShopList()) {
        int i = static_cast<int>(RefTab->tabList.size());
        auto* button =
            engine::Instantiate(*UITabButtonPrefab, TransformTabBtn.get()).GetComponent<BtnTab_2>();
        if (!button) return;
        button->SetText(tab->SHOP_LIST_TAB_NAME());
        button->SetIcon(tab->m_strTabIconName);
        Tab_2& entry = RefTab->tabList.emplace_back();
        entry.BtnTabEntry = button;
        entry.TabContent = Group(*tab);
        RefTab->AddListener(i, [this, tab] { OnClickTab(*tab); });
        if (tab->m_productType == EProductType::FreeEvent) freeeventIndex = i;
        if ((Force_Select != EProductType::None && tab->m_productType == Force_Select) ||
            (!EventId.empty() && tab->m_eventId == EventId))
            selected = i;
    }
    RefTab->Initialize(selected);
}

const engine::Ref<engine::SceneObject>& UIShop::Group(const ShopListTemplate& tab) const {
    if (tab.m_gridType == EShopGridType::Promotion) return ObjGroupPromotion;
    return tab.m_gridType == EShopGridType::Event ? ObjGroupGridEvent : ObjGroupGridNormal;
}
const engine::Ref<engine::RecyclingList>& UIShop::View(const ShopListTemplate& tab) const {
    if (tab.m_gridType == EShopGridType::Promotion) return RefPromotionListView;
    return tab.m_gridType == EShopGridType::Event ? RefGridEventView : RefGridNormalView;
}

void UIShop::OnClickTab(const ShopListTemplate& tab) {
    SetCurrency(tab.m_cost_idx);
    tab_ = &tab;
    RefreshProducts();
    if (View(tab)) View(tab)->MoveTo(0);
}

void UIShop::RefreshProducts() {
    if (!tab_ || !View(*tab_)) return;
    const ItemsData& items = *ItemsData::Instance();
    mlistShopProduct = tab_->m_gridType == EShopGridType::Event
                           ? items.EventShopProductList(tab_->m_productType, tab_->m_eventId)
                           : items.TypeShopProductList(tab_->m_productType);
    SortShopProductList();
    ShowRecommended();
    View(*tab_)->Show(static_cast<int>(mlistShopProduct.size()), [this](engine::SceneObject& row, int index) {
        if (auto* cell = row.GetComponent<UIShopItem_Base>())
            Fill(*cell, *mlistShopProduct[static_cast<size_t>(index)]);
    });
}
void UIShop::Fill(UIShopItem_Base& cell, const ItemShopProductInfo& product) {
    // The answer to a purchase can come when the shop is closed.
    cell.BuyRefresh = [self = engine::Ref(this)] {
        if (!self) return;
        self->RefreshProducts();
        self->RefreshRedPoint();
    };
    cell.SetInfo(product);
}

// --- the recommended package

void UIShop::ShowRecommended() {
    if (!RefRecommended) return;
    // Tabs of packages show it among the others.
    const ItemShopProductInfo* product =
        tab_->m_gridType == EShopGridType::Promotion ? nullptr : Recommended();
    Show(RefRecommended, product != nullptr);
    if (product) Fill(*RefRecommended, *product);
    if (const auto& group = Group(*tab_)) {
        engine::RectTransform& place = *group->GetRect();
        place.SetOffsets(place.OffsetMin(), {place.OffsetMax().x, product ? -RoomForRecommended : 0});
    }
}
const ItemShopProductInfo* UIShop::Recommended() const {
    const ItemsData& items = *ItemsData::Instance();
    for (const ShopListTemplate* tab : items.GetCurrentShopList()) {
        if (tab->m_gridType != EShopGridType::Promotion) continue;
        for (const ItemShopProductInfo* product : items.TypeShopProductList(tab->m_productType))
            if (product->Recomend && !items.OverLimit(*product) && !ProductPurchase::LockReason(*product))
                return product;
    }
    return nullptr;
}

// What can be bought comes first, and of that what is limited.
void UIShop::SortShopProductList() {
    std::ranges::sort(mlistShopProduct, {}, [](const ItemShopProductInfo* product) {
        return std::tuple(ItemsData::Instance()->OverLimit(*product),
                          ProductPurchase::LockReason(*product).has_value(), product->purchaseLimit <= 0,
                          product->id);
    });
}

void UIShop::RefreshRedPoint() {
    if (RefTab && freeeventIndex >= 0)
        RefTab->SetNoti(freeeventIndex, ItemsData::Instance()->HasFreeAdItem());
}

}  // namespace Kazven::UI
