#include "combatants/bullets/BulletFlight.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/units/TargetManager.h"
#include "combatants/bullets/Bullet.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/core/Random.h"
#include "foundation/KZMath.h"

namespace Kazven::Ingame {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float NoWay = 1e-5f;  // shorter ones have no direction

bool IsOpen(Vec2 point) { return point.Length() < NoWay; }
Vec2 Draw(Vec2 from, Vec2 to) {
    if (IsOpen(to)) return from;
    float x = engine::Random::Range(from.x, to.x);
    return {x, engine::Random::Range(from.y, to.y)};
}

}  // namespace

// --- along a curve

void BulletComponentBezier::Calculate(const Bullet& bullet, BezierPoints points) {
    if (IsFacingLeft)
        for (Vec2* point : {&points.Point_1, &points.Random_Point_1, &points.Point_2, &points.Random_Point_2,
                            &points.Point_End, &points.Random_Point_End})
            point->x = -point->x;
    mP1 = bullet.GetTransform().Position();
    Vec2 from = mP1.XY();
    const GameManager* game = GameManager::Existing();
    if (!IsOpen(points.Point_End))
        mP4 = from + Draw(points.Point_End, points.Random_Point_End);
    else
        mP4 = game && game->DefaultHomingTarget ? game->DefaultHomingTarget->GetTransform().Position() : mP1;
    mP2 = IsOpen(points.Point_1) ? mP1 : Vec3(from + Draw(points.Point_1, points.Random_Point_1));
    mP3 = IsOpen(points.Point_2) ? mP4 : Vec3(from + Draw(points.Point_2, points.Random_Point_2));
    mDistance = Distance(mP1, mP4);
    mLastDir = {};
}

void BulletComponentBezier::UpdateBullet(Bullet& bullet, float timer, float dt) {
    engine::Transform& place = bullet.GetTransform();
    float share = timer * (BulletSpeed + timer - AccelDelay) / std::max(mDistance, NoWay);
    if (share < 1) {
        Vec3 next = KZMath::GetPointOnBezier3Curve(mP1, mP2, mP3, mP4, share);
        mLastDir = next - place.Position();
        bullet.LookAhead(mLastDir);
        place.SetPosition(next);
    } else {
        mLastDir = mLastDir.Normalized();
        bullet.LookAhead(mLastDir);
        place.SetPosition(place.Position() + mLastDir * (BulletSpeed * dt));
    }
}

// --- towards a target

void BulletComponentHoming::Search(const Bullet& bullet) {
    const GameManager* game = GameManager::Existing();
    if (!game || !game->RefTargetManager || !bullet.OwnerBh) return;
    auto found = game->RefTargetManager->FindBulletTarget(TargetSearchType, *bullet.OwnerBh);
    if (found && !found->empty()) Target = found->front()->Owner();
}

bool BulletComponentHoming::ChooseTarget(const Bullet& bullet) {
    using enum ETargetSearchTime;
    if (TargetSearchTime == RealTime) Search(bullet);
    auto* unit = Target ? Target->GetComponent<CharacterBehaviour>() : nullptr;
    if (!Target) {
        Search(bullet);
    } else if (unit && unit->Dead) {
        Target = nullptr;
        if (TargetSearchTime == AtFirst_ResearchTargetDead ||
            TargetSearchTime == EachSpawn_ResearchTargetDead)
            Search(bullet);
        else if (!UseDefaultTarget)
            IsActive = false;
    }
    if (!Target && UseDefaultTarget) {
        Target = GameManager::Instance()->DefaultHomingTarget;
        mUsingDefaultTarget = true;
    }
    // Past it there is nothing more to aim at.
    if (mUsingDefaultTarget && Target &&
        bullet.GetTransform().Position().x > Target->GetTransform().Position().x)
        IsActive = false;
    return IsActive && Target;
}

bool BulletComponentHoming::UpdateBullet(Bullet& bullet, float timer, float dt) {
    if (HomingOffTime > 0 && timer > HomingOffTime) IsActive = false;
    if (!IsActive) return false;
    if (timer < HomingDelay) {
        bullet.LookAhead();
        return false;
    }
    bullet.Accel = HomingAccel;
    if (!ChooseTarget(bullet)) {
        bullet.LookAhead();
        return false;
    }
    engine::Transform& place = bullet.GetTransform();
    Vec3 wanted = (Target->GetTransform().Position() - place.Position()).Normalized();
    bullet.Force = Turn(bullet, wanted);
    float speed = BulletSpeed + (timer - HomingDelay) * HomingAccel;
    place.SetPosition(place.Position() + bullet.Force * (speed * dt));
    bullet.LookAhead();
    return true;
}

// By a fixed angle a step, towards the side on which the target lies.
Vec3 BulletComponentHoming::Turn(const Bullet& bullet, Vec3 wanted) const {
    float ahead = std::clamp(bullet.GetTransform().Right().Dot(wanted.XY()), -1.0f, 1.0f);
    if (std::acos(ahead) < RotateAngle * engine::DegreesToRadians) return wanted;
    float pace = GameManager::Instance()->GameSpeed;
    Vec2 turn = KZMath::DegreeToVector2(RotateAngle * (pace > 0 ? pace : 1));
    Vec2 now = bullet.Force.XY();
    Vec2 left{now.x * turn.x - now.y * turn.y, now.x * turn.y + now.y * turn.x};
    Vec2 right{now.x * turn.x + now.y * turn.y, now.y * turn.x - now.x * turn.y};
    return left.Dot(wanted.XY()) >= right.Dot(wanted.XY()) ? left : right;
}

}  // namespace Kazven::Ingame
