#include "combatants/damage/Damageable.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/devtools/IngameBattleRecorder.h"
#include "battle/devtools/IngameInfoRecorder.h"
#include "battle/presentation/DamageTextController.h"
#include "battle/presentation/VFXController.h"
#include "combatants/damage/Damager.h"
#include "combatants/damage/HitRules.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/core/Random.h"
#include "engine/templates/Fields.h"
#include "foundation/Const.h"
#include "stats/GlobalBuffManager.h"
#include "stats/pets/Pet.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Damageable);

namespace {

constexpr int MostHitsTaken = 150000, HitsTakenAfterMost = 15;  // goes on with what fits all conditions

bool IsDeveloperRecording() {
    const GameManager* game = GameManager::Existing();
    return game && game->RecordDamageInfo;
}
void RecordForDevelopers(const kzDamageInfo& hit) {
    if (!IsDeveloperRecording() || !hit.attacker) return;
    DamageInfo entry;
    entry.attackerName = hit.attacker->CharData->Code();
    entry.attackerStatus = hit.attacker->PrintStatus();
    entry.defenderName = hit.target->CharData->Code();
    entry.defenderStatus = hit.target->PrintStatus();
    entry.finalDamage = hit.damage;
    IngameInfoRecorder::Instance()->RecordDamageInfo(std::move(entry));
}

float Positive(float value) { return std::max(value, 0.0f); }

void ShowHealing(engine::SceneObject& unit) {
    if (VFXController* effects = VFXController::Existing())
        effects->Trigger(ConstIngame::VFX_HEAL_HASH, unit.GetTransform().Position(), 0, false, &unit);
}

}  // namespace

void Damageable::Describe(engine::Fields& f) {
    f("RefCharacterBh", RefCharacterBh)("isImmortal", isImmortal);
    f("OnHealthSet", OnHealthSet)("OnTakeDamage", OnTakeDamage)("OnDie", OnDie)("OnGainHealth", OnGainHealth);
}
void Damageable::Awake() {
    if (!RefCharacterBh) RefCharacterBh = Owner().GetComponentInParent<CharacterBehaviour>(true);
}
void Damageable::OnEnable() {
    Invulnerable = false;
    if (!RefCharacterBh || !RefCharacterBh->CharData) return;
    CurrentHp = MaxHp();
    TellHealth();
}

// --- hit points

float Damageable::MaxHp() const { return RefCharacterBh->Hp(); }
float Damageable::HpRatio() const { return MaxHp() == 0 ? 0 : CurrentHp / MaxHp(); }
float Damageable::Defence() const { return RefCharacterBh->Def(); }
float Damageable::MaxBarrier() const { return RefCharacterBh->Barrier(); }
float Damageable::BarrierRatio() const { return MaxBarrier() == 0 ? 0 : CurrentBarrier / MaxBarrier(); }

void Damageable::SetCharData() {
    if (!RefCharacterBh->CharData) return;
    CurrentHp = MaxHp();
    CurrentBarrier = MaxBarrier();
}
void Damageable::SetHealthMax() {
    CurrentHp = MaxHp();
    TellHealth();
    ShowHealing(RefCharacterBh->Owner());
}
void Damageable::SetBarrierMax() {
    CurrentBarrier = MaxBarrier();
    TellHealth();
}
void Damageable::GainHealth(float amount, bool isVfx, bool isRecord) {
    if (RefCharacterBh->Dead || isTellingDeath_) return;
    CurrentHp = std::min(CurrentHp + amount, MaxHp());
    TellHealth();
    OnGainHealth(amount, *this);
    if (isVfx) ShowHealing(RefCharacterBh->Owner());
    if (isRecord && IsDeveloperRecording() && !RefCharacterBh->IsMonster)
        IngameInfoRecorder::Instance()->RecordIngameAnalyserDamage(EIngameInfo::Heal, *RefCharacterBh,
                                                                   amount);
}
void Damageable::TellHealth() {
    RefCharacterBh->OnHealthSet(*this);
    OnHealthSet(*this);
}

