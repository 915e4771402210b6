#pragma once

#include <string>
#include <vector>

#include "combatants/bullets/BulletFlight.h"
#include "combatants/bullets/BulletPool.h"
#include "engine/draw/Sprite.h"

namespace Kazven::Ingame {

// What the template of a launcher says about its bullets. Times are battle seconds; -1 means none. Lists hold an
// entry for each bullet of a burst, or nothing.
struct LauncherSettings {
    engine::Ref<BulletPool> CharacterBulletPool;
    bool FacingLeft = false;

    // --- look
    bool Invisible = false;
    EBulletResType BulletResType = EBulletResType::Sprite;
    engine::Sprite BulletSprite;
    engine::Ref<engine::SceneObject> BulletVFXTemplate;
    engine::Vec3 BulletResScale{1, 1, 1};
    float BulletScaleUpSpeed = 0;

    // --- whom it hits, and how hard
    std::string CollisionTag, CollisionTagShield;
    float BulletColliderSize_Radius = 0.5f, BulletColliderSize_Height = 1;
    engine::Vec2 BulletColliderCenter;
    int BulletColliderDirection = 0;  // 0 a circle, 1 across its flight, 2 along it
    float DamageRate = 1;
    ETargetSearchType TargetSearchType = ETargetSearchType::None;
    ETargetSearchTime TargetSearchTime = ETargetSearchTime::None;

    // --- where bullets begin
    engine::Vec3 BulletOffset;
    std::vector<engine::Vec3> BulletOffsetList;
    bool UseBulletRandomOffset = false;
    engine::Vec3 BulletOffsetRandomStart, BulletOffsetRandomEnd;
    float BulletDegree = 0, BulletDegreeInterval = 0;
    std::vector<float> BulletDegreeList;
    bool UseBulletRandomDegree = false;
    float BulletDegreeRandomStart = 0, BulletDegreeRandomEnd = 0;

    // --- pace
    float ShotSpawnGap = 1;
    bool ShotSpawnGap_Random = false;
    float ShotSpawnGap_Random_Start = 0, ShotSpawnGap_Random_End = 0;
    float BulletCreateDelay = 0;
    int BulletCount = 1;
    float BulletInterval = 0;

    // --- flight
    EBulletMovement BulletMovement = EBulletMovement::None;
    float BulletSpeed = 0, BulletHighestSpeed = -1, BulletLowestSpeed = -1;
    float BulletAccel = 0, BulletAccelDelay = 0;
    bool IsBulletAddRotate = false;
    float BulletAddRotateStartTime = 0, BulletAddRotate = 0, BulletAddRotateLimit = 0;
    float BulletRotateAngle = 0;  // of homing ones, degrees a step
    float HomingDelay = 0, HomingOffTime = -1, HomingAccel = 0;
    bool HomingTogether = false;  // all of a burst at the same moment
    bool UseDefaultHomingTarget = false;
    BezierPoints Points;
    float BezierAccelDelay = 0;

    // --- end
    float BulletDestroyTime = -1;
    int BulletDestroyCount = 0;
    bool Penetration = false;
    float PenetrationOffTime = -1;
    bool MultipleHit = false;
    float MultipleHitInterval = 0.1f, MultipleHitSpeedRate = 1;
    bool useExplosion = false;
    std::string strVfxExplosion;
    float ExplosionSizeRadius = 0, ExplosionSizeHeight = 0;

    std::string FireEffectName, HitEffectName;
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
