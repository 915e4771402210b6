#pragma once

#include <vector>

#include "engine/core/App.h"
#include "online/services/AttributionService.h"

namespace Kazven {

// Keeps what the game tells; nothing leaves this machine.
class LocalAttribution final : public engine::Service, public AttributionService {
public:
    std::vector<AttributionEvent> Events;

    void Start(const Options&) override {}
    void Track(const AttributionEvent& event) override { Events.push_back(event); }
    void TrackAdRevenue(const std::string&, const std::string&) override {}
    void TrackSubscription(const AttributionSubscription&) override {}
    void SetOfflineMode(bool) override {}
    std::string DeviceId() const override { return ""; }
    void AskAdvertisingId(std::function<void(const std::string&)> answered) override {
        engine::MainThread::Post([answered = std::move(answered)] { answered(""); });
    }
};

}  // namespace Kazven
