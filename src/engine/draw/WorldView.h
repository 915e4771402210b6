#pragma once

#include <unordered_map>
#include <vector>

#include "engine/core/App.h"

namespace engine {

class Camera;
class Renderer;
class SceneObject;
class SortingGroup;

// Draws the world as the main camera sees it, before the widgets.
class WorldView final : public Service {
public:
    void Draw() override;

private:
    friend class Camera;
    friend class Renderer;
    friend class SortingGroup;

    std::vector<Renderer*> renderers_;
    std::vector<Camera*> cameras_;
    std::unordered_map<const SceneObject*, const SortingGroup*> groups_;
};

}  // namespace engine
