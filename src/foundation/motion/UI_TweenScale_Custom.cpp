/*
 * A routine steps a time along animCurve each frame and writes the curve's value as the scale. The
 * values are the scale itself and not factors of initScale, which serves as the scale to begin
 * from and to go back to.
 */
#include "foundation/motion/UI_TweenScale_Custom.h"

#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"

namespace Kazven {

ENGINE_COMPONENT(UI_TweenScale_Custom);

void UI_TweenScale_Custom::Awake() { initScale = GetTransform().LocalScale(); }

void UI_TweenScale_Custom::OnEnable() {
    if (playEnable) Play();
}

void UI_TweenScale_Custom::Play() {
    // animCurve is needed either way, as its length sets the time for both axes.
    bool hasCurves = !animCurve.Keys.empty() && (isUniform || !animCurveY.Keys.empty());
    if (hasCurves) StartRoutine(Tween());
}

void UI_TweenScale_Custom::ResetTween() {
    // Stopped first, or the routine could write another scale over the restored one.
    StopAllRoutines();
    GetTransform().SetLocalScale(initScale);
}

engine::Task<> UI_TweenScale_Custom::Tween() {
    GetTransform().SetLocalScale(initScale);
    float time = 0, length = animCurve.Length();
    while (time < length || isLoop) {
        time += speed * engine::Time::Delta();
        // Goes back to 0 before the loop condition is tested, so a curve with a length repeats
        // whatever isLoop says. What exceeds the length is dropped: with a length of 1, 1.03
        // becomes 0, not 0.03.
        if (time >= length) time = 0;
        float x = animCurve.Evaluate(time);
        engine::Vec3 scale =
            isUniform ? engine::Vec3(x, x, x) : engine::Vec3(x, animCurveY.Evaluate(time), 1);
        GetTransform().SetLocalScale(scale);
        co_await engine::NextFrame();
    }
}

void UI_TweenScale_Custom::Describe(engine::Fields& f) {
    f("animCurve", animCurve)("animCurveY", animCurveY)("speed", speed)("isLoop", isLoop)(
        "playEnable", playEnable)("isUniform", isUniform)
        .Operation("Play", &UI_TweenScale_Custom::Play)
        .Operation("ResetTween", &UI_TweenScale_Custom::ResetTween);
}

}  // namespace Kazven
