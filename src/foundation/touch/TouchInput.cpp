#include "foundation/touch/TouchInput.h"

#include "engine/input/Input.h"

namespace Kazven::Core {

void TouchInput::UpdateTouch() {
    const auto& touches = engine::Get<engine::Input>().Touches();
    if (touches.empty()) return;
    engine::Vec3 position = touches.front().position;
    switch (touches.front().phase) {
        case engine::TouchPhase::Began:
            mStartTouchPos = position;
            isTouchStart = true;
            return OnTouchBegan();
        case engine::TouchPhase::Moved:
            mMovingTouchPos = position;
            isTouchMove = true;
            return OnTouchMoved();
        case engine::TouchPhase::Ended:
        case engine::TouchPhase::Canceled:
            mLastTouchPos = position;
            isTouchStart = isTouchMove = false;
            return OnTouchEnded();
        case engine::TouchPhase::Stationary: return;
    }
}

}  // namespace Kazven::Core
