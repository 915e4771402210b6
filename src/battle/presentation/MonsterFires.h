#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/routines/Task.h"
#include "engine/skeleton/Skeleton.h"

namespace Kazven::Ingame {

// A burst of fire that plays once and fades away, at the speed of the battle.
class kzDrago_Fire final : public engine::Component {
public:
    engine::Ref<engine::Skeleton> skeleton;
    engine::Ref<engine::Animator> animator;
    float alpha = 0.5f;
    float desolveT = 1;  // battle seconds

    void EventDesolve();
    void SetScale();

    void OnEnable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> _Desolve();
};

// A fire that fades in, burns until it is told to go, and fades out.
class kzLivingarmor_Fire final : public engine::Component {
public:
    engine::Ref<engine::SpriteRenderer> refRenderer;
    engine::Ref<engine::Animator> refAnim;
    float appearTime = 1;  // battle seconds of each fade

    void Desolve();

    void OnEnable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Fade(float from, float to, const char* state);
};

}  // namespace Kazven::Ingame
