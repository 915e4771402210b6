#pragma once

#include "engine/math/Color.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace engine {

class Painter;

// What a widget shows in its rectangle. Graphics are drawn in tree order, later siblings on top.
class Graphic : public Component {
public:
    engine::Color Color;
    bool Touchable = true;  // catches touches; off for what only decorates

    // `place` maps own coordinates to screen units; `tint` comes from the groups above.
    virtual void Draw(Painter& painter, const Affine& place, engine::Color tint) = 0;
    // Whether a touch at that place of the own rectangle's coordinates meets the graphic.
    virtual bool IsHit(Vec2 local) const;

    bool NeedsRect() const override { return true; }
    void Describe(Fields& f) override;
};

// Changes how a widget and all below it are drawn and touched.
class WidgetEffect {
public:
    virtual ~WidgetEffect() = default;
    virtual void Adjust(Affine& /*place*/, engine::Color& /*tint*/) const {}
    virtual bool LetsTouches() const { return true; }
};

// Fades a widget with all below it, and can make all of it deaf.
class WidgetGroup final : public Component, public WidgetEffect {
public:
    float Alpha = 1;
    bool Touchable = true;  // false: touches go through

    void Adjust(Affine&, Color& tint) const override { tint.a *= Alpha; }
    bool LetsTouches() const override { return Touchable; }
    void Describe(Fields& f) override;
};

// Children are drawn and touched only inside the widget's rectangle.
class ClipArea final : public Component {};

}  // namespace engine
