/*
 * Turns pointer calls into events for templates. Both detectors ask for a raycaster at their
 * start, through which objects of the world are found. OnTouch hands on the target of the pointer
 * event, while double clicks and drags hand on the owner.
 */
#include "foundation/touch/MeshDetector.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "foundation/touch/PhysicsRaycaster.h"

namespace Kazven::Utils {

ENGINE_COMPONENT(MeshDetector);
ENGINE_COMPONENT(SpriteDetector);

void MeshDetector::Start() { PhysicsRaycaster::Ensure(); }

void MeshDetector::OnPointerDown(const engine::PointerEvent& eventData) { OnTouch(eventData.target.get()); }

void MeshDetector::OnPointerClick(const engine::PointerEvent&) {
    double now = engine::Time::SinceStart();
    // Each click is what the next is measured from, so clicks at 1, 1.3 and 1.6 seconds make two
    // double clicks. The initial -1 keeps a first click from counting with the default threshold.
    double before = std::exchange(lastClickTime, now);
    if (now - before < static_cast<double>(doubleClickThreshold)) OnDoubleClick(&Owner());
}

void MeshDetector::Describe(engine::Fields& f) {
    f("OnTouch", OnTouch)("OnDoubleClick", OnDoubleClick)("OnDragObj", OnDragObj)("doubleClickThreshold",
                                                                                  doubleClickThreshold);
}

void SpriteDetector::Start() {
    // The raycaster finds colliders alone, so a detector without one has no use for it.
    if (GetComponent<engine::Collider>()) PhysicsRaycaster::Ensure();
}
void SpriteDetector::OnPointerDown(const engine::PointerEvent& eventData) { OnTouch(eventData.target.get()); }
void SpriteDetector::Describe(engine::Fields& f) { f("OnTouch", OnTouch); }

}  // namespace Kazven::Utils
