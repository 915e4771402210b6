#pragma once

#include <string>

#include "combatants/bullets/BulletFlight.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/bullets/ShotSettings.h"

namespace Kazven::Ingame {

// What the template of a launcher says about its bullets.
struct LauncherSettings : ShotSettings, ColliderSettings {
    engine::Ref<BulletPool> CharacterBulletPool;

    // --- whom it hits
    std::string CollisionTag, CollisionTagShield;
    ETargetSearchType TargetSearchType = ETargetSearchType::None;
    ETargetSearchTime TargetSearchTime = ETargetSearchTime::None;

    // --- where bullets begin
    bool UseBulletRandomOffset = false;
    engine::Vec3 BulletOffsetRandomStart, BulletOffsetRandomEnd;

    // --- pace
    float ShotSpawnGap = 1;
    bool ShotSpawnGap_Random = false;
    float ShotSpawnGap_Random_Start = 0, ShotSpawnGap_Random_End = 0;

    // --- flight
    EBulletMovement BulletMovement = EBulletMovement::None;
    bool IsBulletAddRotate = false;
    float BulletAddRotateStartTime = 0, BulletAddRotate = 0, BulletAddRotateLimit = 0;
    float BulletRotateAngle = 0;  // of homing ones, degrees a step
    float HomingDelay = 0, HomingOffTime = -1, HomingAccel = 0;
    bool HomingTogether = false;  // all of a burst at the same moment
    bool UseDefaultHomingTarget = false;
    BezierPoints Points;
    float BezierAccelDelay = 0;

    // --- end
    bool Penetration = false;
    float PenetrationOffTime = -1;
    bool MultipleHit = false;
    float MultipleHitInterval = 0.1f, MultipleHitSpeedRate = 1;
    bool useExplosion = false;
    std::string strVfxExplosion;
    float ExplosionSizeRadius = 0, ExplosionSizeHeight = 0;

    std::string HitEffectName;
    bool UseDerivedBullet = false;
    engine::Ref<engine::SceneObject> DerivedBulletLauncherTemplate;
    engine::Ref<BulletPool> DerivedBulletPool;

    // --- for Describe: what all launchers have, and what only some of them do
    void DescribeBullets(engine::Fields& f);
    void DescribeRandomOffset(engine::Fields& f);
    void DescribeRandomGap(engine::Fields& f);
    void DescribeTurning(engine::Fields& f);
    void DescribeExplosion(engine::Fields& f);
    void DescribeDerivedBullets(engine::Fields& f);
};

}  // namespace Kazven::Ingame
