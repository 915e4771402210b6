#include "combatants/bullets/WitchBulletLauncher.h"

#include <algorithm>

#include "combatants/bullets/Bullet.h"
#include "combatants/units/WitchBehaviour.h"
#include "engine/templates/Fields.h"
#include "foundation/Const.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(WitchBulletLauncher);

void WitchBulletLauncher::Describe(engine::Fields& f) {
    DescribeBullets(f);
    DescribeRandomGap(f);
    DescribeExplosion(f);
    DescribeDerivedBullets(f);
}

float WitchBulletLauncher::GetDamage() const { return OwnerBh ? OwnerBh->Atk() * DamageRate : 0; }
void WitchBulletLauncher::SetOwner(WitchBehaviour& ownerBh) { OwnerBh = ownerBh; }
void WitchBulletLauncher::SetFireState(bool b) {
    if (!InValidFire) Switch(b);
}

float WitchBulletLauncher::Interval() const { return std::max(OwnerBh->Aspd(), Const::ASPD_LIMIT); }
bool WitchBulletLauncher::MayAttack() const { return !OwnerBh->BuffStatusRate.IsCantAttack(); }
engine::Task<> WitchBulletLauncher::Attack(float pace) {
    OwnerBh->ShowAttack(SwingLead);
    return Burst(pace);
}

engine::Vec3 WitchBulletLauncher::Heading(float degrees) const { return HalfTurn(degrees); }
void WitchBulletLauncher::ShowParticles(Bullet& bullet) const {
    engine::Vec3 scale = BulletResScale;
    if (FacingLeft) scale.x = -scale.x;
    bullet.VFXObject->GetTransform().SetLocalScale(scale);
}

}  // namespace Kazven::Ingame