// --- where hits come from

bool Damageable::IsOpen(float damage, CharacterBehaviour* attacker, bool ignoreInvincible) {
    if (CurrentHp > 0) return !Invulnerable || ignoreInvincible;
    CheckDie(damage, attacker);
    return false;
}

void Damageable::TakeDamage(Damager& damager, engine::Vec3 collisionPos, bool isSkillBullet,
                            bool ignoreInvincible) {
    CharacterBehaviour* attacker = damager.OwnerBh.get();
    if (!IsOpen(damager.damage, attacker, ignoreInvincible)) return;
    EDamageType type = isSkillBullet ? EDamageType::Skill : EDamageType::Normal;
    kzDamageInfo hit{collisionPos, damager.damage, type, false, attacker, RefCharacterBh};
    InvokeDamage(hit, isSkillBullet);
    AfterInvokeDamage(hit);
}
void Damageable::TakeDamage(float damage, engine::Vec3 collisionPos, CharacterBehaviour* attacker,
                            EAttr /*attackAttr*/) {
    if (!IsOpen(damage, attacker, false)) return;
    kzDamageInfo hit{collisionPos, damage, EDamageType::Buff, false, attacker, RefCharacterBh};
    InvokeDamage(hit, false);
    AfterInvokeDamage(hit);
}
void Damageable::TakeDamageFromSkill(float damage, CharacterBehaviour* attacker, int32_t vfxHash,
                                     bool ignoreInvincible) {
    if (!IsOpen(damage, attacker, ignoreInvincible)) return;
    engine::Vec3 place = RefCharacterBh->GetTransform().Position();
    kzDamageInfo hit{place, damage, EDamageType::Skill, false, attacker, RefCharacterBh};
    InvokeDamage(hit, false);
    ShowHit(vfxHash, place);
    AfterInvokeDamage(hit);
}
void Damageable::TakeDamageFromBuff(float damage, CharacterBehaviour* attacker, int32_t vfxHash,
                                    bool ignoreInvincible) {
    if (!IsOpen(damage, attacker, ignoreInvincible)) return;
    engine::Vec3 place = RefCharacterBh->GetTransform().Position();
    kzDamageInfo hit{place, damage, EDamageType::Buff, false, attacker, RefCharacterBh};
    InvokeTrueDamage(hit);
    ShowHit(vfxHash, place);
    AfterInvokeDamage(hit);
}
void Damageable::ShowHit(int32_t vfxHash, engine::Vec3 place) {
    VFXController* effects = vfxHash != 0 ? VFXController::Existing() : nullptr;
    if (effects) effects->Trigger(vfxHash, place);
}

// --- the way of a hit

void Damageable::InvokeDamage(kzDamageInfo& data, bool isSkillBullet) {
    const Data::StatusRate& rates = RefCharacterBh->BuffStatusRate;
    bool isDodged = rates.IsIgnoreDamage ||
                    (rates.DamageIgnoreRate > 0 && engine::Random::Value() <= rates.DamageIgnoreRate);
    if (isDodged) {
        data.damage = 0;
        return;
    }
    CalculateDamage(data, isSkillBullet);
    Subtract(data.damage);
    RecordForDevelopers(data);
}
void Damageable::InvokeTrueDamage(kzDamageInfo& data) {
    data.damage = Positive(data.damage);
    Subtract(data.damage);
    RecordForDevelopers(data);
}
void Damageable::Subtract(float damage) {
    if (isImmortal) return;
    float held = std::min(Positive(CurrentBarrier), damage);
    CurrentBarrier -= held;
    CurrentHp -= damage - held;
}

void Damageable::CalculateDamage(kzDamageInfo& data, bool /*isSkillBullet*/) {
    const CharacterBehaviour* attacker = data.attacker.get();
    if (attacker && engine::Random::Value() <= attacker->Cri()) {
        data.damage *= attacker->CriDmg() + CriticalBase;
        data.isCri = true;
    }
    data.damage = std::max(data.damage * PassesDefence(Defence()), float{Const::MIN_DMG});
    if (attacker) data.damage *= BonusFactor(data, *attacker);
}

