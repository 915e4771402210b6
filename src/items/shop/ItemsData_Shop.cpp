#include <algorithm>

#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

namespace {

// The tabs that show now. Of those with one priority only the first shows.
std::vector<const ShopListTemplate*> ShownTabs(const ItemsData::Rows<ShopListTemplate>& tabs,
                                               bool onlyCustom) {
    std::vector<const ShopListTemplate*> shown;
    for (const auto& [id, tab] : tabs) {
        if ((onlyCustom && tab->m_customkey.empty()) || !tab->IsValid()) continue;
        if (std::ranges::find(shown, tab->m_nShopListPriority, &ShopListTemplate::m_nShopListPriority) ==
            shown.end())
            shown.push_back(tab.get());
    }
    return shown;
}

template <class Wanted>
std::vector<const ItemShopProductInfo*> OnSale(const std::vector<const ItemShopProductInfo*>* products,
                                               Wanted wanted) {
    std::vector<const ItemShopProductInfo*> onSale;
    if (products)
        for (const ItemShopProductInfo* product : *products)
            if (product->IsVaildProduct() && wanted(*product)) onSale.push_back(product);
    return onSale;
}

}  // namespace

void ItemsData::IndexProducts() {
    ItemShopProductInfoBySkuDic.Clear();
    mCachedTypeShopProductDic.Clear();
    mCachedEventShopProductDic.Clear();
    for (const auto& [id, product] : ItemShopProductInfoDic) {
        if (!product->sku.empty()) ItemShopProductInfoBySkuDic.Add(product->sku, product.get());
        mCachedTypeShopProductDic[product->productType].push_back(product.get());
        mCachedEventShopProductDic[product->EventId].push_back(product.get());
    }
}

const ItemShopProductInfo* ItemsData::GetItemShopProduct(int nProductID) const {
    return ItemShopProductInfoDic.FindPointee(nProductID);
}

const ItemShopProductInfo* ItemsData::GetItemShopProductInfoBySku(const std::string& sku) const {
    const auto* product = ItemShopProductInfoBySkuDic.Find(sku);
    return product ? *product : nullptr;
}

std::vector<const ShopListTemplate*> ItemsData::GetCurrentShopList() const {
    auto tabs = ShownTabs(ShopListTemplateDic, false);
    std::ranges::stable_sort(tabs, {}, &ShopListTemplate::m_nShopListPriority);
    return tabs;
}

std::vector<const ShopListTemplate*> ItemsData::GetCustomShopList() const {
    return ShownTabs(ShopListTemplateDic, true);
}

std::vector<const ItemShopProductInfo*> ItemsData::TypeShopProductList(EProductType productType) const {
    return OnSale(mCachedTypeShopProductDic.Find(productType), [this](const ItemShopProductInfo& product) {
        return product.priorProductId == 0 || CountPurchaseCnt(product.termType, product.priorProductId) > 0;
    });
}

std::vector<const ItemShopProductInfo*> ItemsData::EventShopProductList(EProductType productType,
                                                                        const std::string& eventId) const {
    return OnSale(mCachedEventShopProductDic.Find(eventId),
                  [=](const ItemShopProductInfo& product) { return product.productType == productType; });
}

}  // namespace Kazven::Data
