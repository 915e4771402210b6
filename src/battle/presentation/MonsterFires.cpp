#include "battle/presentation/MonsterFires.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/SkeletonCustomExtension.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(kzDrago_Fire);
ENGINE_COMPONENT(kzLivingarmor_Fire);

namespace {

float Speed() { return GameManager::Instance()->GameSpeed; }

}  // namespace

void kzDrago_Fire::Describe(engine::Fields& f) {
    f("skeleton", skeleton)("animator", animator)("alpha", alpha)("desolveT", desolveT);
    f.Operation("EventDesolve", &kzDrago_Fire::EventDesolve).Operation("SetScale", &kzDrago_Fire::SetScale);
}
void kzDrago_Fire::OnEnable() {
    if (skeleton) {
        skeleton->Color = {1, 1, 1, alpha};
        SkeletonCustomExtension::SetAnimationChecked(skeleton.get(), "Skill", false);
        skeleton->TimeScale = Speed();
    }
    if (!animator) return;
    animator->Play("start");
    animator->Speed = Speed();
}
void kzDrago_Fire::EventDesolve() {
    if (!skeleton) return;
    SkeletonCustomExtension::SetAnimationChecked(skeleton.get(), "Idle", false);
    skeleton->TimeScale = Speed();
    StartRoutine(_Desolve());
}
void kzDrago_Fire::SetScale() {
    if (skeleton) skeleton->TimeScale = Speed() * 0.8f;
}
engine::Task<> kzDrago_Fire::_Desolve() {
    for (float t = 0; t < desolveT; t += engine::Time::Delta() * Speed()) {
        skeleton->Color.a = alpha * (1 - t / desolveT);
        co_await engine::NextFrame();
    }
    skeleton->Color.a = 0;
}

void kzLivingarmor_Fire::Describe(engine::Fields& f) {
    f("refRenderer", refRenderer)("refAnim", refAnim)("appearTime", appearTime);
    f.Operation("Desolve", &kzLivingarmor_Fire::Desolve);
}
void kzLivingarmor_Fire::OnEnable() {
    if (refAnim) refAnim->Play("Init");
    StartRoutine(Fade(0, 1, "Start"));
}
void kzLivingarmor_Fire::Desolve() {
    if (refAnim) refAnim->Play("Loop");
    StartRoutine(Fade(1, 0, "End"));
}
engine::Task<> kzLivingarmor_Fire::Fade(float from, float to, const char* state) {
    for (float t = 0; t < appearTime; t += engine::Time::Delta() * Speed()) {
        if (refRenderer) refRenderer->Color.a = from + (to - from) * t / appearTime;
        co_await engine::NextFrame();
    }
    if (refRenderer) refRenderer->Color.a = to;
    if (refAnim) refAnim->Play(state);
}

}  // namespace Kazven::Ingame
