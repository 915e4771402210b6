#include <algorithm>
#include <tuple>

#include "data/goals/kzQuestUtil.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

void ItemsData::CheckShopLimitProductAll() {
    for (const auto& [id, info] : shopLimitProductInfoDic) {
        if (!info->syncCondition || shopLimitProductDic.Contains(id)) continue;
        auto reached = kzQuestUtil::GetBehaviourValue(info->conditionType, info->conditionKeyId);
        if (reached && *reached >= info->conditionValue) OpenShopLimitProduct(info);
    }
    GetValidFirstEnd();
}

void ItemsData::CheckShopLimitProductAll(EBehaviour type, int keyid) {
    bool isAsked = std::ranges::any_of(shopLimitProductInfoDic, [&](const auto& entry) {
        return entry.second->conditionType == type && !shopLimitProductDic.Contains(entry.first);
    });
    auto reached = isAsked ? kzQuestUtil::GetBehaviourValue(type, keyid) : std::nullopt;
    if (!reached) return;
    for (const auto& [id, info] : shopLimitProductInfoDic)
        if (info->conditionType == type && info->conditionKeyId == keyid &&
            info->conditionValue <= *reached && !shopLimitProductDic.Contains(id))
            OpenShopLimitProduct(info);
}

void ItemsData::OpenShopLimitProduct(const std::shared_ptr<const ShopLimitProductInfo>& info) {
    AddShopLimitProduct(std::make_shared<ShopLimitProduct>(info));
}

void ItemsData::AddShopLimitProduct(const std::shared_ptr<ShopLimitProduct>& product) {
    if (!shopLimitProductDic.Add(product->id, product)) return;
    SaveData(product);
    validShopLimitProductList.push_back(product);
}

void ItemsData::GetValidFirstEnd() {
    validShopLimitProductList.clear();
    for (const auto& [id, product] : shopLimitProductDic) CheckFirstEnd(product);
    std::ranges::sort(validShopLimitProductList, {},
                      [](const auto& product) { return std::tuple(product->endTick, product->id); });
}

void ItemsData::CheckFirstEnd(const std::shared_ptr<ShopLimitProduct>& product) {
    if (product->isValid()) validShopLimitProductList.push_back(product);
}

std::shared_ptr<ShopLimitProduct> ItemsData::shopLimitProdct_FirstEnd() const {
    return validShopLimitProductList.empty() ? nullptr : validShopLimitProductList.front();
}

void ItemsData::TestAddShopLimitProductAll() {
    for (const auto& [id, info] : shopLimitProductInfoDic)
        if (!shopLimitProductDic.Contains(id)) OpenShopLimitProduct(info);
    GetValidFirstEnd();
}

}  // namespace Kazven::Data
