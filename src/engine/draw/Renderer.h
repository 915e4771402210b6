#pragma once

#include <string>

#include "engine/draw/Painter.h"
#include "engine/objects/Component.h"

namespace engine {

// A component that draws something at its object's place.
//
// In the world the battle camera shows all of them: by sorting layer, then by order, then those standing
// higher first, then in the order of their making. Below a widget they are drawn by its canvas, in tree order
// between the widgets.
class Renderer : public Component {
public:
    std::string SortingLayer;  // Background, "" for units, Bullet, VFX, Front: from behind to the front
    int SortingOrder = 0;

    // `toScreen` maps world coordinates of the object's tree to screen units; `tint` multiplies.
    virtual void Draw(Painter& painter, const Affine& toScreen, Color tint) = 0;

    // True when a canvas draws it.
    bool IsBelowWidget() const;

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    Renderer();

private:
    friend class WorldView;
    uint64_t made_;  // counts up
};

}  // namespace engine
