#pragma once

#include <memory>

#include "combatants/bullets/ShotLook.h"
#include "combatants/units/IStatusUI.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class CircleCollider;
}  // namespace engine

namespace Kazven::Ingame {

class CharacterBehaviour;
class Damageable_Shield;
class ShieldObject;

// A shield that a skill has put up: it stops bullets until it breaks or its time is over. Its launcher sets it up
// each time it is woken.
class Shield final : public engine::Component, public ShotLook, public IStatusUI {
public:
    // --- its parts
    bool DestroyWhenOutOfView = true;
    engine::Ref<engine::CircleCollider> RefCircleCollider;
    engine::Ref<Damageable_Shield> RefDamageable;
    engine::Ref<engine::SceneObject> TRUhd;  // where its bar floats
    std::weak_ptr<ShieldObject> shieldPoolObject;

    // --- of one life; times are battle seconds, where a limit is -1 or 0 there is none
    struct Life {
        engine::Ref<CharacterBehaviour> OwnerBh, Target;
        EAttr BulletAttr = EAttr::Water;
        engine::Vec3 Force;
        float Speed = 0, Accel = 0, AccelDelay = 0, HighestSpeed = -1, LowestSpeed = -1;
        float ScaleUpSpeed = 0;    // growth with every step, in thousandths
        bool LaserHoming = false;  // stays with its target
        float TimeBeforeAutodestruct = -1;
        int BulletDestroyCount = 0;  // hits
        std::string DestroyEffectName, ReturnEffectName;
        engine::Vec3 DestroyShieldOffset, ReturnShieldOffset;
    } life;

    Damageable* GetDamageable() const override;
    EAttr Attr() const override { return life.BulletAttr; }
    ERace Race() const override { return ERace::Animal; }
    std::string Name() const override { return {}; }
    int Lv() const override { return 1; }
    int ShowLv() const override { return Lv(); }
    bool IsMonsterSide() const override { return false; }
    bool IsEmptyBuff() const override { return true; }
    bool IsDead() const override { return false; }

    void UpdateShield(float dt);  // once a fixed step
    // Broken or recalled: each has its effect.
    void ReturnToPool();
    void DestroyImmediately(engine::Vec3 /*place*/) { ReturnToPool(); }
    void LookAhead() { LookAhead(life.Force); }
    void LookAhead(engine::Vec3 direction);
    void DoCollision(const Damageable& damageable, engine::Vec3 contact);  // another hit

    void Awake() override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

private:
    bool IsOver() const;
    void Move(float dt);

    float mTimer = 0;
    int mCollisionCount = 0;
};

}  // namespace Kazven::Ingame
