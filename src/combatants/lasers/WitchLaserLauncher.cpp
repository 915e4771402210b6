#include "combatants/lasers/WitchLaserLauncher.h"

#include <algorithm>

#include "combatants/units/WitchBehaviour.h"
#include "engine/templates/Fields.h"
#include "foundation/Const.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(WitchLaserLauncher);

void WitchLaserLauncher::Describe(engine::Fields& f) {
    DescribePacedLaser(f);
    f("EWitchLauncherType", EWitchLauncherType)("LauncherName", LauncherName);
}
void WitchLaserLauncher::Start() {
    if (LauncherName.empty()) LauncherName = Owner().Name;
}

float WitchLaserLauncher::GetDamage() const { return OwnerBh ? OwnerBh->Atk() * DamageRate : 0; }
void WitchLaserLauncher::SetFireState(bool b) {
    if (!InValidFire) Switch(b);
}
void WitchLaserLauncher::SetOwner(WitchBehaviour& ownerBh) {
    OwnerBh = ownerBh;
    CarryFirePoint(ownerBh.Owner());
}
void WitchLaserLauncher::ReturnLauncher() const {
    if (OwnerBh && OwnerBh->CharType() == ECharType::Witch) CarryFirePoint(Owner());
}
engine::Vec3 WitchLaserLauncher::GetLauncherOffset() const {
    return FirePoint ? FirePoint->GetTransform().LocalPosition() : engine::Vec3();
}
float WitchLaserLauncher::Interval() const { return std::max(OwnerBh->Aspd(), Const::ASPD_LIMIT); }

}  // namespace Kazven::Ingame
