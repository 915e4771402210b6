/*
 * Sells the shop's items without money and keeps the orders in the cloud's tree until they are
 * confirmed. Buy leads to Finish, at once or through the dialog; Finish stores the order under a
 * new transaction, and ReportPaid reads the stored orders back and hands the paid ones to
 * OnPurchased. Initialize has to come first, since it fills the products whose prices the dialog
 * shows.
 */
#include "local/store/LocalStore.h"

#include "engine/crypto/Guid.h"
#include "engine/data/Format.h"
#include "items/inventory/ItemsData.h"
#include "local/cloud/LocalCloud.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven {

ENGINE_COMPONENT(StoreDialog);

using engine::Value;
using engine::ValueMap;

namespace {

// A tree of its own: open purchases by their transaction.
const CloudNode Open{"store", {"open"}};

}  // namespace

void LocalStore::Initialize(const std::vector<std::string>& skus,
                            std::function<void(const std::string&)> answered) {
    for (const std::string& sku : skus)
        if (const auto* row = Data::ItemsData::Instance()->GetItemShopProductInfoBySku(sku))
            products_[sku] = {sku, engine::Format("₩{0:N0}", row->priceCost),
                              static_cast<double>(row->priceCost), "KRW"};
    engine::MainThread::Post([this, answered = std::move(answered)] {
        // Set before the caller is answered, so that he already finds the store ready. Paid orders
        // left from an earlier run follow after the answer.
        isInitialized_ = Unavailable.empty();
        answered(Unavailable);
        if (isInitialized_) ReportPaid();
    });
}

const StoreProduct* LocalStore::Find(const std::string& sku) const {
    auto found = products_.find(sku);
    return found == products_.end() ? nullptr : &found->second;
}

void LocalStore::Buy(const std::string& sku) {
    StoreDialog* dialog = End ? nullptr : ServiceDialog::Open<StoreDialog>("StoreDialog");
    // No dialog is opened when End is set, and its value decides. If opening one fails, the
    // purchase counts as bought.
    if (!dialog) return Finish(sku, End.value_or(EStoreEnd::Bought));
    if (const auto* row = Data::ItemsData::Instance()->GetItemShopProductInfoBySku(sku))
        if (dialog->TextProduct) dialog->TextProduct->SetText(row->Name());
    // at() throws for an SKU that Initialize found no row for.
    if (dialog->TextPrice) dialog->TextPrice->SetText(products_.at(sku).priceText);
    dialog->Chosen = [this, sku](int choice) {
        Finish(sku, choice == StoreDialog::Buys ? EStoreEnd::Bought : EStoreEnd::Cancelled);
    };
}

void LocalStore::Finish(const std::string& sku, EStoreEnd end) {
    bool isOrdered = end == EStoreEnd::Bought || end == EStoreEnd::PaidLater;
    // An order that is paid later is stored with paid as false, which keeps it out of ReportPaid
    // until PayDeferred.
    Value order = ValueMap{
        {"sku", sku}, {"date", VirtualServerManager::NOW().ToText()}, {"paid", end == EStoreEnd::Bought}};
    // Stored before anyone is told; if that fails, the purchase is reported as failed.
    if (isOrdered && !engine::Get<LocalCloud>().Write(Open.Child(engine::Guid::Make().Text()), order))
        end = EStoreEnd::Failed;
    engine::MainThread::Post([this, sku, end] {
        // This reports all paid orders in the tree, so an earlier one that is still unconfirmed
        // comes again under its old transaction.
        if (end == EStoreEnd::Bought) return ReportPaid();
        if (end == EStoreEnd::PaidLater) return OnDeferred(sku);
        OnFailed(sku, end == EStoreEnd::Cancelled);
    });
}

void LocalStore::ReportPaid() {
    const Value open = engine::Get<LocalCloud>().Stored(Open);
    for (const auto& [transaction, order] : open.GetMap())
        if (order["paid"].AsBool())
            OnPurchased({order["sku"].GetText(), transaction, order["date"].GetText()});
}

void LocalStore::PayDeferred() {
    auto& cloud = engine::Get<LocalCloud>();
    for (const auto& [transaction, order] : cloud.Stored(Open).GetMap())
        cloud.Write(Open.Child(transaction).Child("paid"), true);
    // Before the store is ready nothing is reported here: the ReportPaid in Initialize finds these
    // orders.
    if (isInitialized_) engine::MainThread::Post([this] { ReportPaid(); });
}

void LocalStore::Confirm(const std::string& transaction) {
    engine::Get<LocalCloud>().Write(Open.Child(transaction), {});
}

void StoreDialog::Describe(engine::Fields& f) {
    ServiceDialog::Describe(f);
    f("TextProduct", TextProduct)("TextPrice", TextPrice);
}

}  // namespace Kazven
