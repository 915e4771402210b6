#include "foundation/IngameUtil.h"

#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/objects/SceneObject.h"
#include "engine/world/Collider.h"
#include "engine/world/RayCast.h"

namespace Kazven::IngameUtil {

engine::Ref<engine::Camera> sMainCamera;

void SetStaticVariable() { sMainCamera = engine::Camera::Main(); }

void EnableMainCamera(bool b) {
    if (sMainCamera) sMainCamera->SetEnabled(b);
}
bool GetEnableMainCamera() { return sMainCamera && sMainCamera->Enabled(); }

namespace {

template <class Wanted>
engine::SceneObject* FindTouched(Wanted wanted) {
    const auto& touches = engine::Get<engine::Input>().Touches();
    if (touches.empty() || !sMainCamera) return nullptr;
    for (engine::Collider* collider :
         engine::CollidersAt(sMainCamera->ScreenToWorld(touches.front().position)))
        if (wanted(collider->Owner())) return &collider->Owner();
    return nullptr;
}

}  // namespace

engine::SceneObject* CastRay2D(std::string_view targetTag) {
    return FindTouched([&](const engine::SceneObject& object) { return object.Tag == targetTag; });
}
// The world is flat: both rays meet the same.
engine::SceneObject* CastRayByTag(std::string_view targetTag) { return CastRay2D(targetTag); }
engine::SceneObject* CastRayByLayerMask(std::string_view layerName) {
    return FindTouched([&](const engine::SceneObject& object) { return object.Layer == layerName; });
}

}  // namespace Kazven::IngameUtil
