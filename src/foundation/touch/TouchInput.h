#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven::Core {

// Follows the first finger on the screen for a derived class. Its owner steps it once a frame. Positions are
// screen units.
class TouchInput : public engine::Component {
public:
    void UpdateTouch();

protected:
    virtual void OnTouchBegan() = 0;
    virtual void OnTouchMoved() = 0;
    virtual void OnTouchEnded() = 0;  // also when the system takes the touch away

    engine::Vec3 mStartTouchPos, mMovingTouchPos, mLastTouchPos;
    bool isTouchStart = false;  // a finger is down
    bool isTouchMove = false;   // and has moved
};

}  // namespace Kazven::Core
