#include "online/services/KazvenAdjust.h"

#include "engine/data/Format.h"
#include "online/services/AttributionService.h"

namespace Kazven {

namespace {

constexpr const char *FirstPurchase = "r3mqz8", *Purchase = "xk7hwe", *Revenue = "bn5tyd";

void Send(const AttributionEvent& event) {
    if (auto* service = AttributionService::Current()) service->Track(event);
}

std::string GuideToken(int level) {
    const auto& tokens = GetAttributionSettings().GuideTokens;
    if (tokens.empty()) return engine::Format("g{0:D5}", level);
    return level <= std::ssize(tokens) ? tokens[static_cast<size_t>(level - 1)] : "";
}

}  // namespace

void KazvenAdjust::Initialize() {
    AttributionService* service = AttributionService::Current();
    if (!service) return;
    AttributionService::Options options{.appToken = GetAttributionSettings().AppToken};
#ifndef NDEBUG
    options.isSandbox = options.isVerbose = true;
#endif
    service->Start(options);
}

void KazvenAdjust::Track1st_Purchase() { Send({.token = FirstPurchase}); }
void KazvenAdjust::TrackPurchase(double price, const std::string& code, int productId) {
    Send({.token = Purchase, .revenue = price, .currency = code, .productId = std::to_string(productId)});
}
void KazvenAdjust::TrackGuideMission(int guideMissionLevel) {
    if (guideMissionLevel < 1 || guideMissionLevel > guideArrLength) return;
    TrackEvent(GuideToken(guideMissionLevel));
}

void KazvenAdjust::TrackEvent(const std::string& eventName) {
    if (!eventName.empty()) Send({.token = eventName});
}
void KazvenAdjust::TrackRevenue(const std::string&, const std::string& currencyCode, double price,
                                const std::string& productId, const std::string& transactionId) {
    Send({.token = Revenue,
          .revenue = price,
          .currency = currencyCode,
          .transaction = transactionId,
          .parameters = {{"userId", Instance()->Fuid}, {"productId", productId}}});
}
void KazvenAdjust::TrackAdRevenue(const std::string& source, const std::string& payload) {
    if (auto* service = AttributionService::Current()) service->TrackAdRevenue(source, payload);
}
void KazvenAdjust::TrackSubscriptionGoogle(const std::string& price, const std::string& currency,
                                           const std::string& sku, const std::string& orderId,
                                           const std::string& signature, const std::string& purchaseToken,
                                           const std::string& purchaseTime) {
    if (auto* service = AttributionService::Current())
        service->TrackSubscription(
            {"GooglePlay",
             price,
             currency,
             orderId,
             purchaseTime,
             {{"sku", sku}, {"signature", signature}, {"purchaseToken", purchaseToken}}});
}
void KazvenAdjust::TrackSubscriptionApple(const std::string& price, const std::string& currency,
                                          const std::string& transactionId, const std::string& receipt,
                                          const std::string& transactionDate,
                                          const std::string& salesRegion) {
    if (auto* service = AttributionService::Current())
        service->TrackSubscription({"AppleAppStore",
                                    price,
                                    currency,
                                    transactionId,
                                    transactionDate,
                                    {{"receipt", receipt}, {"salesRegion", salesRegion}}});
}

std::string KazvenAdjust::GetADID() {
    const auto* service = AttributionService::Current();
    return service ? service->DeviceId() : "";
}
void KazvenAdjust::GetGoogleADID(std::function<void(const std::string&)> callback) {
    if (auto* service = AttributionService::Current()) service->AskAdvertisingId(std::move(callback));
}
void KazvenAdjust::GetIOSIDFA(std::function<void(const std::string&)> callback) {
    if (auto* service = AttributionService::Current())
        service->AskAdvertisingId([callback = std::move(callback)](const std::string& id) {
            if (!id.empty()) callback(id);
        });
}
void KazvenAdjust::SetOfflineMode(bool b) {
    if (auto* service = AttributionService::Current()) service->SetOfflineMode(b);
}

}  // namespace Kazven
