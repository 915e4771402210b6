#pragma once

#include <string_view>

#include "engine/objects/Object.h"

namespace engine {
class Camera;
class SceneObject;
}  // namespace engine

// The battle camera, and what the first finger touches in the world that it shows.
namespace Kazven::IngameUtil {

extern engine::Ref<engine::Camera> sMainCamera;
// Takes the camera that shows the scene now.
void SetStaticVariable();

void EnableMainCamera(bool b);
bool GetEnableMainCamera();

// The foremost object with a collider under the first finger that has the tag, or lies on the layer. Nothing
// without a finger or a camera.
engine::SceneObject* CastRay2D(std::string_view targetTag);
engine::SceneObject* CastRayByTag(std::string_view targetTag);
engine::SceneObject* CastRayByLayerMask(std::string_view layerName);

}  // namespace Kazven::IngameUtil
