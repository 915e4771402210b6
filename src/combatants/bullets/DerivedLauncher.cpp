#include "combatants/bullets/DerivedLauncher.h"

#include "battle/presentation/VFXController.h"
#include "combatants/bullets/Bullet.h"
#include "combatants/damage/Damager.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(DerivedLauncher);

void DerivedLauncher::Describe(engine::Fields& f) {
    DescribeBullets(f);
    DescribeRandomOffset(f);
}

float DerivedLauncher::GetDamage() const {
    float base = UseCustomDamage ? CustomDamage : OwnerBh ? OwnerBh->Atk() : 0;
    return base * BulletDamageRate * DamageRate;
}
void DerivedLauncher::SetOwner(CharacterBehaviour& ownerBh) { OwnerBh = ownerBh; }

void DerivedLauncher::SetFireState(bool b) {
    if (InValidFire || b == FireState) return;
    VFXController* effects = VFXController::Existing();
    if (b && effects && OwnerBh)
        for (const std::string& name : {FireEffectName, HitEffectName})
            effects->PoolingCharacterVFX(*OwnerBh, name);
    Switch(b);
}
void DerivedLauncher::OnDisable() {
    PacedShooter::OnDisable();
    UseCustomDamage = false;
    CustomDamage = 0;
}
engine::Task<> DerivedLauncher::Attack(float pace) {
    co_await Burst(pace);
    FireCb();
}

engine::Vec3 DerivedLauncher::Heading(float degrees) const { return HalfTurn(degrees); }
void DerivedLauncher::Finish(Bullet& bullet) {
    bullet.Owner().Tag = Owner().Tag;
    bullet.RefDamager->RefSkillInfo = RefSkillInfo;
}

}  // namespace Kazven::Ingame
