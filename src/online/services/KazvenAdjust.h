#pragma once

#include <functional>
#include <string>

#include "foundation/Singleton.h"

namespace Kazven {

// Tells the attribution service what players do.
class KazvenAdjust : public Singleton<KazvenAdjust> {
public:
    static constexpr int guideArrLength = 300;

    static void Initialize();

    // Steps of a campaign that has no events of its own for them.
    static void TrackLogin() {}
    static void TrackMakeNickName() {}
    static void TrackIAA_Click() {}
    static void TrackIAA_Complete() {}

    // Once for each player.
    static void Track1st_Purchase();
    static void TrackPurchase(double price, const std::string& code, int productId);
    // A step of the guide is done; the first one is 1.
    static void TrackGuideMission(int guideMissionLevel);

    static void TrackEvent(const std::string& eventName);
    static void TrackRevenue(const std::string& eventName, const std::string& currencyCode, double price,
                             const std::string& productId, const std::string& transactionId);
    static void TrackAdRevenue(const std::string& source, const std::string& payload);
    static void TrackSubscriptionGoogle(const std::string& price, const std::string& currency,
                                        const std::string& sku, const std::string& orderId,
                                        const std::string& signature, const std::string& purchaseToken,
                                        const std::string& purchaseTime);
    static void TrackSubscriptionApple(const std::string& price, const std::string& currency,
                                       const std::string& transactionId, const std::string& receipt,
                                       const std::string& transactionDate, const std::string& salesRegion);

    static std::string GetADID();
    static void GetGoogleADID(std::function<void(const std::string& id)> callback);
    static void GetIOSIDFA(std::function<void(const std::string& id)> callback);
    static void SetOfflineMode(bool b);

    std::string Fuid;  // told with TrackRevenue
};

}  // namespace Kazven
