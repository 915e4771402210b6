#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Kazven::Data {
struct ItemShopProductInfo;
}

namespace Kazven::UI {
class PayableButton;
}

// What every place that sells a product of the shop does alike.
namespace Kazven::UI::ProductPurchase {

using Product = Data::ItemShopProductInfo;
using Callback = std::function<void()>;

// Of a store product, as the store writes it; empty while that is not ready.
std::string PriceText(const Product& product);
// What so many cost: real money, a video, or things held. Pale when those are too few.
void ShowPrice(PayableButton& button, const Product& product, int count = 1);
// The price of something that cannot be bought yet: always pale.
void ShowLockedPrice(PayableButton& button, const Product& product);

// How many may still be bought in the running term; nothing without a limit.
std::optional<int> Remaining(const Product& product);
std::string RemainingText(const Product& product);  // the same as "2/5"; empty without a limit

// What the player must reach or buy first; nothing for an open product.
std::optional<std::string> LockReason(const Product& product);
// Whether the player may buy so many; otherwise a toast tells why not.
bool MayBuy(const Product& product, int count = 1);

// The product's popup, which does the purchase; `purchaseCb` runs after it. Nothing when it may not be bought.
void Open(const Product& product, Callback purchaseCb);
// Takes the price, or shows the video, and hands the goods over; those for real money come by post. `purchaseCb`
// runs once it is bought. `count`: how many the player has chosen, 0 when there was nothing to choose.
void Buy(const Product& product, int count, Callback purchaseCb);

}  // namespace Kazven::UI::ProductPurchase
