#pragma once

#include "engine/draw/Camera.h"
#include "engine/objects/Component.h"

namespace Kazven {

// Lets the player zoom with two fingers. The nearer the view, the further the camera may go.
class CameraController : public engine::Component {
public:
    engine::Ref<engine::Camera> MainCamera;
    float Sensitivity = 0.01f;      // world units for a reference pixel of dragging
    float LimitX = 20, LimitY = 5;  // world units from the start, as the view is then
    float orthoZoomSpeed = 0.5f;    // of the half height, for a reference pixel between the fingers

    void Start() override;
    void LateUpdate() override;
    void DragCamera();
    void Describe(engine::Fields& f) override;

private:
    void PinchToZoom();
    void KeepInBounds();

    engine::Vec2 mTouchPosition, mStartCameraPosition;  // when a drag began
    engine::Vec2 mInitialCameraPosition;
    float initialHalfHeight_ = 0;
    bool mIsMoved = false;
};

}  // namespace Kazven
