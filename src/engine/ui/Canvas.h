#pragma once

#include "engine/draw/Renderer.h"
#include "engine/objects/Component.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// The root of widgets on the screen. Its rectangle is the visible screen: 1920 × 1080 reference pixels, wider
// or higher when the window is. Places of widgets in the world are screen units then.
//
// A canvas below another one stands where its rectangle says, but has its own order.
class Canvas final : public Component, public LayoutController {
public:
    int SortingOrder = 0;  // higher ones are on top; of equal ones the younger
    // Its widgets are touched while the gates for touches are shut, too: for what does not belong to the game,
    // as the windows of other services.
    bool IgnoresGates = false;
    // Nothing below it is seen, so that is not drawn, except while its WidgetGroup fades.
    bool Covers = false;
    bool HidesAll() const;

    // The topmost widget at a place of the screen that catches touches, over all canvases.
    static SceneObject* TopmostAt(Vec2 screen);

    // Shows all widgets larger, with room for fewer of them. For the canvas of a screen.
    void SetZoom(float zoom);

    void SettleLayout() override;
    void Describe(Fields& f) override;
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    float zoom_ = 1;
};

// Widgets in the world, as bars over units: the object stands in the world, its children are widgets. 40
// reference pixels are one world unit.
class WorldCanvas final : public Renderer {
public:
    void Awake() override;
    void Draw(Painter& painter, const Affine& toScreen, Color tint) override;
};

}  // namespace engine
