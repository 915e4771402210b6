/*
 * Gives the shared Pointers a function that turns a screen position into a world position and
 * returns the owner of the first collider there. The function holds a plain pointer to this
 * component, so OnDisable has to take it out again.
 */
#include "foundation/touch/PhysicsRaycaster.h"

#include "engine/draw/Camera.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Collider.h"
#include "engine/world/RayCast.h"
#include "foundation/IngameUtil.h"

namespace Kazven::Utils {

ENGINE_COMPONENT(PhysicsRaycaster);

void PhysicsRaycaster::Ensure() {
    // Without a main camera nothing is added, and a later call can still do it.
    if (IngameUtil::sMainCamera && !engine::FindComponent<PhysicsRaycaster>())
        IngameUtil::sMainCamera->Owner().AddComponent<PhysicsRaycaster>();
}

void PhysicsRaycaster::OnEnable() {
    engine::Get<engine::Pointers>().FindInWorld = [this](engine::Vec2 screen) -> engine::SceneObject* {
        // Looked up at each call, so a camera that has become inactive finds nothing.
        auto* camera = GetComponent<engine::Camera>();
        if (!camera || !camera->IsActive()) return nullptr;
        auto touched = engine::CollidersAt(camera->ScreenToWorld(screen));
        return touched.empty() ? nullptr : &touched.front()->Owner();
    };
}

void PhysicsRaycaster::OnDisable() { engine::Get<engine::Pointers>().FindInWorld = nullptr; }

}  // namespace Kazven::Utils
