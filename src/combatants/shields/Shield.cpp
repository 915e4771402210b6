#include "combatants/shields/Shield.h"

#include <algorithm>

#include "battle/presentation/VFXController.h"
#include "combatants/damage/Damageable_Shield.h"
#include "combatants/shields/ShieldPool.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/draw/Camera.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "foundation/IngameUtil.h"
#include "foundation/KZMath.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Shield);

namespace {

constexpr float ViewMargin = 0.3f;  // of a screen, on every side

}  // namespace

void Shield::Describe(engine::Fields& f) {
    f("DestroyWhenOutOfView", DestroyWhenOutOfView)("RefSpriteRenderer", RefSpriteRenderer)("TRUhd", TRUhd);
}
void Shield::Awake() {
    RefCircleCollider = GetComponent<engine::CircleCollider>();
    RefDamageable = GetComponent<Damageable_Shield>();
    if (!RefSpriteRenderer) RefSpriteRenderer = Owner().GetComponentInChildren<engine::SpriteRenderer>(true);
    RefDamageable->OnDie.Add(*this, [this](Damageable&) { ReturnToPool(); });
}
void Shield::OnEnable() {
    life = {};
    mTimer = 0;
    mCollisionCount = 0;
    RefDamageable->MAXHP = 0;
    GetTransform().SetLocalScale({1, 1, 1});
    GetTransform().SetRotation(0);
    Hide();
}
void Shield::LookAhead(engine::Vec3 direction) {
    GetTransform().SetRotation(KZMath::Heading(direction.XY()));
}
Damageable* Shield::GetDamageable() const { return RefDamageable.get(); }

void Shield::UpdateShield(float dt) {
    if (!IsActive()) return;
    mTimer += dt;
    if (engine::Camera* camera = IngameUtil::sMainCamera.get()) {
        engine::Vec2 place = GetTransform().Position().XY();
        RefCircleCollider->SetEnabled(camera->Sees(place));
        if (DestroyWhenOutOfView && !camera->Sees(place, ViewMargin)) return ReturnToPool();
    }
    if (IsOver()) return ReturnToPool();
    if (dt > 0 && life.ScaleUpSpeed != 0)
        GetTransform().SetLocalScale(GetTransform().LocalScale() * (1 + life.ScaleUpSpeed / 1000));
    Move(dt);
}
bool Shield::IsOver() const {
    return (life.TimeBeforeAutodestruct > 0 && mTimer > life.TimeBeforeAutodestruct) ||
           (life.BulletDestroyCount > 0 && mCollisionCount >= life.BulletDestroyCount);
}
void Shield::Move(float dt) {
    float speed = life.Speed;
    if (life.Accel != 0 && mTimer > life.AccelDelay) {
        speed += life.Accel * (mTimer - life.AccelDelay);
        if (life.HighestSpeed > 0) speed = std::min(speed, life.HighestSpeed);
        if (life.LowestSpeed > 0) speed = std::max(speed, life.LowestSpeed);
    } else if (life.LaserHoming && life.Target) {
        return GetTransform().SetPosition(life.Target->GetTransform().Position());
    }
    GetTransform().SetPosition(GetTransform().Position() + life.Force * (speed * dt));
}

void Shield::DoCollision(const Damageable& /*damageable*/, engine::Vec3 /*contact*/) { ++mCollisionCount; }

void Shield::ReturnToPool() {
    if (!IsActive()) return;
    bool isBroken = RefDamageable->CurrentHp <= 0;
    const std::string& effect = isBroken ? life.DestroyEffectName : life.ReturnEffectName;
    engine::Vec3 offset = isBroken ? life.DestroyShieldOffset : life.ReturnShieldOffset;
    if (VFXController* effects = VFXController::Existing(); effects && !effect.empty())
        effects->Trigger(effect, GetTransform().Position() + offset);
    if (auto entry = shieldPoolObject.lock()) entry->ReturnToPool();
}

}  // namespace Kazven::Ingame
