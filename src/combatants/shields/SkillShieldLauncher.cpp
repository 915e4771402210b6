#include "combatants/shields/SkillShieldLauncher.h"

#include <utility>

#include "battle/core/FightSeconds.h"
#include "battle/presentation/VFXController.h"
#include "combatants/bullets/HitEffects.h"
#include "combatants/damage/Damageable_Shield.h"
#include "combatants/shields/Shield.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "foundation/KZMath.h"
#include "stats/characters/CharacterSkill.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(SkillShieldLauncher);

void SkillShieldLauncher::Describe(engine::Fields& f) {
    DescribeShots(f);
    DescribePreview(f);
    f("CharacterBulletPool", CharacterBulletPool)("BulletColliderSize", BulletColliderSize);
    f("CollisionTag", CollisionTag)("ReturnEffectName", ReturnEffectName);
    f("DestroyEffectName", DestroyEffectName)("ReturnShieldOffset", ReturnShieldOffset);
    f("DestroyShieldOffset", DestroyShieldOffset);
}
void SkillShieldLauncher::Awake() {
    if (!OwnerBh) OwnerBh = Owner().GetComponentInParent<CharacterBehaviour>(true);
    if (CharacterBulletPool) CharacterBulletPool->Initialize();
    ImportVfxHash();
    MakePreview(Owner());
}
void SkillShieldLauncher::ImportVfxHash() {
    if (mVFXHashFire == -1 && !FireEffectName.empty())
        mVFXHashFire = VFXController::StringToHash(FireEffectName);
}
void SkillShieldLauncher::ClearPool() {
    if (CharacterBulletPool) CharacterBulletPool->ClearPool();
}

float SkillShieldLauncher::GetDamage() const {
    return RefSkillInfo ? RefSkillInfo->Damage() * DamageRate : 0;
}
EAttr SkillShieldLauncher::BulletAttr() const { return OwnerBh ? OwnerBh->Attr() : EAttr::None; }
void SkillShieldLauncher::SetOwner(CharacterBehaviour& ownerBh) { OwnerBh = ownerBh; }

void SkillShieldLauncher::StartFire() {
    if (RefSkillInfo && OwnerBh) BuffManager::Instance()->InflictSelfBuffs(*OwnerBh, *RefSkillInfo);
    if (Enabled()) StartRoutine(Fire());
}
engine::Task<> SkillShieldLauncher::Fire() {
    co_await engine::NextFrame();
    for (const auto& shield : std::exchange(ShieldList, {}))
        if (shield) shield->ReturnToPool();
    co_await engine::NextFrame();
    if (BulletCreateDelay > 0) co_await FightSeconds(BulletCreateDelay);
    for (int i = 0; i < BulletCount; ++i) {
        if (CharacterBulletPool && OwnerBh && !OwnerBh->Dead) PutUp(static_cast<size_t>(i));
        if (BulletInterval > 0) co_await FightSeconds(BulletInterval);
    }
}

void SkillShieldLauncher::PutUp(size_t i) {
    engine::Vec2 way = KZMath::DegreeToVector2(Angle(i));
    engine::Vec3 place = OwnerBh->GetTransform().Position() + Offset(i);
    Shield& shield = *CharacterBulletPool->Pop(place)->shield;
    ShieldList.emplace_back(shield);
    shield.Owner().Tag = Owner().Tag;
    shield.RefCircleCollider->Radius = BulletColliderSize;

    Shield::Life& life = shield.life;
    life.OwnerBh = OwnerBh;
    life.BulletAttr = BulletAttr();
    life.Force = {FacingLeft ? -way.x : way.x, way.y};
    life.Speed = BulletSpeed;
    life.Accel = BulletAccel;
    life.AccelDelay = BulletAccelDelay;
    life.HighestSpeed = BulletHighestSpeed;
    life.LowestSpeed = BulletLowestSpeed;
    life.ScaleUpSpeed = BulletScaleUpSpeed;
    life.TimeBeforeAutodestruct = BulletDestroyTime;
    life.BulletDestroyCount = BulletDestroyCount;
    life.ReturnEffectName = ReturnEffectName;
    life.DestroyEffectName = DestroyEffectName;
    life.ReturnShieldOffset = ReturnShieldOffset;
    life.DestroyShieldOffset = DestroyShieldOffset;
    shield.LookAhead();

    Damageable_Shield& strength = *shield.RefDamageable;
    strength.RefCharacterBh = OwnerBh;
    strength.AttrShield = BulletAttr();
    strength.MAXHP = GetDamage();
    strength.SetHealthMax();
    SetLook(shield);
    PlayHitEffect(mVFXHashFire, place, &Owner());
}
void SkillShieldLauncher::SetLook(Shield& shield) const {
    shield.Show(*this, shield.Owner());
    if (BulletResType == EBulletResType::Particle) shield.SetVFXFacingLeft(FacingLeft);
    if (BulletResType == EBulletResType::Skeleton && FacingLeft && shield.VFXObject)
        shield.VFXObject->GetTransform().SetLocalScale(
            {-BulletResScale.x, BulletResScale.y, BulletResScale.z});
}

}  // namespace Kazven::Ingame
