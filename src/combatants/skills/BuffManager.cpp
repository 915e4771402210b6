#include "combatants/skills/BuffManager.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "battle/core/GameManager.h"
#include "battle/presentation/VFXController.h"
#include "battle/units/TargetManager.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/CharacterBehaviour.h"
#include "stats/skills/SkillsData.h"

namespace Kazven::Ingame {

using Data::StatusRate;

// --- one buff

_Buff::_Buff(int buffId, float seconds, CharacterBehaviour* target, CharacterBehaviour* caster)
    : CasterBh(caster),
      TargetBh(target),
      TableInfo(Data::SkillsData::Instance()->FindBuffInfo(buffId)),
      duration(seconds),
      curDuration(seconds),
      BuffValue(TableInfo->defaltValue) {}
void _Buff::InitBuffInfo(const Data::SkillBuff& skillInfo, float buffDuration, CharacterBehaviour* casterBh,
                         CharacterBehaviour* targetBh) {
    *this = _Buff(skillInfo.buffId, buffDuration, targetBh, casterBh);
}
void _Buff::InitBuffInfo(const Data::BuffInfo& buffInfo, int sec, CharacterBehaviour* casterBh,
                         CharacterBehaviour* targetBh) {
    *this = _Buff(buffInfo.id, static_cast<float>(sec), targetBh, casterBh);
}
void _Buff::InitTimeAttackBuffInfo(const Data::BuffInfo* buffInfo, CharacterBehaviour* targetBh) {
    if (!buffInfo) return;
    TargetBh = targetBh;
    BuffValue = buffInfo->defaltValue;
}
std::shared_ptr<_Buff> _Buff::Clone(CharacterBehaviour* targetBh) const {
    auto copy = std::make_shared<_Buff>(*this);
    copy->TargetBh = targetBh;
    copy->curDuration = duration;
    return copy;
}

int _Buff::ID() const { return TableInfo->id; }
EBuffEffectType _Buff::BuffEffectType() const { return TableInfo->buffEffectType; }
EBuffType _Buff::BuffType() const { return TableInfo->buffType; }
bool _Buff::isInfinity() const { return TableInfo->isInfinity; }
float _Buff::RemainTimeRatio() const {
    return isInfinity() || duration == 0 ? 0 : 1 - curDuration / duration;
}
void _Buff::CalcDuration(float seconds) {
    if (seconds > curDuration) duration = curDuration = seconds;
}

// --- what buffs do

namespace {

const std::map<EBuffEffectType, float StatusRate::*> Rates = {
    {EBuffEffectType::atk_up, &StatusRate::AtkRate},
    {EBuffEffectType::def_up, &StatusRate::DefRate},
    {EBuffEffectType::hp_up, &StatusRate::HpRate},
    {EBuffEffectType::recovery_up, &StatusRate::RecoveryRate},
    {EBuffEffectType::cri_up, &StatusRate::CriAddRate},
    {EBuffEffectType::cri_dmg_up, &StatusRate::CriDmgAddRate},
    {EBuffEffectType::cool_recovery_up, &StatusRate::CoolRecoveryRate},
    {EBuffEffectType::vampire, &StatusRate::VampireRate},
    {EBuffEffectType::exp_potion_up, &StatusRate::ExpPotionUp},
    {EBuffEffectType::gold_up, &StatusRate::GoldUp},
    {EBuffEffectType::add_damage_normal, &StatusRate::AddDamage_Normal},
    {EBuffEffectType::add_damage_skill, &StatusRate::AddDamage_Skill},
    {EBuffEffectType::ignore_damage_rate, &StatusRate::DamageIgnoreRate},
};
const std::map<EBuffEffectType, bool StatusRate::*> Flags = {
    {EBuffEffectType::ignore_damage, &StatusRate::IsIgnoreDamage},
    {EBuffEffectType::immune_cc, &StatusRate::IsImmuneCC},
    {EBuffEffectType::sleep, &StatusRate::IsSleep},
    {EBuffEffectType::disarray, &StatusRate::IsDisarray},
    {EBuffEffectType::slience, &StatusRate::IsSlience},
    {EBuffEffectType::freeze, &StatusRate::IsFreeze},
};
const std::map<EBuffEffectType, EAttr> Weaknesses = {
    {EBuffEffectType::hit_dmg_up_water, EAttr::Water},   {EBuffEffectType::hit_dmg_up_fire, EAttr::Fire},
    {EBuffEffectType::hit_dmg_up_nature, EAttr::Nature}, {EBuffEffectType::hit_dmg_up_light, EAttr::Light},
    {EBuffEffectType::hit_dmg_up_dark, EAttr::Dark},
};

}  // namespace

void BuffManager::Apply(const _Buff& buff, bool isOn) const {
    if (!buff.TargetBh) return;
    StatusRate& rates = buff.TargetBh->BuffStatusRate;
    EBuffEffectType effect = buff.BuffEffectType();
    float change = isOn ? buff.BuffValue : -buff.BuffValue;
    if (auto rate = Rates.find(effect); rate != Rates.end()) rates.*rate->second += change;
    if (effect == EBuffEffectType::aspd_up) rates.AspdRate -= change;  // less time between shots
    if (auto weak = Weaknesses.find(effect); weak != Weaknesses.end())
        rates.AddHitDmgAttr(weak->second, change);
    if (auto flag = Flags.find(effect); flag != Flags.end())
        rates.*flag->second = isOn || HaveBuff(*buff.TargetBh, effect);
}

// True when it has worked at once and leaves no trace.
bool BuffManager::InvokeInstantly(_Buff& buff) {
    CharacterBehaviour& target = *buff.TargetBh;
    CharacterBehaviour* caster = buff.CasterBh.get();
    float value = buff.BuffValue;
    switch (buff.BuffEffectType()) {
        case EBuffEffectType::heal_by_max_hp:
            target.RefDamageable->GainHealth(target.Hp() * value, true, true);
            return true;
        case EBuffEffectType::cool_reset: target.RefSkillController->ResetActiveSkillCool(); return true;
        case EBuffEffectType::damage_hp_per:
            target.RefDamageable->TakeDamageFromBuff(target.Hp() * value, caster, 0, false);
            return true;
        case EBuffEffectType::debuff_dispel:
            for (const BuffPtr& harm : GetBuffListByType(target, EBuffType::DeBuff)) RemoveBuff(target, harm);
            return true;
        case EBuffEffectType::kill_hp_under:
            if (target.isBoss || target.HpRate() > value) return false;
            target.RefDamageable->TakeDamageFromBuff(target.Hp(), caster, buff.TableInfo->vfxHash, false);
            return true;
        default: return false;
    }
}

// --- putting them on

void BuffManager::AddBuff(const BuffPtr& buff) {
    CharacterBehaviour* target = buff->TargetBh.get();
    if (!target || target->Dead) return;
    if (target->BuffStatusRate.IsImmuneCC && buff->BuffType() == EBuffType::CC) return;
    if (!buff->CasterBh) buff->CasterBh = target;
    if (InvokeInstantly(*buff)) return;

    auto carrier =
        std::ranges::find(dic_TotalBuffList, target, [](const Carrier& c) { return c.unit.get(); });
    if (carrier == dic_TotalBuffList.end())
        carrier = dic_TotalBuffList.insert(dic_TotalBuffList.end(), {target, {}});
    // A second one of the same kind only makes the first last longer.
    auto same = std::ranges::find(carrier->buffs, buff->ID(), [](const BuffPtr& held) { return held->ID(); });
    BuffPtr kept = same == carrier->buffs.end() ? buff : *same;
    if (kept == buff) {
        carrier->buffs.push_back(buff);
        Apply(*buff, true);
    } else {
        kept->CalcDuration(buff->duration);
    }
    if (kept->TableInfo->display) target->RefreshBuffIcon(kept);
}
bool BuffManager::AddAnonymouseBuff(int buffId, float duration, CharacterBehaviour* target,
                                    CharacterBehaviour* caster) {
    return duration > 0 && AddAnonymouseBuff(std::make_shared<_Buff>(buffId, duration, target, caster));
}
bool BuffManager::AddAnonymouseBuff(const BuffPtr& buff) {
    if (!buff) return false;
    AddBuff(buff);
    return true;
}

void BuffManager::InflictSelfBuffs(CharacterBehaviour& casterBh, const Data::CharacterSkill& charSkill) {
    for (const auto& buff : charSkill.TableInfo().useBuffList)
        if (buff->buffTarget == EBuffTarget::self) InflictBuffUnit(*buff, casterBh, charSkill);
}
void BuffManager::InflictBuffUnit(const Data::SkillBuff& skillBuff, CharacterBehaviour& casterBh,
                                  const Data::CharacterSkill& charSkill) {
    TargetManager* search = GameManager::Instance()->RefTargetManager.get();
    if (!search || skillBuff.buffCondition != EBuffCondition::none) return;
    const Data::SkillInfo& row = charSkill.TableInfo();
    auto targets = search->FindSkillTarget(row.skillTarget, row.targetFilter, casterBh, row.targetCount);
    auto receivers = search->FindBuffTarget(skillBuff.buffTarget, skillBuff.buffTargetFilter, casterBh,
                                            nullptr, targets, skillBuff.buffTargetCount);
    if (!receivers) return;
    for (CharacterBehaviour* receiver : *receivers) {
        auto buff = std::make_shared<_Buff>();
        buff->InitBuffInfo(skillBuff, charSkill.BuffDuration(skillBuff.buffIdx), &casterBh, receiver);
        AddBuff(buff);
    }
}

// --- while they last

void BuffManager::UpdateBuff(float dt) {
    std::erase_if(dic_TotalBuffList, [](const Carrier& c) { return !c.unit || c.buffs.empty(); });
    for (const BuffPtr& buff : All()) {
        if (buff->isInfinity()) continue;
        buff->UpdateBuff(dt);
        if (buff->curDuration <= 0)
            RemoveBuff(*buff->TargetBh, buff);
        else if (buff->TableInfo->display)
            buff->TargetBh->RefreshBuffIcon(buff);
    }
}

// The last one first. One that is taken off meanwhile does not work any more.
void BuffManager::ActBuff(CharacterBehaviour& bh) {
    for (const BuffPtr& buff : std::vector(BuffsOf(bh)) | std::views::reverse) {
        if (std::ranges::find(BuffsOf(bh), buff) == BuffsOf(bh).end()) continue;
        CharacterBehaviour* caster = buff->CasterBh.get();
        switch (buff->BuffEffectType()) {
            case EBuffEffectType::heal_dot_by_max_hp:
                bh.RefDamageable->GainHealth(bh.Hp() * buff->BuffValue, true, true);
                break;
            case EBuffEffectType::burn:
            case EBuffEffectType::poison:
            case EBuffEffectType::blood:
                if (caster)
                    bh.RefDamageable->TakeDamageFromBuff(caster->Atk() * buff->BuffValue, caster, 0, false);
                break;
            default: break;
        }
        VFXController* effects = buff->TableInfo->vfxName.empty() ? nullptr : VFXController::Existing();
        if (effects)
            effects->Trigger(buff->TableInfo->vfxHash, bh.GetTransform().Position(), 0, false, &bh.Owner());
    }
}

// --- taking them off

void BuffManager::RemoveBuff(CharacterBehaviour& charBh, const BuffPtr& buff) {
    auto carrier =
        std::ranges::find(dic_TotalBuffList, &charBh, [](const Carrier& c) { return c.unit.get(); });
    if (carrier == dic_TotalBuffList.end() || std::erase(carrier->buffs, buff) == 0) return;
    charBh.RemoveBuffIcon(buff);
    Apply(*buff, false);
}
void BuffManager::RemoveBuffAll(CharacterBehaviour& charBh) {
    for (const BuffPtr& buff : std::vector(BuffsOf(charBh))) RemoveBuff(charBh, buff);
}
void BuffManager::RemoveCasterBuff(CharacterBehaviour& casterBh) {
    for (const BuffPtr& buff : All())
        if (buff->CasterBh == &casterBh) RemoveBuff(*buff->TargetBh, buff);
}

// --- questions

const std::vector<BuffManager::BuffPtr>& BuffManager::BuffsOf(const CharacterBehaviour& unit) const {
    static const std::vector<BuffPtr> None;
    auto carrier = std::ranges::find(dic_TotalBuffList, &unit, [](const Carrier& c) { return c.unit.get(); });
    return carrier == dic_TotalBuffList.end() ? None : carrier->buffs;
}
std::vector<BuffManager::BuffPtr> BuffManager::All() const {
    std::vector<BuffPtr> all;
    for (const Carrier& carrier : dic_TotalBuffList)
        if (carrier.unit) all.insert(all.end(), carrier.buffs.begin(), carrier.buffs.end());
    return all;
}
std::vector<BuffManager::BuffPtr> BuffManager::CopyCurrBuff(const CharacterBehaviour& charBh) const {
    return BuffsOf(charBh);
}
std::vector<BuffManager::BuffPtr> BuffManager::GetBuffListByType(const CharacterBehaviour& charBh,
                                                                 EBuffType type) const {
    std::vector<BuffPtr> found;
    std::ranges::copy_if(BuffsOf(charBh), std::back_inserter(found),
                         [type](const BuffPtr& buff) { return buff->BuffType() == type; });
    return found;
}
bool BuffManager::HaveBuff(const CharacterBehaviour& charBh, EBuffEffectType type) const {
    return std::ranges::any_of(BuffsOf(charBh),
                               [type](const BuffPtr& buff) { return buff->BuffEffectType() == type; });
}
bool BuffManager::GetIsEmptyBuff(const CharacterBehaviour& charBh) const { return BuffsOf(charBh).empty(); }

}  // namespace Kazven::Ingame
