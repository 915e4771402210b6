#include "ui/CameraController.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/templates/Fields.h"

namespace Kazven {

ENGINE_COMPONENT(CameraController);

using engine::Touch;
using engine::TouchPhase;
using engine::Vec2;

namespace {

constexpr float LeastHalfHeight = 0.1f;

void MoveTo(engine::Camera& camera, Vec2 place) {
    camera.GetTransform().SetPosition({place.x, place.y, camera.GetTransform().Position().z});
}

}  // namespace

void CameraController::Start() {
    if (!MainCamera) return;
    mInitialCameraPosition = MainCamera->GetTransform().Position().XY();
    initialHalfHeight_ = MainCamera->HalfHeight;
}

void CameraController::LateUpdate() {
    if (!MainCamera) return;
    if (engine::Get<engine::Input>().Touches().size() == 2) PinchToZoom();
    if (std::exchange(mIsMoved, false)) KeepInBounds();
}

void CameraController::PinchToZoom() {
    const auto& touches = engine::Get<engine::Input>().Touches();
    Vec2 apart = touches[0].position - touches[1].position;
    Vec2 before = apart - (touches[0].delta - touches[1].delta);
    float closer = before.Length() - apart.Length();
    MainCamera->HalfHeight = std::max(MainCamera->HalfHeight + closer * orthoZoomSpeed, LeastHalfHeight);
    mIsMoved = true;
}

void CameraController::KeepInBounds() {
    float room = initialHalfHeight_ / MainCamera->HalfHeight;
    Vec2 place = MainCamera->GetTransform().Position().XY();
    float middle = mInitialCameraPosition.y;
    MoveTo(*MainCamera, {std::clamp(place.x, -room * LimitX, room * LimitX),
                         std::clamp(place.y, middle - room * LimitY, middle + room * LimitY)});
}

void CameraController::DragCamera() {
    const auto& touches = engine::Get<engine::Input>().Touches();
    if (!MainCamera || touches.empty()) return;
    const Touch& touch = touches.front();
    if (touch.phase == TouchPhase::Began) {
        mTouchPosition = touch.position;
        mStartCameraPosition = MainCamera->GetTransform().Position().XY();
    } else if (touch.phase == TouchPhase::Moved) {
        MoveTo(*MainCamera, mStartCameraPosition + (mTouchPosition - touch.position) * Sensitivity);
        mIsMoved = true;
    }
}

void CameraController::Describe(engine::Fields& f) {
    f("MainCamera", MainCamera)("Sensitivity", Sensitivity)("LimitX", LimitX)("LimitY", LimitY)(
        "orthoZoomSpeed", orthoZoomSpeed);
}

}  // namespace Kazven
