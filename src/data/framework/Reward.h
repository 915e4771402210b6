#pragma once

#include <any>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/data/Value.h"
#include "foundation/enums/eItemLogResult.h"

namespace Kazven::Data {

ENGINE_ENUM(ERewardMinMaxType, NONE, USE_MIN_MAX)

// So many of an item. A ranged reward keeps its lower bound as count until it is granted; then the count is
// drawn.
class Reward {
public:
    int id = 0;  // 0: no reward
    double count = 0;
    double min_count = 0, max_count = 0;
    ERewardMinMaxType min_max_type = ERewardMinMaxType::NONE;
    eItemLogResult itemLog = eItemLogResult::UNKNOWN;

    Reward() = default;
    Reward(int id, double count) : id(id), count(count) {}
    // A table cell: "id;count" or "id;min;max"; an empty one is no reward. Throws for anything else.
    explicit Reward(std::string_view str);
    // {"id": …, "count": …}
    explicit Reward(const engine::ValueMap& dicData);
    engine::ValueMap ToDictionary() const;

    bool operator==(const Reward&) const = default;
};

// The same value for lists that are only shown.
class dReward : public Reward {
public:
    using Reward::Reward;
};

ENGINE_ENUM(ERewardType, Gold, Lv, Equipment, Recovery, Paladin, DragonEgg, BossArtifact)

struct RewardInfo {
    explicit RewardInfo(ERewardType rewardType) : type(rewardType) {}
    ERewardType type;
    int id = 0, value = 0;
    std::any objectValue;
};

// What time away has brought, for the popup that shows it.
struct OfflineRewardInfo {
    std::string Stage;  // which pays
    std::vector<Reward> RewardArray;
};

}  // namespace Kazven::Data
