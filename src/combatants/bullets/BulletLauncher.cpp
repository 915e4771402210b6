#include "combatants/bullets/BulletLauncher.h"

#include <algorithm>

#include "combatants/bullets/Bullet.h"
#include "combatants/units/MonsterBehaviour.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"
#include "foundation/Const.h"
#include "foundation/SkeletonCustomExtension.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(BulletLauncher);

void BulletLauncher::Describe(engine::Fields& f) {
    DescribeBullets(f);
    DescribeRandomOffset(f);
    DescribeRandomGap(f);
    DescribeTurning(f);
    DescribeExplosion(f);
    DescribeDerivedBullets(f);
}

float BulletLauncher::GetDamage() const { return OwnerBh ? OwnerBh->Atk() * DamageRate : 0; }
void BulletLauncher::SetOwner(CharacterBehaviour& ownerBh) { OwnerBh = ownerBh; }

// Every spawn of a monster brings another skeleton.
void BulletLauncher::SetFireState(bool b) {
    if (InValidFire || b == FireState) return;
    burst_.Stop();
    auto* monster = dynamic_cast<MonsterBehaviour*>(OwnerBh.get());
    mUseFireDelegate = monster && !monster->Boss &&
                       SkeletonCustomExtension::ExistAnimation(monster->RefSkeleton.get(), "Attack");
    if (mUseFireDelegate)
        monster->mFireCb = [self = engine::Ref(*this)] {
            if (self && self->FireState) self->burst_ = self->StartRoutine(self->Fire(self->pace_));
        };
    Switch(b);
}
void BulletLauncher::OnDisable() {
    burst_.Stop();
    if (!InValidFire) PacedShooter::OnDisable();
    UseBulletTransform = false;
}

float BulletLauncher::Interval() const {
    float rate = OwnerBh->Aspd() + (OwnerBh->IsMonster ? 0 : FiringSpeed);
    return std::max(rate, Const::ASPD_LIMIT);
}
// Monsters wait before they begin, and bosses shoot with their animation.
bool BulletLauncher::BeginsApart() const { return OwnerBh && !OwnerBh->IsMonster; }
bool BulletLauncher::MayAttack() const {
    return (OwnerBh->IsMonster && OwnerBh->isBoss) || !OwnerBh->BuffStatusRate.IsCantAttack();
}

engine::Task<> BulletLauncher::Attack(float pace) {
    pace_ = pace;
    if (!mUseFireDelegate) return Fire(pace);
    dynamic_cast<MonsterBehaviour&>(*OwnerBh).AttackAnimation();
    return engine::Completed();
}
engine::Task<> BulletLauncher::Fire(float pace) {
    if (!OwnerBh->IsMonster) OwnerBh->ShowAttack(SwingLead);
    co_await Burst(pace);
    FireCb();
}

engine::Vec3 BulletLauncher::Origin() const {
    return UseBulletTransform || !OwnerBh ? GetTransform().Position() : OwnerBh->GetTransform().Position();
}
void BulletLauncher::Finish(Bullet& bullet) { bullet.Owner().Tag = Owner().Tag; }

}  // namespace Kazven::Ingame
