#pragma once

#include <array>
#include <string>
#include <utility>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/EStat.h"
#include "foundation/enums/EStatType.h"

namespace Kazven::Data {

class Status;

// A value for every kind of stat: what bonuses, pools and intermediate results are made of. Sums are taken in
// single precision, in the order in which they are written.
class StatusClass {
public:
    static constexpr size_t Count = static_cast<size_t>(EStatType::Count);
    std::array<float, Count> StatArr{};

    float operator[](EStatType type) const { return StatArr[static_cast<size_t>(type)]; }
    float& operator[](EStatType type) { return StatArr[static_cast<size_t>(type)]; }
    float GetStat(EStatType type) const { return (*this)[type]; }
    void SetStat(EStatType type, float value) { (*this)[type] = value; }
    void AddStat(EStatType type, float value) { (*this)[type] += value; }
    void Clear() { StatArr.fill(0); }
    void CopyFrom(const StatusClass& other) { StatArr = other.StatArr; }
    void CopyFrom(const Status& other);  // everything but the six basic stats becomes 0

    StatusClass operator+(const StatusClass& other) const;
    StatusClass operator-(const StatusClass& other) const;
    StatusClass operator*(const StatusClass& other) const;
    StatusClass operator*(float factor) const;
    StatusClass operator/(float divisor) const;
    bool operator==(const StatusClass&) const = default;

    // Names and values as players read them; without "All" only of the stats that are not 0.
    std::vector<std::string> GetValueTypeStrList() const;
    std::vector<std::string> GetValueStrList() const;
    std::vector<std::string> GetValueTypeStrListAll() const;
    std::vector<std::string> GetValueStrListAll() const;
    std::vector<std::pair<EStatType, float>> GetValueTypePairList() const;
    std::vector<std::pair<EStatType, float>> GetValueTypePairListAll() const;
    // The lines of one basic stat: the flat value, its percentage, its multiplier.
    std::vector<std::string> GetValueStrList(EStat type) const;
};

// The six basic stats: the final line of a character, and the lines of the tables.
class Status {
public:
    float Atk = 0, Def = 0, Hp = 0, Recovery = 0, Cri = 0, CriDmg = 0;

    Status() = default;
    Status(float atk, float def, float hp, float recovery, float cri, float cridmg)
        : Atk(atk), Def(def), Hp(hp), Recovery(recovery), Cri(cri), CriDmg(cridmg) {}
    explicit Status(const StatusClass& other);

    void Clear() { *this = {}; }
    void AddValue(EStat type, float value);
    float GetValue(EStat type) const;

    Status operator+(const Status& other) const;
    Status operator-(const Status& other) const;
    Status operator*(const Status& other) const;
    Status operator*(float factor) const;
    Status operator/(float divisor) const;
    bool operator==(const Status&) const = default;

    std::string ToString() const;  // for debugging
    std::vector<std::string> GetValueTypeStrList() const;
    std::vector<std::string> GetValueStrList() const;
    std::vector<std::string> GetValueTypeStrListAll() const;
    std::vector<std::string> GetValueStrListAll() const;

private:
    std::array<float, 6> Parts() const { return {Atk, Def, Hp, Recovery, Cri, CriDmg}; }
};

// What buffs do to one unit in battle.
class StatusRate {
public:
    float AtkRate = 1, DefRate = 1, HpRate = 1, RecoveryRate = 1;  // factors
    float CriAddRate = 0, CriDmgAddRate = 0;
    float AspdRate = 1;          // factor on the time between shots: lower is faster
    float CoolRecoveryRate = 0;  // skills recover that much faster
    float VampireRate = 0;       // share of the damage dealt that heals
    float ExpPotionUp = 0, GoldUp = 0;
    float AddDamage_Normal = 0, AddDamage_Skill = 0;
    float DamageIgnoreRate = 0;  // chance that a hit does nothing
    bool IsIgnoreDamage = false, IsImmuneCC = false;
    bool IsSleep = false, IsDisarray = false;  // no attacks
    bool IsSlience = false, IsFreeze = false;  // no skills

    void Initialize() { *this = {}; }
    bool IsCantAttack() const { return IsSleep || IsDisarray; }
    bool IsCantSkill() const { return IsSlience || IsFreeze; }

    // More damage from attackers of that attribute. A buff that ends passes its value negated.
    void AddHitDmgAttr(EAttr attr, float value);
    float GetHitDmgAttr(EAttr attr) const;
    std::string ToString() const;  // for debugging

private:
    engine::OrderedMap<EAttr, float> HitDmgAttrDic;
};

// Account-wide rates outside the stats of characters.
struct GlobalBuffStatusRate {
    float Increase_Stage_Gold = 0;
    float Increase_Stage_Obsidian_Per = 0;
    float Boss_Dmg = 0;
    float Skill_Dmg = 0;
    float Normal_Dmg = 0;
};

}  // namespace Kazven::Data
