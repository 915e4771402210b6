#pragma once

#include <functional>

namespace Kazven {

// Videos that are watched for a reward.
class KazvenAdmob {
public:
    // `resultDelegate` hears once whether the reward has been earned. Who owns the advert pass need not watch.
    static void ShowADSReward(std::function<void(bool)> resultDelegate);
};

}  // namespace Kazven
