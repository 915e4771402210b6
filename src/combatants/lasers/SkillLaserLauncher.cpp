#include "combatants/lasers/SkillLaserLauncher.h"

#include "battle/core/GameManager.h"
#include "combatants/bullets/Bullet.h"
#include "combatants/damage/Damager.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "stats/characters/CharacterSkill.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(SkillLaserLauncher);

void SkillLaserLauncher::Describe(engine::Fields& f) {
    DescribeLaser(f);
    DescribePreview(f);
}
void SkillLaserLauncher::Awake() {
    LaserShooter::Awake();
    MakePreview(*FirePoint);
}
float SkillLaserLauncher::GetDamage() const { return RefSkillInfo ? RefSkillInfo->Damage() * DamageRate : 0; }
void SkillLaserLauncher::SetOwner(CharacterBehaviour& ownerBh) { OwnerBh = ownerBh; }

void SkillLaserLauncher::StartFire() {
    if (!IsActive()) return;
    if (RefSkillInfo && OwnerBh) BuffManager::Instance()->InflictSelfBuffs(*OwnerBh, *RefSkillInfo);
    mCreateDelayRoutine.Stop();
    mCreateDelayRoutine = StartRoutine(FireAfterDelay());
}
engine::Task<> SkillLaserLauncher::FireAfterDelay() {
    for (float waited = 0; waited < LaserCreateDelay; co_await engine::NextFrame())
        waited += engine::Time::Delta() * GameManager::Instance()->GameSpeed;
    mTimer = 0;
    StartFiring();
}

// The burst ends with its time, with its unit, or when nobody is left to aim at.
void SkillLaserLauncher::FixedUpdate() {
    float dt = GameManager::Instance()->GameSpeed * engine::Time::FixedStep();
    if (!OwnerBh || !mIsFiringLaser || dt == 0) return;
    if (OwnerBh->Dead) return StopFiring();
    mTimer += dt;
    if (UpdateBeam() && LaserDuration != -1 && mTimer > LaserDuration) StopFiring();
}
void SkillLaserLauncher::Finish(Bullet& bullet) { bullet.RefDamager->RefSkillInfo = RefSkillInfo; }

}  // namespace Kazven::Ingame
