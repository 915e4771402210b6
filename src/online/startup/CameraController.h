#pragma once

#include "engine/draw/Camera.h"
#include "engine/objects/Component.h"
#include "engine/ui/Layout.h"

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

// Fits the cells of a grid to the size that it really got, once.
class DynamicGrid : public engine::Component {
public:
    void Start() override;

protected:
    explicit DynamicGrid(engine::Vec2 baseSize) : baseSize(baseSize) {}

private:
    engine::Vec2 baseSize;  // of the grid for which the cells were made
};
class DynamicGridLand final : public DynamicGrid {
public:
    DynamicGridLand() : DynamicGrid({1180, 420}) {}
};
class DynamicGridPotrait final : public DynamicGrid {
public:
    DynamicGridPotrait() : DynamicGrid({620, 830}) {}
};

}  // namespace Kazven
