#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/routines/Event.h"
#include "engine/ui/Pointer.h"

namespace engine {
class BoxCollider;
}

namespace Kazven::Ingame {

// Follows the finger that pulls it, inside a box. Beside the box it slides along.
class Draggable final : public engine::Component, public engine::DragHandler {
public:
    engine::Event<> OnDragBegin, OnDragEnd;
    bool IsDrag = false;

    void RegisterDrag(engine::BoxCollider& boundingBox);

    void OnBeginDrag(const engine::PointerEvent& pointer) override;
    void OnDrag(const engine::PointerEvent& pointer) override;
    void OnEndDrag(const engine::PointerEvent& pointer) override;
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::BoxCollider> mBoundingBox;
    engine::Vec2 mDistanceVector;  // from the object to the finger
};

}  // namespace Kazven::Ingame
