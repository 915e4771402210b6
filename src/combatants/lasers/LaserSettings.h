#pragma once

#include <string>
#include <vector>

#include "combatants/bullets/BulletPool.h"
#include "combatants/bullets/ShotSettings.h"

namespace Kazven::Ingame {

// What the template of a laser launcher says. Times are battle seconds; -1 means none, or without end.
struct LaserSettings : ColliderSettings {
    // --- the beam
    engine::Ref<engine::SceneObject> LaserTemplate;
    engine::Ref<engine::SceneObject> FirePoint;     // where it begins; it looks along its right
    engine::Ref<engine::SceneObject> BeamEndPoint;  // keeps what marks its end; without one, the fire point
    engine::Vec3 LaserScale{1, 1, 1};
    float LaserWidth = 0.5f;
    bool AlwaysOnStartVFX = false, FacingLeft = false;

    // --- whom it strikes
    std::vector<std::string> TargetLayer;
    std::string CollisionTag, CollisionTagShield;
    bool Penetration = false;
    bool Homing = false;  // follows a target that is not further away than `HomingMagnitude`
    float HomingMagnitude = 50;
    ETargetSearchType TargetSearchType = ETargetSearchType::Close;

    // --- pace
    float LaserCreateDelay = -1;
    float LaserDuration = -1;
    float ShotSpawnGap = 0.2f;  // between hits

    // --- its hits: bullets that nobody sees
    engine::Ref<BulletPool> CharacterBulletPool;
    float DamageRate = 1;
    float BulletSpeed = 50;
    float PenetrationOffTime = -1;
    float DestroyHomingLaserTime = -1;  // of those that follow a target
    std::string HitEffectName;

    void DescribeLaser(engine::Fields& f);
};

}  // namespace Kazven::Ingame
