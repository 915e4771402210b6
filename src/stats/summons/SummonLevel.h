#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/data/OrderedMap.h"
#include "foundation/enums/EUserSummonLevelType.h"

namespace Kazven::Data {

class Row;

// A row of UserSummonLevelTable: a level of one kind of summon.
struct SummonLevelInfo {
    int id = 0;
    EUserSummonLevelType summonType = EUserSummonLevelType::Equip_Summon_Staff;
    int lv = 0;
    int needExp = 0;                                         // to leave this level
    Reward reward;                                           // once, for reaching it
    engine::OrderedMap<std::string, float> diaProbGradeDic;  // weight of each outcome, by its column

    SummonLevelInfo() = default;
    explicit SummonLevelInfo(const Row& row);
};

// A row of UserSummonItemTable: what the outcomes of one kind of summon give.
struct SummonItemInfo {
    int id = 0;
    EUserSummonLevelType summonType = EUserSummonLevelType::Equip_Summon_Staff;
    engine::OrderedMap<std::string, int> dicItemId;  // item id, by the same columns

    SummonItemInfo() = default;
    explicit SummonItemInfo(const Row& row);
};

// How often the player has summoned of one kind: each pull is a point of experience, each level has better
// odds and pays a reward once. It is saved within the account record; every change marks that.
class SummonLevel {
public:
    int Level = 1;
    int Exp = 0;             // towards the next level
    int64_t SummonTick = 0;  // midnight of the day that the free summons count for
    int FreeSummonCount = 0;
    std::vector<int> RewardGetList;  // levels whose reward was claimed

    explicit SummonLevel(EUserSummonLevelType type) : summonType(type) {}
    EUserSummonLevelType Type() const { return summonType; }

    bool isMaxLv() const;  // a kind without rows always is
    int GetNeedExp() const;
    // Climbs as many levels as the experience pays for; the rest is kept.
    void AddExp(int exp);
    void CheckLevelUp();

    // Starts the free summons of a new day; true when it did.
    bool CheckReset();
    void AddFreeSummonCnt(int count);
    int CurrentFreeSummonCount() const { return FreeSummonCount; }
    void ForceResetFreeCount();
    // No kind offers free summons or summons for gold.
    static constexpr int CurrentFreeSummonCountMax() { return 0; }
    static constexpr int GetRemainFreeSummonCount() { return 0; }
    static constexpr bool IsAvailableGoldSummon(int /*cnt*/) { return false; }

    // Weights of the summons that draw a rank and a grade, whatever the level: they have one outcome.
    static constexpr std::array<float, 1> CurrentDiaSummonProbRank() { return {0}; }
    static constexpr std::array<float, 1> CurrentDiaSummonProbGrade() { return {0}; }
    static constexpr std::array<float, 1> CurrentGoldSummonProbRank() { return {0}; }
    static constexpr std::array<float, 1> CurrentGoldSummonProbGrade() { return {0}; }

    bool IsGetReward(int lv) const;
    // Notes that the reward was claimed; who asks has granted it.
    void GetReward(int lv);

    engine::ValueMap ToDictionary() const;
    void Parse(const engine::ValueMap& dicData);

private:
    const engine::OrderedMap<int, SummonLevelInfo>& Rows() const;
    bool LevelUP();

    EUserSummonLevelType summonType;
};

}  // namespace Kazven::Data
