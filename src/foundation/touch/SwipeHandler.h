#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/routines/Event.h"

namespace Kazven::Action {

// Tells a template when the first finger swipes to a side over free ground. Lengths are screen units.
class SwipeHandler final : public engine::Component {
public:
    engine::Event<> OnStartSwipe;
    engine::Event<float> OnSwipe;    // how far to the right so far
    engine::Event<bool> OnEndSwipe;  // true: to the left
    engine::Event<> OnRelase;        // the finger went up without a swipe

    float MinSwipeDistX = 3;    // a swipe goes further
    float MinSwipeDistY = 100;  // kept in templates; no rule asks for it
    bool Swipable = true;

    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void OnTouchBegan();
    void OnTouchMoved();
    void OnTouchEnded();

    engine::Vec3 mStartTouchPos, mMovingTouchPos, mLastTouchPos;
    bool mSwiping = true;
};

}  // namespace Kazven::Action
