#pragma once

#include <string>

namespace engine {
class SceneObject;
}

namespace Kazven::KZRenderer {

// One number for each material: 0 for the first that asks, then 1, 2 …
int MaterialSortingOrder(const std::string& key);

// Launchers and effects call this for what they have made. Particles keep the order of their template.
inline void ReorderRendererByMaterial(engine::SceneObject& /*particleObj*/,
                                      const std::string& /*sortingLayer*/) {}

}  // namespace Kazven::KZRenderer
