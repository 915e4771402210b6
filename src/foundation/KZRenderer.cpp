#include "foundation/KZRenderer.h"

#include <unordered_map>

namespace Kazven {

int KZRenderer::MaterialSortingOrder(const std::string& key) {
    static std::unordered_map<std::string, int> orders;
    return orders.try_emplace(key, static_cast<int>(orders.size())).first->second;
}

}  // namespace Kazven
