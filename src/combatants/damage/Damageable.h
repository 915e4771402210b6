#pragma once

#include <cstdint>

#include "combatants/damage/kzDamageInfo.h"
#include "engine/objects/Component.h"
#include "engine/routines/Event.h"
#include "foundation/enums/EAttr.h"

namespace Kazven::Ingame {

class Damager;

// Hit points and barrier of a unit. Every hit goes one way: dodge, critical, defence, bonuses, barrier, hit
// points; then life steal, number, conditions of skills, death.
class Damageable : public engine::Component {
public:
    // --- set by the template; without one, the unit on the object or above it
    engine::Ref<CharacterBehaviour> RefCharacterBh;
    bool isImmortal = false;

    // The unit hears of hits, health and death before these are raised.
    engine::Event<Damageable&> OnHealthSet;
    engine::Event<float, Damageable&> OnTakeDamage;  // with the final damage
    engine::Event<Damageable&> OnDie;
    engine::Event<float, Damageable&> OnGainHealth;  // with what was asked for

    float CurrentHp = 0;  // below 0 after a killing hit
    float CurrentBarrier = 0;
    bool Invulnerable = false;
    int DamagedCnt = 0, AttackCnt = 0;  // hits taken, shots fired

    virtual float MaxHp() const;
    float HpRatio() const;
    float Defence() const;
    float MaxBarrier() const;
    float BarrierRatio() const;

    void SetCharData();
    virtual void SetHealthMax();
    void SetBarrierMax();
    void EnableInvulnerability() { Invulnerable = true; }
    void DisableInvulnerability() { Invulnerable = false; }

    // From a bullet.
    virtual void TakeDamage(Damager& damager, engine::Vec3 collisionPos, bool isSkillBullet,
                            bool ignoreInvincible);
    virtual void TakeDamage(float damage, engine::Vec3 collisionPos, CharacterBehaviour* attacker,
                            EAttr attackAttr);
    virtual void TakeDamageFromSkill(float damage, CharacterBehaviour* attacker, int32_t vfxHash,
                                     bool ignoreInvincible);
    // Neither dodged nor weakened.
    virtual void TakeDamageFromBuff(float damage, CharacterBehaviour* attacker, int32_t vfxHash,
                                    bool ignoreInvincible);
    // Nothing for the dead.
    virtual void GainHealth(float amount, bool isVfx, bool isRecord);
    // Tells a death, once; true when the unit has just died.
    virtual bool CheckDie(float finalDamage, CharacterBehaviour* attacker);

    void Awake() override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

protected:
    virtual void InvokeDamage(kzDamageInfo& data, bool isSkillBullet);
    virtual void InvokeTrueDamage(kzDamageInfo& data);
    virtual void AfterInvokeDamage(kzDamageInfo& data);
    virtual void CalculateDamage(kzDamageInfo& data, bool isSkillBullet);

private:
    // False for a hit that comes to nothing; one on a unit without hit points only tells its death.
    bool IsOpen(float damage, CharacterBehaviour* attacker, bool ignoreInvincible);
    void Subtract(float damage);  // from the barrier first
    float BonusFactor(const kzDamageInfo& data, const CharacterBehaviour& attacker) const;
    static void ShowHit(int32_t vfxHash, engine::Vec3 place);
    void TellHealth();

    bool isTellingDeath_ = false;
};

}  // namespace Kazven::Ingame
