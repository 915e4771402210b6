#pragma once

#include <functional>
#include <string>
#include <vector>

#include "foundation/Singleton.h"
#include "online/services/StoreService.h"

namespace Kazven {

namespace Data {
struct ItemShopProductInfo;
}

// Connects the shop with the store that takes real money.
class KazvenBilling : public Singleton<KazvenBilling> {
public:
    // Offers all products with a SKU for sale, and lets the shop start purchases.
    void Initialize();
    static bool Initialized();

    void Purchase(const Data::ItemShopProductInfo& productInfo);
    // As the store writes it; empty while it is not known.
    static std::string GetProductPrice(const std::string& sku);
    // Brings back what was bought on another device, where a store works that way. Ours reports by itself.
    void RestorePurchases() const;

private:
    // What the store reports is handed over until it is safely stored, and its receipt; only then is it confirmed.
    struct Delivery {
        StorePurchase purchase;
        int productId;
    };

    void AddProductsByTable();
    void ProcessPurchase(const StorePurchase& purchase);
    void HandOver(const Delivery& delivery);
    void Complete(const Delivery& delivery);
    void Confirm(const Delivery& delivery);

    std::vector<std::string> m_listProductID;  // SKUs
    int productId_ = 0;                        // the product under way
    std::vector<std::string> underWay_;        // transactions that are being handed over
};

}  // namespace Kazven
