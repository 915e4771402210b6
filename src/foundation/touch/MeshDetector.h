#pragma once

#include "engine/data/Enum.h"
#include "engine/objects/Component.h"
#include "engine/routines/Event.h"
#include "engine/ui/Pointer.h"

namespace Kazven::Utils {

ENGINE_ENUM(EDragState, BEGIN, MOVE, END)

// Lets a template hear what fingers do on an object of the world that has a collider.
class MeshDetector final : public engine::Component,
                           public engine::PointerDownHandler,
                           public engine::PointerClickHandler,
                           public engine::DragHandler {
public:
    engine::Event<engine::SceneObject*> OnTouch;        // what the finger met
    engine::Event<engine::SceneObject*> OnDoubleClick;  // this object
    engine::Event<engine::SceneObject*, EDragState> OnDragObj;
    float doubleClickThreshold = 0.5f;  // seconds

    void Start() override;
    void OnPointerDown(const engine::PointerEvent& eventData) override;
    void OnPointerClick(const engine::PointerEvent&) override;
    void OnDrag(const engine::PointerEvent&) override { OnDragObj(&Owner(), EDragState::MOVE); }
    void OnBeginDrag(const engine::PointerEvent&) override { OnDragObj(&Owner(), EDragState::BEGIN); }
    void OnEndDrag(const engine::PointerEvent&) override { OnDragObj(&Owner(), EDragState::END); }
    void Describe(engine::Fields& f) override;

private:
    double lastClickTime = -1;
};

// The same for a mere touch.
class SpriteDetector final : public engine::Component, public engine::PointerDownHandler {
public:
    engine::Event<engine::SceneObject*> OnTouch;

    void Start() override;
    void OnPointerDown(const engine::PointerEvent& eventData) override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Utils
