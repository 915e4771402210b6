#include "combatants/bullets/SkillBulletLauncher.h"

#include "combatants/bullets/Bullet.h"
#include "combatants/bullets/DerivedLauncher.h"
#include "combatants/damage/Damager.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/templates/Fields.h"
#include "stats/characters/CharacterSkill.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(SkillBulletLauncher);

void SkillBulletLauncher::Describe(engine::Fields& f) {
    DescribeBullets(f);
    DescribeRandomOffset(f);
    DescribeTurning(f);
    DescribeExplosion(f);
    DescribeDerivedBullets(f);
    DescribePreview(f);
    f("NotUseOwnerPos_X", NotUseOwnerPos_X)("NotUseOwnerPos_Y", NotUseOwnerPos_Y);
    f("UseBlackHole", UseBlackHole)("BlackHolePower", BlackHolePower);
    f("IgnoreBlackHoleMoveAxis_X", IgnoreBlackHoleMoveAxis_X);
    f("IgnoreBlackHoleMoveAxis_Y", IgnoreBlackHoleMoveAxis_Y);
}
void SkillBulletLauncher::Awake() {
    BulletShooter::Awake();
    MakePreview(Owner());
}

float SkillBulletLauncher::GetDamage() const {
    return RefSkillInfo ? RefSkillInfo->Damage() * DamageRate : 0;
}
void SkillBulletLauncher::SetOwner(CharacterBehaviour& ownerBh) { OwnerBh = ownerBh; }

void SkillBulletLauncher::StartFire() {
    if (RefSkillInfo && OwnerBh) BuffManager::Instance()->InflictSelfBuffs(*OwnerBh, *RefSkillInfo);
    if (Enabled()) StartRoutine(Burst(1));
}

engine::Vec3 SkillBulletLauncher::Origin() const {
    engine::Vec3 place = GetTransform().Position();
    return {NotUseOwnerPos_X ? 0 : place.x, NotUseOwnerPos_Y ? 0 : place.y};
}
engine::SceneObject* SkillBulletLauncher::FireEffectParent() const {
    return NotUseOwnerPos_X || NotUseOwnerPos_Y ? nullptr : &Owner();
}
void SkillBulletLauncher::Finish(Bullet& bullet) {
    bullet.RefDamager->RefSkillInfo = RefSkillInfo;
    if (!UseBlackHole) return;
    bullet.BlackHole = true;
    bullet.BlackHolePower = BlackHolePower;
    bullet.IgnoreBlackHoleMoveAxis_X = IgnoreBlackHoleMoveAxis_X;
    bullet.IgnoreBlackHoleMoveAxis_Y = IgnoreBlackHoleMoveAxis_Y;
}
void SkillBulletLauncher::SetUpDerived(DerivedLauncher& launcher) {
    launcher.RefSkillInfo = RefSkillInfo;
    launcher.UseCustomDamage = true;
    launcher.CustomDamage = GetDamage();
}

}  // namespace Kazven::Ingame
