#include "combatants/units/Walkable.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Walkable);

namespace {

constexpr float LongestStart = 5;                  // seconds until the first walk
constexpr float SlowestWalk = 0.5f, Pace = 0.05f;  // units a second, and the steps between the speeds
constexpr int Speeds = 10;
constexpr int TripsInNine = 3;

}  // namespace

void Walkable::Describe(engine::Fields& f) {
    f("Owner", Owner)("RefSkeleton", RefSkeleton)("IdleAnimationKey", IdleAnimationKey);
    f("WalkingAnimationKey", WalkingAnimationKey)("TripAnimationKey", TripAnimationKey);
    f("SecondsToWait", SecondsToWait);
}

void Walkable::PrepareWalking(float boundX, float boundZ) {
    pause_ = engine::Random::Range(SecondsToWait, 2 * SecondsToWait);
    mBoundX = boundX;
    mBoundZ = boundZ;
    for (const auto& animation : RefSkeleton->Data->Animations())
        if (animation.Name.find(WalkingAnimationKey) != std::string::npos)
            ++mWalkAniCount;
        else if (animation.Name.find(TripAnimationKey) != std::string::npos)
            ++mTripAniCount;
}
void Walkable::StratWalking() {
    StopWalking();
    mWalkRoutine = StartRoutine(Wander());
}
void Walkable::StopWalking() {
    mWalkRoutine.Stop();
    engine::Tween::StopAll(*Owner);
    RefSkeleton->Queue(IdleAnimationKey, true);
}

// The last one is never drawn, unless it is the only one.
std::string Walkable::GetAniName(const std::string& aniKey, int aniCount) {
    if (aniCount <= 0) return aniKey;
    int number = engine::Random::Range(1, std::max(aniCount, 2));
    return aniKey + (number < 10 ? "0" : "") + std::to_string(number);
}

engine::Task<> Walkable::Wander() {
    co_await engine::Seconds(static_cast<double>(engine::Random::Range(0.0f, LongestStart)));
    for (;;) {
        co_await engine::Seconds(static_cast<double>(pause_));
        co_await Walk();
    }
}
engine::Task<> Walkable::Walk() {
    engine::Vec3 to = Owner->GetTransform().LocalPosition();
    float from = to.x;
    to.x = engine::Random::Range(-mBoundX / 2, mBoundX / 2);
    to.y = engine::Random::Range(-mBoundZ / 2, mBoundZ / 2);
    RefSkeleton->FlipX = to.x > from;
    RefSkeleton->Play(GetAniName(WalkingAnimationKey, mWalkAniCount), true);
    float speed = SlowestWalk + Pace * static_cast<float>(engine::Random::Range(0, Speeds));
    engine::Tween walk = engine::Tween::MoveLocalTo(*Owner, to).AtSpeed(speed).Ease(engine::Ease::Linear);
    while (walk.IsRunning()) co_await engine::NextFrame();
    if (mTripAniCount > 0 && engine::Random::Range(1, 10) <= TripsInNine)
        RefSkeleton->Play(GetAniName(TripAnimationKey, mTripAniCount), false);
    RefSkeleton->Queue(IdleAnimationKey, true);
}

}  // namespace Kazven::Ingame
