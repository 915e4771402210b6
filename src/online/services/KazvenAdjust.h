#pragma once

#include <functional>

#include "foundation/Singleton.h"

namespace Kazven {

// Tells the attribution service what players do.
class KazvenAdjust : public Singleton<KazvenAdjust> {
public:
    // Once for each player.
    static void Track1st_Purchase() {
        if (const auto& send = Instance()->SendFirstPurchase) send();
    }
    std::function<void()> SendFirstPurchase;

    // A goal of the guide was claimed; only the first ones are told.
    static constexpr int guideArrLength = 300;
    static void TrackGuideMission(int level) {
        const auto& send = Instance()->SendGuideMission;
        if (send && level >= 1 && level <= guideArrLength) send(level);
    }
    std::function<void(int level)> SendGuideMission;
};

}  // namespace Kazven
