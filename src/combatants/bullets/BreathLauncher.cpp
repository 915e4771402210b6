#include "combatants/bullets/BreathLauncher.h"

#include "battle/core/FightSeconds.h"
#include "combatants/bullets/Bullet.h"
#include "combatants/damage/Damager.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(BreathLauncher);

void BreathLauncher::Describe(engine::Fields& f) {
    f("CharacterBulletPool", CharacterBulletPool)("OwnerBh", OwnerBh)("FireState", FireState);
    f("FacingLeft", FacingLeft)("CollisionTag", CollisionTag)("BreathTemplate", BreathTemplate);
    f("BreathScale", BreathScale)("BreathOffset", BreathOffset)("BreathDuration", BreathDuration);
    f("BreathShotGap", BreathShotGap)("Penetration", Penetration)("ShotSpawnGap", ShotSpawnGap);
    f("BulletSpeed", BulletSpeed)("BulletDestroyTime", BulletDestroyTime);
    f("PenetrationOffTime", PenetrationOffTime);
}
void BreathLauncher::Awake() {
    if (!OwnerBh) OwnerBh = Owner().GetComponentInParent<CharacterBehaviour>(true);
    if (ShotSpawnGap == 0) FireState = false;
    if (CharacterBulletPool) CharacterBulletPool->Initialize();
    if (!BreathTemplate) return;
    mBreathObject = engine::Instantiate(*BreathTemplate, &Owner());
    mBreathObject->GetTransform().SetLocalScale(BreathScale);
    mBreathObject->GetTransform().SetLocalPosition(BreathOffset);
    mBreathObject->GetTransform().SetRotation(FacingLeft ? 180 : 0);
    mBreathObject->SetActive(false);
}
float BreathLauncher::GetDamage() const { return OwnerBh ? OwnerBh->Atk() : 0; }
void BreathLauncher::SetOwner(CharacterBehaviour& ownerBh) { OwnerBh = ownerBh; }

void BreathLauncher::FixedUpdate() {
    if (InValidFire || !FireState) return;
    mTimer += engine::Time::FixedStep();
    ShowBreath(mIsFiring);
    float phase = mIsFiring ? BreathDuration : BreathShotGap;
    if (phase == -1 || mTimer <= phase) return;
    mTimer -= phase;
    mIsFiring = !mIsFiring;
}
void BreathLauncher::ShowBreath(bool isOn) {
    if (mBreathObject) mBreathObject->SetActive(isOn);
    if (!isOn)
        mShootingRoutine.Stop();
    else if (!mShootingRoutine)
        mShootingRoutine = StartRoutine(Shoot());
}
void BreathLauncher::OnDisable() {
    ShowBreath(false);
    mTimer = 0;
}

engine::Task<> BreathLauncher::Shoot() {
    double next = engine::Time::SinceStart();
    for (; FireState; co_await engine::NextFrame()) {
        if (engine::Time::SinceStart() < next) continue;
        next = NextShot(next, ShotSpawnGap);
        if (CharacterBulletPool) SpawnCarrier();
        FireCb();
    }
}
void BreathLauncher::SpawnCarrier() {
    Bullet& bullet = *CharacterBulletPool->Pop(GetTransform().Position())->bullet;
    bullet.FlyStraight({FacingLeft ? -1.0f : 1.0f, 0}, BulletSpeed);
    bullet.TimeBeforeAutodestruct = BulletDestroyTime;
    bullet.Penetration = Penetration;
    bullet.PenetrationOffTime = PenetrationOffTime;
    bullet.RefDamager->CollisionTag = CollisionTag;
    bullet.RefDamager->damage = GetDamage();
    bullet.RefDamager->OwnerBh = OwnerBh;
}

}  // namespace Kazven::Ingame
