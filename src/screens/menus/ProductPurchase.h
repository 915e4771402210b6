#pragma once

#include <functional>
#include <string>

namespace Kazven::Data {
struct ItemShopProductInfo;
}

// What every place that sells a product of the shop does alike.
namespace Kazven::UI::ProductPurchase {

std::string PriceText(const Data::ItemShopProductInfo& product);  // of a store product
// Whether the player may buy it; otherwise a toast tells why not.
bool MayBuy(const Data::ItemShopProductInfo& product);
// Its popup, which does the purchase; `purchaseCb` runs after it. Nothing when it may not be bought.
void Open(const Data::ItemShopProductInfo& product, std::function<void()> purchaseCb);

}  // namespace Kazven::UI::ProductPurchase
