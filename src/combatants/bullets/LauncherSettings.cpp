#include "combatants/bullets/LauncherSettings.h"

#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

void LauncherSettings::DescribeBullets(engine::Fields& f) {
    DescribeShots(f);
    DescribeCollider(f);
    f("CharacterBulletPool", CharacterBulletPool)("CollisionTag", CollisionTag);
    f("CollisionTagShield", CollisionTagShield)("TargetSearchType", TargetSearchType);
    f("TargetSearchTime", TargetSearchTime)("ShotSpawnGap", ShotSpawnGap);

    f("BulletMovement", BulletMovement)("BulletRotateAngle", BulletRotateAngle);
    f("HomingDelay", HomingDelay)("HomingOffTime", HomingOffTime)("HomingAccel", HomingAccel);
    f("HomingTogether", HomingTogether)("UseDefaultHomingTarget", UseDefaultHomingTarget);
    f("Point_1", Points.Point_1)("Random_Point_1", Points.Random_Point_1);
    f("Point_2", Points.Point_2)("Random_Point_2", Points.Random_Point_2);
    f("Point_End", Points.Point_End)("Random_Point_End", Points.Random_Point_End);
    f("BezierAccelDelay", BezierAccelDelay);

    f("Penetration", Penetration)("PenetrationOffTime", PenetrationOffTime)("MultipleHit", MultipleHit);
    f("MultipleHitInterval", MultipleHitInterval)("MultipleHitSpeedRate", MultipleHitSpeedRate);
    f("HitEffectName", HitEffectName);
}
void LauncherSettings::DescribeRandomOffset(engine::Fields& f) {
    f("UseBulletRandomOffset", UseBulletRandomOffset)("BulletOffsetRandomStart", BulletOffsetRandomStart);
    f("BulletOffsetRandomEnd", BulletOffsetRandomEnd);
}
void LauncherSettings::DescribeRandomGap(engine::Fields& f) {
    f("ShotSpawnGap_Random", ShotSpawnGap_Random)("ShotSpawnGap_Random_Start", ShotSpawnGap_Random_Start);
    f("ShotSpawnGap_Random_End", ShotSpawnGap_Random_End);
}
void LauncherSettings::DescribeTurning(engine::Fields& f) {
    f("IsBulletAddRotate", IsBulletAddRotate)("BulletAddRotateStartTime", BulletAddRotateStartTime);
    f("BulletAddRotate", BulletAddRotate)("BulletAddRotateLimit", BulletAddRotateLimit);
}
void LauncherSettings::DescribeExplosion(engine::Fields& f) {
    f("useExplosion", useExplosion)("strVfxExplosion", strVfxExplosion);
    f("ExplosionSizeRadius", ExplosionSizeRadius)("ExplosionSizeHeight", ExplosionSizeHeight);
}
void LauncherSettings::DescribeDerivedBullets(engine::Fields& f) {
    f("UseDerivedBullet", UseDerivedBullet)("DerivedBulletLauncherTemplate", DerivedBulletLauncherTemplate);
    f("DerivedBulletPool", DerivedBulletPool);
}

}  // namespace Kazven::Ingame
