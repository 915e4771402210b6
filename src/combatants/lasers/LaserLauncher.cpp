#include "combatants/lasers/LaserLauncher.h"

#include <algorithm>

#include "combatants/units/CharacterBehaviour.h"
#include "foundation/Const.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(LaserLauncher);

float LaserLauncher::GetDamage() const { return OwnerBh ? OwnerBh->Atk() * DamageRate : 0; }
void LaserLauncher::SetFireState(bool b) {
    if (!InValidFire) Switch(b);
}
void LaserLauncher::SetOwner(CharacterBehaviour& ownerBh) {
    OwnerBh = ownerBh;
    if (ownerBh.CharType() == ECharType::Witch) CarryFirePoint(ownerBh.Owner());
}
float LaserLauncher::Interval() const {
    return std::max(OwnerBh->Aspd() + (OwnerBh->IsMonster ? 0 : FiringSpeed), Const::ASPD_LIMIT);
}
void LaserLauncher::OnBurst() {
    if (OwnerBh && !OwnerBh->IsMonster) OwnerBh->ShowAttack();
}
void LaserLauncher::OnShot() { FireCb(); }

}  // namespace Kazven::Ingame
