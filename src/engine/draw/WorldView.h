#pragma once

#include <vector>

#include "engine/core/App.h"

namespace engine {

class Camera;
class Renderer;

// Draws the world as the main camera sees it, before the widgets.
class WorldView final : public Service {
public:
    void Draw() override;

private:
    friend class Camera;
    friend class Renderer;

    std::vector<Renderer*> renderers_;
    std::vector<Camera*> cameras_;
};

}  // namespace engine
