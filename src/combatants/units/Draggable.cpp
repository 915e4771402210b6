#include "combatants/units/Draggable.h"

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "foundation/IngameUtil.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Draggable);

void Draggable::Describe(engine::Fields& f) { f("OnDragBegin", OnDragBegin)("OnDragEnd", OnDragEnd); }
void Draggable::RegisterDrag(engine::BoxCollider& boundingBox) {
    mBoundingBox = boundingBox;
    IsDrag = false;
}

void Draggable::OnBeginDrag(const engine::PointerEvent& pointer) {
    if (!IngameUtil::sMainCamera) return;
    mDistanceVector =
        IngameUtil::sMainCamera->ScreenToWorld(pointer.position) - GetTransform().Position().XY();
    IsDrag = true;
    OnDragBegin();
}
void Draggable::OnDrag(const engine::PointerEvent& pointer) {
    if (!IsDrag || !mBoundingBox || !IngameUtil::sMainCamera) return;
    engine::Vec2 wanted = IngameUtil::sMainCamera->ScreenToWorld(pointer.position) - mDistanceVector;
    engine::Vec2 way = wanted - mBoundingBox->GetTransform().Position().XY(), size = mBoundingBox->Size;
    engine::Vec3 place = GetTransform().Position();
    if (std::abs(way.x) <= size.x / 2) place.x = wanted.x;
    if (std::abs(way.y) <= size.y / 2) place.y = wanted.y;
    GetTransform().SetPosition(place);
}
void Draggable::OnEndDrag(const engine::PointerEvent& /*pointer*/) {
    IsDrag = false;
    OnDragEnd();
}

}  // namespace Kazven::Ingame
