/*
 * Follows the first touch through its phases and reports a swipe by events. mSwiping ties the
 * phases together: it is set when a touch begins and cleared when it ends, and moves or ends
 * without it raise nothing.
 */
#include "foundation/touch/SwipeHandler.h"

#include <cmath>

#include "engine/input/Input.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Pointer.h"

namespace Kazven::Action {

ENGINE_COMPONENT(SwipeHandler);

void SwipeHandler::Update() {
    const auto& touches = engine::Get<engine::Input>().Touches();
    if (!Swipable || touches.empty()) return;
    engine::Touch touch = touches.front();
    // Asked in each phase, so a swipe is followed only where the finger is over no object.
    if (engine::Get<engine::Pointers>().ObjectAt(touch.position)) return;
    if (touch.phase == engine::TouchPhase::Began) {
        mStartTouchPos = touch.position;
        OnTouchBegan();
    } else if (touch.phase == engine::TouchPhase::Moved) {
        mMovingTouchPos = touch.position;
        OnTouchMoved();
    } else if (touch.phase == engine::TouchPhase::Ended) {
        mLastTouchPos = touch.position;
        OnTouchEnded();
    }
}

void SwipeHandler::OnTouchBegan() {
    mSwiping = true;
    OnStartSwipe();
}

void SwipeHandler::OnTouchMoved() {
    // The signed distance from where the touch began, not from the last frame.
    if (mSwiping) OnSwipe(mMovingTouchPos.x - mStartTouchPos.x);
}

void SwipeHandler::OnTouchEnded() {
    // Reached without a beginning when the touch began over an object and ended beside it.
    if (!mSwiping) return;
    mSwiping = false;
    engine::Vec3 way = mLastTouchPos - mStartTouchPos;
    float sideways = std::fabs(way.x);
    // With a MinSwipeDistX of 50, a way of (-80, 30) raises OnEndSwipe with true and (80, 30) with
    // false; (80, 90) is too steep and (40, 10) too short, so both raise OnRelase.
    if (sideways > std::fabs(way.y) && sideways > MinSwipeDistX)
        OnEndSwipe(way.x < 0);
    else
        OnRelase();
}

void SwipeHandler::Describe(engine::Fields& f) {
    f("OnStartSwipe", OnStartSwipe)("OnSwipe", OnSwipe)("OnEndSwipe", OnEndSwipe)("OnRelase", OnRelase)(
        "MinSwipeDistX", MinSwipeDistX)("MinSwipeDistY", MinSwipeDistY)("Swipable", Swipable);
}

}  // namespace Kazven::Action
