#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

// Darkens its rectangle but for the place of another widget, which alone can be touched.
class Cutout final : public Graphic {
public:
    Ref<SceneObject> Hole;
    float Margin = 8;   // around the hole
    float Corner = 24;  // radius

    void Draw(Painter& painter, const Affine& place, engine::Color tint) override;
    bool IsHit(Vec2 local) const override;
    void Describe(Fields& f) override;

private:
    void RoundOff(Painter& painter, const Affine& place, const Rect& hole, Vec2 side,
                  engine::Color color) const;
    Rect HoleRect() const;  // own coordinates; empty without a hole
};

}  // namespace engine
