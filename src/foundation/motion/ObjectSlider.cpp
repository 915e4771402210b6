/*
 * All slides go through Slide, which notes the end to go to, stops the tween under way and then
 * sets the place at once or starts a new tween. Both ends are worked out once, from the place the
 * object has at that time. Start and Slide share hasBegun_: whichever sets it first puts the
 * object at the target, unless bStartPass is set, and Start does not undo an animated slide asked
 * for before it.
 */
#include "foundation/motion/ObjectSlider.h"

#include <utility>

#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

namespace Kazven::Action {

ENGINE_COMPONENT(ObjectSlider);

void ObjectSlider::Start() {
    // Fixes home even if the next line returns.
    CalculatePosition();
    // The flag is set also when bStartPass ends the method here, and in that case AutoPlay has no
    // effect.
    if (std::exchange(hasBegun_, true) || bStartPass) return;
    SlideToTarget(false);
    if (AutoPlay) SlideToOrg(true);
}

void ObjectSlider::OnDisable() {
    slide_.Stop();
    // A slide cut short by hiding jumps to its end, so the object does not show again halfway.
    // Before the first calculation there is no such end to jump to.
    if (AutoPlay && mIsCalculated) SetPlace(mCurrentTargetPosition);
}

// Places of a widget count from its anchors: they stay right when the window changes its shape.
engine::Vec3 ObjectSlider::Place() const {
    return GetRect() ? engine::Vec3(GetRect()->AnchoredPosition()) : GetTransform().LocalPosition();
}
void ObjectSlider::SetPlace(engine::Vec3 place) {
    if (GetRect())
        GetRect()->SetAnchoredPosition(place.XY());
    else
        GetTransform().SetLocalPosition(place);
}

// Home is where the object is when this is first needed.
void ObjectSlider::CalculatePosition() {
    // Later calls must change nothing: one made during a slide would take a place on the way for
    // home.
    if (std::exchange(mIsCalculated, true)) return;
    mOrgPosition = mCurrentTargetPosition = Place();
    mTargetPosition = mOrgPosition + PositionOffset;
}

void ObjectSlider::SlideToOrg(bool animated, std::function<void()> callback) {
    Slide(true, animated, std::move(callback));
}
void ObjectSlider::SlideToTarget(bool animated, std::function<void()> callback) {
    Slide(false, animated, std::move(callback));
}
void ObjectSlider::SlideObject(std::function<void()> completeCB) {
    // GET_IS_ORG changes when a slide is asked for, not when it arrives, so a call midway turns
    // the object round.
    Slide(!GET_IS_ORG, true, std::move(completeCB));
}
void ObjectSlider::SlideStartingPosSet() { Slide(!GET_IS_ORG, false, nullptr); }

void ObjectSlider::Slide(bool home, bool animated, std::function<void()> callback) {
    CalculatePosition();
    GET_IS_ORG = home;
    mCurrentTargetPosition = home ? mOrgPosition : mTargetPosition;
    // Comes before the place is set, which the old tween would overwrite, and before mCallback is
    // replaced, which the old tween would call on completion.
    slide_.Stop();
    if (!animated) return SetPlace(mCurrentTargetPosition);
    // Screens send their parts home before these start: they set out from the target all the same.
    if (!std::exchange(hasBegun_, true) && !bStartPass) SetPlace(mTargetPosition);
    mCallback = std::move(callback);
    StartSliding();
}

void ObjectSlider::StartSliding() {
    // A Speed of 5 makes 500 units a second, so 1000 units take 2 seconds after the delay.
    constexpr float UnitsPerSpeed = 100;
    // The same choice as in Place and SetPlace, since mCurrentTargetPosition is measured that way.
    slide_ = GetRect() ? engine::Tween::SlideTo(*GetRect(), mCurrentTargetPosition.XY())
                       : engine::Tween::MoveLocalTo(Owner(), mCurrentTargetPosition);
    // The slider may be gone when the tween completes, hence the test of the reference.
    slide_.AtSpeed(Speed * UnitsPerSpeed).Delay(Delay).Ease(EaseType).OnComplete([self = engine::Ref(*this)] {
        if (self) self->DoCallback();
    });
}

// Takes the callback out of mCallback before calling it, so that one stored during the call is
// kept.
void ObjectSlider::DoCallback() {
    // It may start the next slide.
    std::exchange(mCallback, {})();
}

void ObjectSlider::Describe(engine::Fields& f) {
    KazvenAction::Describe(f);
    // The template arguments and the cast pick the overloads that take no callback.
    f("EaseType", EaseType)("Speed", Speed)("Delay", Delay)("PositionOffset", PositionOffset)(
        "AutoPlay", AutoPlay)("bStartPass", bStartPass)
        .Operation<ObjectSlider, void, bool>("SlideToOrg", &ObjectSlider::SlideToOrg)
        .Operation<ObjectSlider, void, bool>("SlideToTarget", &ObjectSlider::SlideToTarget)
        .Operation("SlideObject", static_cast<void (ObjectSlider::*)()>(&ObjectSlider::SlideObject))
        .Operation("SlideStartingPosSet", &ObjectSlider::SlideStartingPosSet);
}

}  // namespace Kazven::Action
