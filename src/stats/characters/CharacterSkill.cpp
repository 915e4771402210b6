#include "stats/characters/CharacterSkill.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Format.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZMath.h"
#include "stats/GlobalBuffManager.h"
#include "stats/characters/Character.h"
#include "stats/skills/SkillsData.h"

namespace Kazven::Data {

namespace {

constexpr float ShortestCoolTime = 5;  // seconds

// Kinds of values that each buff slot has come in families of four.
constexpr int StepOf(ESkillValueType kind, ESkillValueType first) {
    return static_cast<int>(kind) - static_cast<int>(first);
}
constexpr bool InFamily(ESkillValueType kind, ESkillValueType first) {
    return StepOf(kind, first) >= 0 && StepOf(kind, first) < static_cast<int>(SkillInfo::BuffSlots);
}

}  // namespace

const SkillInfo& CharacterSkill::TableInfo() const {
    if (!mLazySkillInfo || mLazySkillInfo->id != SkId)
        mLazySkillInfo = &SkillsData::Instance()->FindSkillInfo(SkId);
    return *mLazySkillInfo;
}

void CharacterSkill::Clone(const CharacterSkill& otherSkill) {
    InitSkill(otherSkill.SkId, otherSkill.SkLv);
    Lock = otherSkill.Lock;
}

std::string CharacterSkill::Title() const { return KZLocalization::Get(TableInfo().name); }
std::string CharacterSkill::Name() const {
    return SkillsData::Instance()->SkillInfoDic.Contains(SkId) ? Title() : std::string();
}
std::string CharacterSkill::ToString() const {
    return engine::Format("{0};{1};{2}", SkId, SkLv, Lock ? "True" : "False");
}

float CharacterSkill::Grown(float atLevel1, ESkillValueType kind) const {
    return atLevel1 + TableInfo().Growth(kind) * static_cast<float>(SkLv - 1);
}
float CharacterSkill::BaseDamage() const {
    return Grown(static_cast<float>(TableInfo().baseDamage), ESkillValueType::dmg_base);
}
float CharacterSkill::AddDamageRate() const {
    return Grown(TableInfo().damageAddRate, ESkillValueType::dmg_add_rate);
}
float CharacterSkill::DamageAddValue() const {
    return GetAddStat(OwnerCharacter, TableInfo().damageAddStat) * AddDamageRate();
}

float CharacterSkill::Damage() const {
    float damage = BaseDamage() + DamageAddValue();
    if (OwnerCharacter->CType != ECharType::Pet && OwnerCharacter->CType != ECharType::Witch) return damage;
    const GlobalBuffManager& account = *GlobalBuffManager::Instance();
    return damage * (1 + std::max(account.PotentialStatus[EStatType::SkillDmg], 0.0f) +
                     std::max(account.BuffStatusRate.Skill_Dmg, 0.0f));
}

float CharacterSkill::CoolTime() const {
    return KZMath::Round(std::max(TableInfo().cooldown, ShortestCoolTime), 2);
}

const SkillBuff& CharacterSkill::BuffSlot(int idx) const {
    const auto& buff = TableInfo().buffArray.at(static_cast<size_t>(idx));
    if (!buff)
        throw std::out_of_range("SkillTable: skill " + std::to_string(SkId) + " has no buff " +
                                std::to_string(idx + 1));
    return *buff;
}
const BuffInfo& CharacterSkill::BuffRow(int idx) const {
    const BuffInfo* row = SkillsData::Instance()->FindBuffInfo(BuffSlot(idx).buffId);
    if (!row) throw std::out_of_range("BuffTable: no buff " + std::to_string(BuffSlot(idx).buffId));
    return *row;
}
float CharacterSkill::BuffDuration(int idx) const {
    auto kind = static_cast<ESkillValueType>(static_cast<int>(ESkillValueType::buff_duration_1) + idx);
    return Grown(BuffSlot(idx).durationTime, kind);
}
float CharacterSkill::BuffDefaultValue(int idx) const { return BuffRow(idx).defaltValue; }
float CharacterSkill::BuffTriggerValue(int idx) const { return BuffRow(idx).triggerValue; }
float CharacterSkill::BuffTriggerIdBuffValue(int idx) const {
    const BuffInfo* triggered = SkillsData::Instance()->FindBuffInfo(BuffRow(idx).triggerBuffId);
    return triggered ? triggered->defaltValue : 0;
}

float CharacterSkill::GetAddStat(const Character* character, EStat addStat) {
    if (!character) return 0;
    switch (addStat) {
        case EStat::Atk: return character->Stat.Atk;
        case EStat::Def: return character->Stat.Def;
        case EStat::Hp: return character->Stat.Hp;
        default: return 0;
    }
}

std::string CharacterSkill::GetDamageAddValueInfoStr() const {
    switch (TableInfo().damageAddStat) {
        case EStat::Atk: return KZLocalization::ConstFormat("공격력의 {0:P0}", AddDamageRate());
        case EStat::Def: return KZLocalization::ConstFormat("방어력의 {0:P0}", AddDamageRate());
        case EStat::Hp: return KZLocalization::ConstFormat("생명력의 {0:P0}", AddDamageRate());
        default: return "";
    }
}

std::string CharacterSkill::Desc() const {
    using enum ESkillValueType;
    const SkillInfo& row = TableInfo();
    auto argument = [&](ESkillValueType kind) -> engine::FormatArgument {
        switch (kind) {
            case damage: return engine::FormatNumber(Damage(), "#,#0");
            case add_damage: return GetDamageAddValueInfoStr();
            case dmg_base: return engine::FormatNumber(BaseDamage(), "#,#0");
            case dmg_add_rate: return AddDamageRate();
            case target_count: return KZLocalization::ConstFormat("TargetCount_N", row.targetCount);
            case ESkillValueType::rate: return row.rate;
            default: break;
        }
        if (InFamily(kind, buff_duration_1)) return BuffDuration(StepOf(kind, buff_duration_1));
        if (InFamily(kind, buff_defaultValue_1)) return BuffDefaultValue(StepOf(kind, buff_defaultValue_1));
        if (InFamily(kind, buff_target_count1))
            return BuffSlot(StepOf(kind, buff_target_count1)).buffTargetCount;
        if (InFamily(kind, buff_trigger_id_buff_defaultValue_1))
            return BuffTriggerIdBuffValue(StepOf(kind, buff_trigger_id_buff_defaultValue_1));
        return "";
    };
    std::vector<engine::FormatArgument> arguments;
    for (ESkillValueType kind : row.descValueArray) arguments.push_back(argument(kind));
    return engine::FormatText(KZLocalization::Get(row.desc), arguments);
}

void CharacterSkillBucket::Initialize(int size) {
    Skills.clear();
    for (int i = 0; i < size; ++i) Skills.push_back(std::make_shared<CharacterSkill>());
}

void CharacterSkillBucket::SetOwner(const Character& character) {
    for (size_t i = 0; i < Skills.size(); ++i) {
        Skills[i]->OwnerCharacter = &character;
        Skills[i]->Idx = static_cast<int>(i);
    }
}

std::shared_ptr<CharacterSkillBucket> CharacterSkillBucket::Clone() const {
    auto copy = std::make_shared<CharacterSkillBucket>();
    copy->Initialize(static_cast<int>(Skills.size()));
    for (size_t i = 0; i < Skills.size(); ++i) copy->Skills[i]->Clone(*Skills[i]);
    return copy;
}

void CharacterSkillBucket::UnLockAll() {
    for (const Slot& slot : Skills) slot->UnLock();
}
void CharacterSkillBucket::SetLock(int idx, bool isLock) {
    if (idx >= 0 && static_cast<size_t>(idx) < Skills.size()) Skills[static_cast<size_t>(idx)]->Lock = isLock;
}

CharacterSkill* CharacterSkillBucket::FindSkill(int skillId) const {
    auto found = std::ranges::find(Skills, skillId, [](const Slot& slot) { return slot->SkId; });
    return found == Skills.end() ? nullptr : found->get();
}
bool CharacterSkillBucket::AddSkill(int skillId, int skillLv) {
    CharacterSkill* free = skillId == 0 ? nullptr : FindSkill(0);
    if (free) free->InitSkill(skillId, skillLv);
    return free != nullptr;
}
bool CharacterSkillBucket::RemoveSkill(int skillId) {
    CharacterSkill* held = FindSkill(skillId);
    if (held) held->Remove();
    return held != nullptr;
}
void CharacterSkillBucket::RemoveAll() {
    for (const Slot& slot : Skills) slot->Remove();
}
bool CharacterSkillBucket::AddSkillLevel(int skillID, int skillLv) {
    CharacterSkill* held = FindSkill(skillID);
    if (held) held->LevelUp(skillLv);
    return held != nullptr;
}
int CharacterSkillBucket::UnlockSkillCnt() const {
    return static_cast<int>(std::ranges::count_if(Skills, [](const Slot& slot) { return !slot->Lock; }));
}
std::string CharacterSkillBucket::SimpleSkillLvNameAll() const {
    std::string lines;
    for (const Slot& slot : Skills)
        if (slot->Available()) lines += slot->TitleWithLv() + "\n";
    return lines;
}

std::vector<CharacterSkillBucket::Slot> CharacterSkillBucket::Union(
    const CharacterSkillBucket& otherBucket) const {
    std::vector<Slot> all = Skills;
    for (const Slot& slot : otherBucket.Skills)
        if (std::ranges::find(all, slot) == all.end()) all.push_back(slot);
    return all;
}
std::vector<CharacterSkillBucket::Slot> CharacterSkillBucket::Intersect(
    const CharacterSkillBucket& otherBucket) const {
    std::vector<Slot> shared;
    for (const Slot& slot : Skills) {
        if (!slot->Available()) continue;
        auto same =
            std::ranges::find_if(otherBucket.Skills, [&](const Slot& other) { return other->Equals(*slot); });
        if (same != otherBucket.Skills.end()) shared.push_back(*same);
    }
    return shared;
}
std::vector<CharacterSkillBucket::Slot> CharacterSkillBucket::Except(
    const CharacterSkillBucket& firstBucket, const CharacterSkillBucket& secondBucket) {
    std::vector<Slot> rest, shared = firstBucket.Intersect(secondBucket);
    for (const Slot& slot : secondBucket.Skills)
        if (slot->Available() &&
            std::ranges::none_of(shared, [&](const Slot& other) { return other->Equals(*slot); }))
            rest.push_back(slot);
    return rest;
}

}  // namespace Kazven::Data
