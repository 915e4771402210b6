#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace engine {
class Skeleton;
}

namespace Kazven::Ingame {

// A character that strolls about in a rectangle around its parent, rests, and stumbles now and then.
class Walkable final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> Owner;  // who moves
    engine::Ref<engine::Skeleton> RefSkeleton;
    std::string IdleAnimationKey = "Idle";
    std::string WalkingAnimationKey = "walk", TripAnimationKey = "trip";  // numbered: walk01, walk02 …
    float SecondsToWait = 5;  // between walks, up to twice as long

    void PrepareWalking(float boundX, float boundZ);
    void StratWalking();
    void StopWalking();
    static std::string GetAniName(const std::string& aniKey, int aniCount);

    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Wander();
    engine::Task<> Walk();

    float pause_ = 0;
    float mBoundX = 0, mBoundZ = 0;
    int mWalkAniCount = 0, mTripAniCount = 0;
    engine::Routine mWalkRoutine;
};

}  // namespace Kazven::Ingame
