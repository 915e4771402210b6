#pragma once

#include <functional>

#include "engine/math/Vec.h"
#include "engine/motion/Tween.h"
#include "engine/routines/Callback.h"
#include "foundation/motion/KazvenAction.h"

namespace Kazven::Action {

// Slides its object between its home, where the template put it, and a target beside it.
class ObjectSlider final : public KazvenAction {
public:
    engine::Ease EaseType = engine::Ease::OutQuad;
    float Speed = 0;              // hundreds of units a second
    float Delay = 0;              // seconds before every slide
    engine::Vec3 PositionOffset;  // from home to the target
    bool AutoPlay = false;        // slides home at the start
    bool bStartPass = false;      // stays where it is at the start, else it begins at the target

    bool GET_IS_ORG = true;  // it is at home, or on its way there

    void Ready() override { SlideToTarget(false); }
    void Play() override { SlideToOrg(true); }
    void Rewind() override { SlideToTarget(true); }

    // Not animated: it is there at once, and nobody is called. A slide that is stopped on its way does not
    // call back either.
    void SlideToOrg(bool animated) { SlideToOrg(animated, nullptr); }
    void SlideToOrg(bool animated, std::function<void()> callback);
    void SlideToTarget(bool animated) { SlideToTarget(animated, nullptr); }
    void SlideToTarget(bool animated, std::function<void()> callback);
    // To the other end.
    void SlideObject() { SlideObject(nullptr); }
    void SlideObject(std::function<void()> completeCB);
    void SlideStartingPosSet();  // the same at once

    void Start() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Vec3 Place() const;
    void SetPlace(engine::Vec3 place);
    void CalculatePosition();
    void Slide(bool home, bool animated, std::function<void()> callback);
    void StartSliding();
    void DoCallback();

    engine::Vec3 mOrgPosition, mTargetPosition, mCurrentTargetPosition;
    bool mIsCalculated = false;
    bool hasBegun_ = false;  // it has started, or slid before its start
    engine::Callback<void()> mCallback;
    engine::Tween slide_;
};

}  // namespace Kazven::Action
