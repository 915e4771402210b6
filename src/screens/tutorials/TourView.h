#pragma once

#include <array>
#include <optional>
#include <span>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Pointer.h"

namespace engine {
class Cutout;
class Graphic;
}  // namespace engine

namespace Kazven {

// What a tour shows: ring and finger at something, with the dark all around it, and a sheet with words beside it.
// A tap leads the tour on: on what is pointed at, where the next step presses that for the player, else anywhere. The
// last one also presses the button that is pointed at, if it hits that.
class TourView final : public engine::Component, public engine::PointerUpHandler {
public:
    engine::Ref<engine::Cutout> Dimmer;
    engine::Ref<engine::Graphic> Shade;                     // over everything, where nothing is pointed at
    engine::Ref<engine::SceneObject> Pointer;               // ring and finger, in the middle of the target
    engine::Ref<engine::SceneObject> Ring;                  // grows to the size of it
    engine::Ref<engine::SceneObject> FingerDown, FingerUp;  // from above; from below, at the upper edge
    engine::Ref<engine::SceneObject> Sheet;

    // `sheet`: its place from the middle of the screen, or of what is pointed at afterwards. It never leaves the
    // screen, and goes to another side of what it would cover.
    void PointAtNothing(engine::Vec2 sheet);
    void PointAt(engine::SceneObject& target);
    // Where nothing is pointed at: the sheet stays beside that place of the window, too.
    void KeepFree(const engine::Rect& place) { free_ = place; }
    void OnTap();
    void OnPointerUp(const engine::PointerEvent& finger) override { finger_ = finger; }
    // Hidden, it lets touches through.
    void Show(bool isShown) const;

    void Awake() override;
    void LateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    void Darken();
    void Follow();                                              // popups grow, lists scroll
    bool IsBesideIt(const engine::PointerEvent& finger) const;  // neither on ring nor finger
    engine::Rect Local(const engine::Rect& window) const;
    // `busy`: what the sheet must leave free.
    void PlaceSheet(engine::Vec2 middle, std::span<const engine::Rect> busy) const;

    engine::Ref<engine::SceneObject> target_;
    engine::PointerEvent finger_;          // that tapped last
    std::array<engine::Rect, 2> pointed_;  // ring and finger
    std::optional<engine::Rect> free_;
    engine::Vec2 sheetPlace_;
    double shownAt_ = 0;             // seconds since the start
    float fullDark_ = 0, dark_ = 0;  // opacity of the dark; how much of it there is, as a share
};

}  // namespace Kazven
