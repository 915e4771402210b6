#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/routines/Callback.h"
#include "online/services/OutsideService.h"

namespace Kazven {

struct StoreProduct {
    std::string sku;
    std::string priceText;  // as the store writes it: "₩1,200"
    double price = 0;
    std::string currency;  // "KRW"
    bool isAvailable = true;
};

// A paid purchase.
struct StorePurchase {
    std::string sku, transaction, date;
};

// Takes real money. Answers and reports come on the main thread, never inside the call that asked.
class StoreService : public OutsideService<StoreService> {
public:
    // An empty error: it is ready. Then it reports all purchases that have been paid and not confirmed yet.
    virtual void Initialize(const std::vector<std::string>& skus,
                            std::function<void(const std::string& error)> answered) = 0;
    virtual bool IsInitialized() const = 0;
    virtual const StoreProduct* Find(const std::string& sku) const = 0;

    // Ends in one of the three reports. A deferred one is paid later, or never.
    virtual void Buy(const std::string& sku) = 0;
    engine::Callback<void(const StorePurchase& purchase)> OnPurchased;
    engine::Callback<void(const std::string& sku, bool isCancelled)> OnFailed;
    engine::Callback<void(const std::string& sku)> OnDeferred;

    // The goods are with the player: the purchase is not reported again.
    virtual void Confirm(const std::string& transaction) = 0;
};

}  // namespace Kazven
