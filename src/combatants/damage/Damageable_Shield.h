#pragma once

#include "combatants/damage/Damageable.h"

namespace Kazven::Ingame {

// The hit points of a shield. Only bullets hurt it; nothing that its caster has or does changes a hit.
class Damageable_Shield final : public Damageable {
public:
    EAttr AttrShield = EAttr::None;
    float MAXHP = 0;

    float MaxHp() const override { return MAXHP; }
    void SetHealthMax() override;
    void TakeDamage(Damager& damager, engine::Vec3 collisionPos, bool isSkillBullet,
                    bool ignoreInvincible) override;
    void TakeDamageFromSkill(float, CharacterBehaviour*, int32_t, bool) override {}
    void TakeDamageFromBuff(float, CharacterBehaviour*, int32_t, bool) override {}
    void GainHealth(float, bool, bool) override {}
    bool CheckDie(float finalDamage, CharacterBehaviour* attacker) override;

    void Awake() override {}
    void OnEnable() override {}

protected:
    void InvokeDamage(kzDamageInfo& data, bool isSkillBullet) override;
    void InvokeTrueDamage(kzDamageInfo&) override {}
    void AfterInvokeDamage(kzDamageInfo& data) override;
};

}  // namespace Kazven::Ingame
