#include "combatants/skills/Skill.h"

#include "battle/core/GameManager.h"
#include "battle/presentation/VFXController.h"
#include "battle/units/TargetManager.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/IStatusBar.h"
#include "combatants/units/PartyBehaviour.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/SettingData.h"
#include "engine/core/Random.h"
#include "stats/characters/CharacterSkill.h"

namespace Kazven::Ingame {

namespace {

TargetManager::Answer FindTargets(const Data::SkillInfo& row, CharacterBehaviour& owner) {
    TargetManager* search = GameManager::Instance()->RefTargetManager.get();
    if (!search) return {};
    return search->FindSkillTarget(row.skillTarget, row.targetFilter, owner, row.targetCount);
}

TargetManager::Answer FindReceivers(const Data::SkillBuff& buff, const Data::SkillInfo& row,
                                    CharacterBehaviour& owner, CharacterBehaviour* customTarget,
                                    const InvokeEventData* invokeData) {
    if (buff.buffTarget == EBuffTarget::target) return FindTargets(row, owner);
    if (buff.buffTarget == EBuffTarget::custom) {
        bool isMeant = customTarget && (buff.buffTargetFilter == EBuffEffectType::none ||
                                        customTarget->HaveBuffType(buff.buffTargetFilter));
        return isMeant ? TargetManager::Answer({customTarget}) : std::nullopt;
    }
    TargetManager* search = GameManager::Instance()->RefTargetManager.get();
    if (!search) return {};
    return search->FindBuffTarget(buff.buffTarget, buff.buffTargetFilter, owner,
                                  invokeData ? invokeData->attacker.get() : nullptr, {},
                                  buff.buffTargetCount);
}

}  // namespace

Skill::Skill(CharacterBehaviour& owner, std::shared_ptr<Data::CharacterSkill> characterSkill)
    : OwnerBh(owner),
      CharSkill(std::move(characterSkill)),
      mSkillInfo(&CharSkill->TableInfo()),
      skillType(mSkillInfo->skillType) {}

void Skill::GiveBuffs(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                      const InvokeEventData* invokeData) const {
    // Copies: an answer may take this skill away.
    std::shared_ptr<Data::CharacterSkill> slot = CharSkill;
    const Data::SkillInfo& row = *mSkillInfo;
    engine::Ref<CharacterBehaviour> owner = OwnerBh;
    for (const auto& buff : row.useBuffList)
        if (buff->buffCondition == condition && owner)
            SkillPassive::Invoke(*buff, row, *slot, *owner, customTargetBh, invokeData);
}

// --- passive skills

void SkillPassive::TryInvoke(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                             const InvokeEventData* invokeData) {
    GiveBuffs(condition, customTargetBh, invokeData);
}

void SkillPassive::Invoke(const Data::SkillBuff& buffInfo, const Data::SkillInfo& skillInfo,
                          const Data::CharacterSkill& charSkill, CharacterBehaviour& ownerBh,
                          CharacterBehaviour* customTargetBh, const InvokeEventData* invokeData) {
    auto receivers = FindReceivers(buffInfo, skillInfo, ownerBh, customTargetBh, invokeData);
    if (!receivers) return;
    for (CharacterBehaviour* receiver : *receivers) {
        if (receiver->IsGone() || receiver->Dead) continue;
        if (!CheckCondition(buffInfo.buffCondition, ownerBh) || buffInfo.buffId == 0) continue;
        if (engine::Random::Value() > skillInfo.rate) continue;
        auto buff = std::make_shared<_Buff>();
        buff->InitBuffInfo(buffInfo, charSkill.BuffDuration(buffInfo.buffIdx), &ownerBh, receiver);
        BuffManager::Instance()->AddBuff(buff);
    }
}

bool SkillPassive::CheckCondition(EBuffCondition condition, const CharacterBehaviour& ownerBh) {
    const Damageable& counts = *ownerBh.RefDamageable;
    switch (condition) {
        case EBuffCondition::none: return false;
        case EBuffCondition::damaged2: return counts.DamagedCnt % 2 == 0;
        case EBuffCondition::damaged3: return counts.DamagedCnt % 3 == 0;
        case EBuffCondition::damaged4: return counts.DamagedCnt % 4 == 0;
        case EBuffCondition::damaged5: return counts.DamagedCnt % 5 == 0;
        case EBuffCondition::damaged10: return counts.DamagedCnt % 10 == 0;
        case EBuffCondition::damaged15: return counts.DamagedCnt % 15 == 0;
        case EBuffCondition::fire_5: return counts.AttackCnt % 5 == 0;
        default: return true;
    }
}

// --- skills that cool down

SkillWithCooldown::SkillWithCooldown(CharacterBehaviour& owner,
                                     std::shared_ptr<Data::CharacterSkill> characterSkill)
    : Skill(owner, std::move(characterSkill)) {
    tCool = cCool = CharSkill->CoolTime();
}
void SkillWithCooldown::CalcSkillTCool() { tCool = CharSkill->CoolTime(); }
void SkillWithCooldown::TryInvoke(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                                  const InvokeEventData* invokeData) {
    GiveBuffs(condition, customTargetBh, invokeData);
}

// One that may not go off by itself stays ready for its button.
void SkillWithCooldown::TryRun(float dt) {
    if (skillType == ESkillType::none) return;
    cCool -= dt;
    if (cCool > 0 || !OwnerBh) return;
    if (!OwnerBh->IsMonster) {
        const std::string& state = OwnerBh->GetCurrState();
        if (!Data::SettingData::AutoSkill() || state == "Wait" || state == "Entry") return;
    }
    Run();
}
void SkillWithCooldown::Run() {
    CharacterBehaviour* owner = OwnerBh.get();
    if (!owner || owner->Dead) return;
    cCool = tCool;
    if (owner->BuffStatusRate.IsCantSkill()) return;
    BehaviourTracker::Append(EBehaviour::use_skill, 1, 0);
    Use(*owner);
}
void SkillWithCooldown::SayTitle(const CharacterBehaviour& owner) const {
    if (owner.CharStatUI) owner.CharStatUI->StartDialogue(CharSkill->Title());
}

void SkillActive::Use(CharacterBehaviour& owner) {
    const Data::SkillInfo& row = *mSkillInfo;
    auto targets = FindTargets(row, owner);
    if (targets && (row.baseDamage > 0 || row.damageAddRate > 0)) InflictDamage(owner, *targets);
    if (owner.Dead) return;  // of an answer
    owner.RefSkillController->Invoke(EBuffCondition::use_active);
    if (owner.Dead) return;
    if (row.skillCategory != ESkillCategory::Witch) owner.CastSkill(row);
    if (row.skillCategory != ESkillCategory::Pet) return;
    owner.ChangeState(engine::EnumName(EDragonState::Skill));
    // Its animation has nothing left to cast.
    if (auto* member = dynamic_cast<PartyBehaviour*>(&owner)) member->IsUsekill = true;
    SayTitle(owner);
}
void SkillActive::InflictDamage(CharacterBehaviour& owner,
                                const std::vector<CharacterBehaviour*>& targets) const {
    float damage = CharSkill->Damage();
    for (CharacterBehaviour* target : targets) {
        if (target->IsGone() || target->Dead) continue;
        if (VFXController* effects = VFXController::Existing())
            effects->Trigger(owner.VFXSkillHash, target->GetTransform().Position());
        target->RefDamageable->TakeDamageFromSkill(damage, &owner, 0, false);
    }
}

void SkillBullet::Use(CharacterBehaviour& owner) {
    owner.FireSkillBullet(CharSkill);
    SayTitle(owner);
    if (mSkillInfo->skillCategory != ESkillCategory::Witch) owner.CastSkill(*mSkillInfo);
}

}  // namespace Kazven::Ingame