float Damageable::BonusFactor(const kzDamageInfo& data, const CharacterBehaviour& attacker) const {
    float factor = 1;
    if (!attacker.IsMonster && RefCharacterBh->isBoss) {
        const Data::GlobalBuffManager& account = *Data::GlobalBuffManager::Instance();
        factor += Positive(account.PotentialStatus[EStatType::BossDmg]);
        factor += Positive(account.BuffStatusRate.Boss_Dmg);
    }
    if (data.damageType == EDamageType::Normal) {
        factor += Positive(attacker.BuffStatusRate.AddDamage_Normal);
        if (attacker.CharType() == ECharType::Pet)
            factor += dynamic_cast<const Data::Pet&>(*attacker.CharData)
                          .GrowthPartsValueArray[static_cast<size_t>(EGrowthBuffType::Normal_Damage)];
    }
    if (data.damageType == EDamageType::Skill) factor += Positive(attacker.BuffStatusRate.AddDamage_Skill);
    return factor + Positive(RefCharacterBh->BuffStatusRate.GetHitDmgAttr(attacker.Attr()));
}

// --- what follows a hit

void Damageable::AfterInvokeDamage(kzDamageInfo& data) {
    if (data.damage <= 0) return;
    CharacterBehaviour* attacker = data.attacker.get();
    CharacterBehaviour* unit = RefCharacterBh.get();
    IngameBattleRecorder& meter = *IngameBattleRecorder::Instance();
    if (meter.bRecorder && unit->IsMonster && attacker)  // more than it had left doesn't count
        meter.RecordDamageAdd(attacker->CharData->Id, data.damageType,
                              data.damage + std::min(CurrentHp, 0.0f));
    if (attacker && attacker->BuffStatusRate.VampireRate > 0)
        attacker->RefDamageable->GainHealth(data.damage * attacker->BuffStatusRate.VampireRate, true, true);
    DamageTextController* numbers = DamageTextController::Existing();
    if (numbers && attacker && attacker->CharType() != ECharType::Monster) numbers->PrintDamageText(data);
    unit->OnHit(data.damage, *this);
    OnTakeDamage(data.damage, *this);
    TellHealth();

    InvokeEventData cause{attacker, data.damage};
    if (++DamagedCnt == MostHitsTaken) DamagedCnt = HitsTakenAfterMost;
    unit->RefSkillController->Invoke(EBuffCondition::damaged5, unit, &cause);
    unit->RefSkillController->Invoke(EBuffCondition::damaged15, unit, &cause);
    bool hasDied = CheckDie(data.damage, attacker);
    if (!attacker) return;
    SkillController& skills = *attacker->RefSkillController;
    if (data.damageType != EDamageType::Skill) return skills.Invoke(EBuffCondition::attack, unit, &cause);
    skills.Invoke(EBuffCondition::hit_active, unit, &cause);
    if (hasDied) skills.Invoke(EBuffCondition::died_by_active, unit, &cause);
}

// Answers to a death may hit the unit again: it does not die a second time.
bool Damageable::CheckDie(float finalDamage, CharacterBehaviour* attacker) {
    CharacterBehaviour* unit = RefCharacterBh.get();
    if (!unit || unit->Dead || CurrentHp > 0 || isTellingDeath_) return false;
    isTellingDeath_ = true;
    InvokeEventData cause{attacker, finalDamage};
    unit->RefSkillController->Invoke(EBuffCondition::died, unit, &cause);
    unit->OnDie(*this);
    OnDie(*this);
    if (attacker) attacker->RefSkillController->Invoke(EBuffCondition::target_hit_dead, unit, &cause);
    isTellingDeath_ = false;
    return true;
}

}  // namespace Kazven::Ingame
