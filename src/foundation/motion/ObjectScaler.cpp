/*
 * Sets the scale at once or lets a routine approach it frame by frame. Awake takes the scale of
 * the template, which ScaleToOrg returns to and the bounces swing around.
 */
#include "foundation/motion/ObjectScaler.h"

#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/motion/Approach.h"

namespace Kazven::Action {

ENGINE_COMPONENT(ObjectScaler);

void ObjectScaler::Awake() { mOrgScale = GetTransform().LocalScale(); }

void ObjectScaler::ScaleTo(engine::Vec3 scale, bool animated) {
    // Needed for the change at once, too: a routine still running would overwrite the scale on its
    // next frame.
    StopRoutine(mCoroutine);
    if (!animated) return GetTransform().SetLocalScale(scale);
    mCoroutine = StartRoutine(Scale(scale));
}

engine::Task<> ObjectScaler::Scale(engine::Vec3 target) {
    constexpr float Arrived = 0.05f;
    constexpr float BounceRates[] = {1.05f, 0.95f, 1.025f, 0.975f, 1};
    size_t bounces = 0;
    // The first overshoot is measured from the scale asked for.
    if (Bounce) target = target * BounceRates[bounces++];
    while (true) {
        engine::Vec3 scale = Approach(GetTransform().LocalScale(), target, Speed);
        GetTransform().SetLocalScale(scale);
        if (engine::Distance(scale, target) < Arrived) {
            // Closes the last gap, less than Arrived, so the scale ends exactly on the target.
            if (!Bounce) GetTransform().SetLocalScale(target);
            if (!Bounce || bounces == std::size(BounceRates)) co_return;
            // Later targets come from mOrgScale: at 1, they are 0.95, 1.025, 0.975 and 1. With all
            // five rates used, the check above ends the routine.
            target = mOrgScale * BounceRates[bounces++];
        }
        co_await engine::NextFrame();
    }
}

void ObjectScaler::Describe(engine::Fields& f) {
    f("Speed", Speed)("TargetScale", TargetScale)("Bounce", Bounce)
        .Operation("ScaleToOrg", &ObjectScaler::ScaleToOrg)
        .Operation("ScaleToTarget", &ObjectScaler::ScaleToTarget);
}

}  // namespace Kazven::Action
