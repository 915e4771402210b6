#include "online/services/KazvenBilling.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/services/KazvenAdjust.h"

namespace Kazven {

using Data::EPurchaseEnd;
using Data::ItemsData;
using Data::ItemShopProductInfo;

namespace {

constexpr const char* kTag = "KazvenBilling";
constexpr float BeforeNextDelivery = 5;  // seconds

}  // namespace

bool KazvenBilling::Initialized() {
    const StoreService* store = StoreService::Current();
    return store && store->IsInitialized();
}

void KazvenBilling::Initialize() {
    StoreService* store = StoreService::Current();
    if (!store || store->IsInitialized()) return;
    store->OnPurchased = [this](const StorePurchase& purchase) { ProcessPurchase(purchase); };
    store->OnFailed = [this](const std::string&, bool isCancelled) {
        productId_ = 0;
        ItemsData::Instance()->PurchaseFailed(isCancelled ? EPurchaseEnd::Cancelled : EPurchaseEnd::Failed);
    };
    store->OnDeferred = [](const std::string& sku) {
        engine::Log::Info(kTag, "Deferred product " + sku);
        ItemsData::Instance()->PurchaseFailed(EPurchaseEnd::Deferred);
    };
    AddProductsByTable();
    store->Initialize(m_listProductID, [](const std::string& error) {
        if (!error.empty()) KZUtils::PopupError(eERROR_CODE::SHOP_FAIL_INITIALIZE, error);
    });
}

void KazvenBilling::AddProductsByTable() {
    m_listProductID.clear();
    for (const auto& [id, product] : ItemsData::Instance()->ItemShopProductInfoDic) {
        const std::string& sku = product->sku;
        if (sku.empty() || sku == "-" || std::ranges::find(m_listProductID, sku) != m_listProductID.end())
            continue;
        m_listProductID.push_back(sku);
    }
}

void KazvenBilling::Purchase(const ItemShopProductInfo& productInfo) {
    if (!Initialized()) {
        engine::Log::Warn(kTag, "Purchase FAIL. Not initialized.");
        ItemsData::Instance()->PurchaseFailed(EPurchaseEnd::NotInitialized);
        return Initialize();  // perhaps the store can be reached by now
    }
    const StoreProduct* product = StoreService::Current()->Find(productInfo.sku);
    if (!product || !product->isAvailable) {
        engine::Log::Warn(kTag,
                          "Purchase: FAIL. Not purchasing product, either is not found or is not "
                          "available for purchase");
        return ItemsData::Instance()->PurchaseFailed(EPurchaseEnd::NoSuchProduct);
    }
    engine::Log::Info(kTag, "Purchasing product asychronously: '" + product->sku + "'");
    productId_ = productInfo.id;
    StoreService::Current()->Buy(product->sku);
}

std::string KazvenBilling::GetProductPrice(const std::string& sku) {
    const StoreProduct* product = Initialized() ? StoreService::Current()->Find(sku) : nullptr;
    return product ? product->priceText : "";
}

void KazvenBilling::RestorePurchases() const {
    engine::Log::Info(kTag, "RestorePurchases");
    if (Initialized())
        engine::Log::Info(kTag, "RestorePurchases FAIL. Not supported on this platform. Current = " +
                                    engine::Get<engine::Device>().System);
}

// --- delivery

void KazvenBilling::ProcessPurchase(const StorePurchase& purchase) {
    if (std::ranges::find(underWay_, purchase.transaction) != underWay_.end()) return;
    const ItemsData& items = *ItemsData::Instance();
    const ItemShopProductInfo* product = items.GetItemShopProduct(productId_);  // rows may share a SKU
    if (!product || product->sku != purchase.sku) product = items.GetItemShopProductInfoBySku(purchase.sku);
    if (!product) return engine::Log::Error(kTag, "a purchase of an unknown product: '" + purchase.sku + "'");
    if (product->id == productId_) productId_ = 0;
    underWay_.push_back(purchase.transaction);
    HandOver({purchase, product->id});
}

void KazvenBilling::HandOver(const Delivery& delivery) {
    auto again = [this, delivery] {
        KZUtils::ExecuteAfterTime([=, this] { HandOver(delivery); }, BeforeNextDelivery).Detach();
    };
    // After signing out the shop is empty until the next player has come in.
    const ItemShopProductInfo* product = ItemsData::Instance()->GetItemShopProduct(delivery.productId);
    if (!product || !KazvenFirebase::Instance()->HasLoaded()) return again();
    ItemsData::Instance()->purchaseresult(*product, delivery.purchase.transaction,
                                          [=, this](bool saved) { saved ? Complete(delivery) : again(); });
}

void KazvenBilling::Complete(const Delivery& delivery) {
    const auto& [purchase, productId] = delivery;
    const ItemShopProductInfo* row = ItemsData::Instance()->GetItemShopProduct(productId);
    KazvenFirebase::Instance()->SaveReceiptToDatabase(
        {purchase.date, purchase.sku, purchase.transaction, productId, row ? row->priceCost : 0},
        [this, delivery] { Confirm(delivery); });
}
void KazvenBilling::Confirm(const Delivery& delivery) {
    const auto& [purchase, productId] = delivery;
    if (const StoreProduct* sold = StoreService::Current()->Find(purchase.sku))
        KazvenAdjust::TrackPurchase(sold->price, sold->currency, productId);
    StoreService::Current()->Confirm(purchase.transaction);
    std::erase(underWay_, purchase.transaction);
}

}  // namespace Kazven
