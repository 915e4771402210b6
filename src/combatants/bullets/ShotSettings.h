#pragma once

#include <vector>

#include "combatants/bullets/BulletEnums.h"
#include "engine/draw/Sprite.h"
#include "engine/math/Vec.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class CapsuleCollider;
class Fields;
}  // namespace engine

namespace Kazven::Ingame {

struct LookSettings {
    bool Invisible = false;
    EBulletResType BulletResType = EBulletResType::Sprite;
    engine::Sprite BulletSprite;
    engine::Ref<engine::SceneObject> BulletVFXTemplate;
    engine::Vec3 BulletResScale{1, 1, 1};

    void DescribeLook(engine::Fields& f);
};

// Where a bullet hits.
struct ColliderSettings {
    float BulletColliderSize_Radius = 0.5f, BulletColliderSize_Height = 1;
    engine::Vec2 BulletColliderCenter;
    int BulletColliderDirection = 0;  // 0 a circle, 1 across its flight, 2 along it

    void SetUp(engine::CapsuleCollider& collider) const;
    void DescribeCollider(engine::Fields& f);
};

// What bullets and shields have in common: a burst of so many, where each begins, how it moves and when it ends.
// Times are battle seconds; -1 means none. Lists hold an entry for each of a burst, or nothing.
struct ShotSettings : LookSettings {
    bool FacingLeft = false;
    float DamageRate = 1;

    // --- the burst
    float BulletCreateDelay = 0;
    int BulletCount = 1;
    float BulletInterval = 0;

    // --- where each begins, and its direction
    engine::Vec3 BulletOffset;
    std::vector<engine::Vec3> BulletOffsetList;
    float BulletDegree = 0, BulletDegreeInterval = 0;
    std::vector<float> BulletDegreeList;
    bool UseBulletRandomDegree = false;
    float BulletDegreeRandomStart = 0, BulletDegreeRandomEnd = 0;

    // --- its way and its end
    float BulletSpeed = 0, BulletHighestSpeed = -1, BulletLowestSpeed = -1;
    float BulletAccel = 0, BulletAccelDelay = 0;
    float BulletScaleUpSpeed = 0;
    float BulletDestroyTime = -1;
    int BulletDestroyCount = 0;

    std::string FireEffectName;

    float Angle(size_t i) const;  // degrees
    engine::Vec3 Offset(size_t i) const;
    void Face(bool left);  // mirrors the offsets

    void DescribeShots(engine::Fields& f);
};

}  // namespace Kazven::Ingame
