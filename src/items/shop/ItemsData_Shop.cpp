#include "items/inventory/ItemsData.h"

#include <algorithm>

namespace Kazven::Data {

namespace {

template <class Row, class Wanted>
std::vector<const Row*> Select(const ItemsData::Rows<Row>& rows, Wanted wanted) {
    std::vector<const Row*> selected;
    for (const auto& [id, row] : rows)
        if (wanted(*row)) selected.push_back(row.get());
    return selected;
}

// Of tabs with one priority only the first shows.
std::vector<const ShopListTemplate*> OnePerPriority(std::vector<const ShopListTemplate*> tabs) {
    std::vector<const ShopListTemplate*> kept;
    for (const ShopListTemplate* tab : tabs)
        if (std::ranges::find(kept, tab->m_nShopListPriority, &ShopListTemplate::m_nShopListPriority) == kept.end())
            kept.push_back(tab);
    return kept;
}

}  // namespace

const ItemShopProductInfo* ItemsData::GetItemShopProduct(int nProductID) const {
    const auto* product = ItemShopProductInfoDic.Find(nProductID);
    return product ? product->get() : nullptr;
}

const ItemShopProductInfo* ItemsData::GetItemShopProductInfoBySku(const std::string& sku) const {
    const auto* product = ItemShopProductInfoBySkuDic.Find(sku);
    return product ? *product : nullptr;
}

std::vector<const ShopListTemplate*> ItemsData::GetCurrentShopList() const {
    auto tabs = OnePerPriority(Select(ShopListTemplateDic, [](const ShopListTemplate& tab) { return tab.IsValid(); }));
    std::ranges::stable_sort(tabs, {}, &ShopListTemplate::m_nShopListPriority);
    return tabs;
}

std::vector<const ShopListTemplate*> ItemsData::GetCustomShopList() const {
    return OnePerPriority(
        Select(ShopListTemplateDic, [](const ShopListTemplate& tab) { return !tab.m_customkey.empty() && tab.IsValid(); }));
}

std::vector<const ItemShopProductInfo*> ItemsData::TypeShopProductList(EProductType productType) const {
    return Select(ItemShopProductInfoDic, [&](const ItemShopProductInfo& product) {
        bool open = product.priorProductId == 0 || CountPurchaseCnt(product.termType, product.priorProductId) > 0;
        return product.productType == productType && product.IsVaildProduct() && open;
    });
}

std::vector<const ItemShopProductInfo*> ItemsData::EventShopProductList(EProductType productType,
                                                                        const std::string& eventId) const {
    return Select(ItemShopProductInfoDic, [&](const ItemShopProductInfo& product) {
        return product.productType == productType && product.EventId == eventId && product.IsVaildProduct();
    });
}

}  // namespace Kazven::Data
