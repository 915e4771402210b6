#include "data/framework/Reward.h"

#include <cmath>
#include <stdexcept>
#include <string>

#include "data/framework/SavedFields.h"
#include "engine/data/Numbers.h"
#include "foundation/CompareTo.h"
#include "foundation/KZComparer.h"
#include "foundation/KZUtils.h"

namespace Kazven::Data {

Reward::Reward(std::string_view str) {
    if (str.empty()) return;
    std::vector<std::string> parts = engine::Split(str, ';');
    auto need = [&](const auto& number) {
        if (!number || !std::isfinite(*number))
            throw std::invalid_argument("'" + std::string(str) + "' is no reward");
        return *number;
    };
    id = need(KZUtils::ParseInt(parts[0]));
    count = need(parts.size() > 1 ? KZUtils::ParseDouble(parts[1]) : std::nullopt);
    if (parts.size() == 2) return;
    min_max_type = ERewardMinMaxType::USE_MIN_MAX;
    min_count = count;
    max_count = need(KZUtils::ParseDouble(parts[2]));
}

Reward::Reward(const engine::ValueMap& dicData) {
    ReadSaved(dicData, "id", id);
    ReadSaved(dicData, "count", count);
}

engine::ValueMap Reward::ToDictionary() const { return {{"id", id}, {"count", count}}; }

}  // namespace Kazven::Data

namespace Kazven::KZComparer {

int CompareReward(const Data::Reward& target1, const Data::Reward& target2) {
    return FirstDifference({CompareTo(target1.id, target2.id), CompareTo(target2.count, target1.count)});
}

}  // namespace Kazven::KZComparer
