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
};

}  // namespace Kazven
