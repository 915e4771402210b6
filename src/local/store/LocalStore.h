#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/core/App.h"
#include "local/dialogs/ServiceDialog.h"
#include "online/services/StoreService.h"

namespace Kazven {

// What becomes of a purchase.
ENGINE_ENUM(EStoreEnd, Bought, Cancelled, Failed, PaidLater)

// The store of a game on this machine: it sells everything, and nobody pays. What is not confirmed yet is kept
// with the cloud's data and reported again at the next start.
class LocalStore final : public engine::Service, public StoreService {
public:
    std::string Unavailable;  // not empty: the store cannot be made ready
    std::optional<EStoreEnd>
        End;             // of all purchases; nothing: the player's choice, or bought where nobody looks
    void PayDeferred();  // the money for those that are paid later has come

    void Initialize(const std::vector<std::string>& skus,
                    std::function<void(const std::string& error)> answered) override;
    bool IsInitialized() const override { return isInitialized_; }
    const StoreProduct* Find(const std::string& sku) const override;
    void Buy(const std::string& sku) override;
    void Confirm(const std::string& transaction) override;

private:
    void Finish(const std::string& sku, EStoreEnd end);
    void ReportPaid();

    bool isInitialized_ = false;
    std::map<std::string, StoreProduct> products_;  // by SKU
};

class StoreDialog final : public ServiceDialog {
public:
    static constexpr int Buys = 1;

    engine::Ref<engine::Text> TextProduct, TextPrice;

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven
