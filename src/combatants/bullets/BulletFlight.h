#pragma once

#include <cstdint>

#include "combatants/bullets/BulletEnums.h"
#include "engine/math/Vec.h"
#include "engine/objects/Object.h"
#include "engine/objects/SceneObject.h"

namespace Kazven::Ingame {

class Bullet;
class CharacterBehaviour;

// Where a curve bends: a place, or with a second one any place between the two. All from where the bullet
// begins; (0, 0) leaves it open.
struct BezierPoints {
    engine::Vec2 Point_1, Random_Point_1, Point_2, Random_Point_2, Point_End, Random_Point_End;
};

// Carries a bullet along a cubic curve, then straight on.
struct BulletComponentBezier {
    bool IsActive = false;
    float BulletSpeed = 0, AccelDelay = 0;
    bool IsFacingLeft = false;

    void Calculate(const Bullet& bullet, BezierPoints points);
    void UpdateBullet(Bullet& bullet, float timer, float dt);

private:
    engine::Vec3 mP1, mP2, mP3, mP4, mLastDir;
    float mDistance = 0;
};

// Steers a bullet towards its target.
struct BulletComponentHoming {
    bool IsActive = false;
    bool UseDefaultTarget = false;
    engine::Ref<engine::SceneObject> Target;  // a unit, or the place where bullets without one fly to
    float BulletSpeed = 0, HomingAccel = 0;
    float RotateAngle = 0;                      // degrees a step
    float HomingDelay = 0, HomingOffTime = -1;  // seconds
    ETargetSearchType TargetSearchType = ETargetSearchType::None;
    ETargetSearchTime TargetSearchTime = ETargetSearchTime::None;

    // False when the bullet has to fly on by itself.
    bool UpdateBullet(Bullet& bullet, float timer, float dt);

private:
    void Search(const Bullet& bullet);
    // False when there is nothing to fly to, for now or for good.
    bool ChooseTarget(const Bullet& bullet);
    engine::Vec3 Turn(const Bullet& bullet, engine::Vec3 wanted) const;

    bool mUsingDefaultTarget = false;
};

}  // namespace Kazven::Ingame
