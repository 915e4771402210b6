#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/enums/EStat.h"
#include "stats/skills/SkillInfo.h"

namespace Kazven::Data {

class Character;

// One skill slot of a character. What it names of the skill table must exist: an unknown id throws.
class CharacterSkill {
public:
    int SkId = 0;  // 0: empty
    int SkLv = 0;
    bool Lock = true;  // cannot be used
    int Idx = 0;
    const Character* OwnerCharacter = nullptr;  // whose stats feed the damage

    const SkillInfo& TableInfo() const;
    int MaxLv() const { return TableInfo().maxLv; }

    void InitSkill(int skillId, int skillLv) {
        SkId = skillId;
        SkLv = skillLv;
    }
    // Takes over id, level and lock.
    void Clone(const CharacterSkill& otherSkill);
    void Remove() { InitSkill(0, 0); }
    void LevelUp(int lv) { SkLv += lv; }
    bool IsMax() const { return SkLv >= MaxLv(); }
    void UnLock() { Lock = false; }
    bool Available() const { return !Lock && SkId != 0; }
    bool Empty() const { return SkId == 0; }
    bool Equals(const CharacterSkill& otherSkill) const { return SkId == otherSkill.SkId; }

    std::string Title() const;
    std::string Name() const;  // empty without a table row
    std::string LvStr() const { return "Lv." + std::to_string(SkLv); }
    std::string TitleWithLv() const { return LvStr() + " " + Title(); }
    std::string Desc() const;
    std::string GetDamageAddValueInfoStr() const;
    std::string ToString() const;

    float BaseDamage() const;
    float AddDamageRate() const;
    float DamageAddValue() const;
    float Damage() const;
    float CoolTime() const;  // seconds
    // Of the buff in that slot of the row, from 0; it must be filled.
    float BuffDuration(int idx) const;
    float BuffDefaultValue(int idx) const;
    float BuffTriggerValue(int idx) const;
    float BuffTriggerIdBuffValue(int idx) const;  // of the buff that this one triggers; 0 for none

    static float GetAddStat(const Character* character, EStat addStat);

private:
    float Grown(float atLevel1, ESkillValueType kind) const;
    const SkillBuff& BuffSlot(int idx) const;
    const BuffInfo& BuffRow(int idx) const;

    mutable const SkillInfo* mLazySkillInfo = nullptr;
};

// The skill slots of a character.
class CharacterSkillBucket {
public:
    using Slot = std::shared_ptr<CharacterSkill>;
    std::vector<Slot> Skills;

    void Initialize(int size);  // empty, locked slots
    void SetOwner(const Character& character);
    std::shared_ptr<CharacterSkillBucket> Clone() const;  // without an owner
    void PresetForDragon() { SetLock(0, false); }
    void UnLockAll();
    void SetLock(int idx, bool isLock);

    // Into the first empty slot, locked or not; false when there is none.
    bool AddSkill(int skillId, int skillLv);
    bool RemoveSkill(int skillId);
    void RemoveAll();
    bool AddSkillLevel(int skillID, int skillLv);
    CharacterSkill* FindSkill(int skillId) const;
    bool Contain(int skillId) const { return FindSkill(skillId) != nullptr; }
    int GetSkillId(int idx) const { return Skills.at(static_cast<size_t>(idx))->SkId; }
    int GetSkillLv(int idx) const { return Skills.at(static_cast<size_t>(idx))->SkLv; }
    int UnlockSkillCnt() const;
    std::string SimpleSkillLvNameAll() const;

    std::vector<Slot> Union(const CharacterSkillBucket& otherBucket) const;
    // The other bucket's slots of the skills that can be used here.
    std::vector<Slot> Intersect(const CharacterSkillBucket& otherBucket) const;
    // What can be used in the second bucket and not in the first.
    static std::vector<Slot> Except(const CharacterSkillBucket& firstBucket,
                                    const CharacterSkillBucket& secondBucket);
};

}  // namespace Kazven::Data
