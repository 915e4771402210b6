#include "combatants/bullets/ShotSettings.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"

namespace Kazven::Ingame {

void LookSettings::DescribeLook(engine::Fields& f) {
    f("Invisible", Invisible)("BulletResType", BulletResType)("BulletSprite", BulletSprite);
    f("BulletVFXTemplate", BulletVFXTemplate)("BulletResScale", BulletResScale);
}

void ColliderSettings::SetUp(engine::CapsuleCollider& collider) const {
    collider.Radius = BulletColliderSize_Radius;
    collider.Height = BulletColliderSize_Height;
    collider.Center = BulletColliderCenter;
    collider.Axis = static_cast<engine::CapsuleAxis>(BulletColliderDirection);
}
void ColliderSettings::DescribeCollider(engine::Fields& f) {
    f("BulletColliderSize_Radius", BulletColliderSize_Radius);
    f("BulletColliderSize_Height", BulletColliderSize_Height)("BulletColliderCenter", BulletColliderCenter);
    f("BulletColliderDirection", BulletColliderDirection);
}

void ShotSettings::DescribeShots(engine::Fields& f) {
    DescribeLook(f);
    f("FacingLeft", FacingLeft)("DamageRate", DamageRate)("BulletCreateDelay", BulletCreateDelay);
    f("BulletCount", BulletCount)("BulletInterval", BulletInterval);

    f("BulletOffset", BulletOffset)("BulletOffsetList", BulletOffsetList);
    f("BulletDegree", BulletDegree)("BulletDegreeInterval", BulletDegreeInterval);
    f("BulletDegreeList", BulletDegreeList)("UseBulletRandomDegree", UseBulletRandomDegree);
    f("BulletDegreeRandomStart", BulletDegreeRandomStart)("BulletDegreeRandomEnd", BulletDegreeRandomEnd);

    f("BulletSpeed", BulletSpeed)("BulletHighestSpeed", BulletHighestSpeed);
    f("BulletLowestSpeed", BulletLowestSpeed)("BulletAccel", BulletAccel);
    f("BulletAccelDelay", BulletAccelDelay)("BulletScaleUpSpeed", BulletScaleUpSpeed);
    f("BulletDestroyTime", BulletDestroyTime)("BulletDestroyCount", BulletDestroyCount);
    f("FireEffectName", FireEffectName);
}

float ShotSettings::Angle(size_t i) const {
    if (UseBulletRandomDegree) {
        auto [least, most] = std::minmax(BulletDegreeRandomStart, BulletDegreeRandomEnd);
        return engine::Random::Range(least, most);
    }
    if (!BulletDegreeList.empty()) return BulletDegreeList.at(i);
    return BulletDegree + BulletDegreeInterval * static_cast<float>(i);
}
engine::Vec3 ShotSettings::Offset(size_t i) const {
    return BulletOffsetList.empty() ? BulletOffset : BulletOffsetList.at(i);
}
void ShotSettings::Face(bool left) {
    if (left == FacingLeft) return;
    FacingLeft = left;
    BulletOffset.x = -BulletOffset.x;
    for (engine::Vec3& offset : BulletOffsetList) offset.x = -offset.x;
}

}  // namespace Kazven::Ingame
