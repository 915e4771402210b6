#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace engine {

// Shows a part of the world: its middle is the object's place. The answers are the same when nothing is
// drawn.
//
// Screen positions are screen units: reference pixels from the middle, y up. In the viewport the lower left
// corner is (0, 0) and the upper right one (1, 1).
class Camera final : public Component {
public:
    // World units from the middle to the upper edge.
    float HalfHeight = 13.5f;

    // The first one that is active; nothing while all are switched off.
    static Camera* Main();

    Vec2 WorldToScreen(Vec2 world) const { return ToScreen().Point(world); }
    Vec2 ScreenToWorld(Vec2 screen) const { return ToScreen().Inverse().Point(screen); }
    Vec2 WorldToViewport(Vec2 world) const;
    Rect View() const;  // the visible part of the world
    // `margin`: how far outside still counts, as a share of the view.
    bool Sees(Vec2 world, float margin = 0) const;
    Affine ToScreen() const;

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
