#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "online/services/OutsideService.h"

namespace Kazven {

// The game's account at the attribution service.
struct AttributionSettings {
    std::string AppToken = "q7tk2mxa9fbn";
    std::vector<std::string> GuideTokens;  // by level of the guide; none: "g00001" to "g00300"
};

inline AttributionSettings& GetAttributionSettings() {
    static AttributionSettings settings;
    return settings;
}

struct AttributionEvent {
    std::string token;
    double revenue = 0;
    std::string currency = {};  // of the revenue; empty: there is none
    std::string productId = {}, transaction = {};
    std::map<std::string, std::string> parameters = {};
};

// A subscription as the store told it.
struct AttributionSubscription {
    std::string store, price, currency, transaction, time;
    std::map<std::string, std::string> proof;  // what that store signs it with
};

// Learns which campaign brought a player, and what he did. Ids of players and devices stay out of the log.
class AttributionService : public OutsideService<AttributionService> {
public:
    struct Options {
        std::string appToken;
        bool isSandbox = false, isVerbose = false;
        bool sendsInBackground = false, buffersEvents = false, opensDeferredLinks = false;
        double startDelay = 3;  // seconds
    };
    virtual void Start(const Options& options) = 0;
    virtual void Track(const AttributionEvent& event) = 0;
    virtual void TrackAdRevenue(const std::string& source, const std::string& payload) = 0;
    virtual void TrackSubscription(const AttributionSubscription& subscription) = 0;
    virtual void SetOfflineMode(bool isOffline) = 0;
    virtual std::string DeviceId() const = 0;
    // Empty when the player does not allow it.
    virtual void AskAdvertisingId(std::function<void(const std::string& id)> answered) = 0;
};

}  // namespace Kazven
