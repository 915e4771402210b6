#pragma once

#include "foundation/enums/ETermType.h"
#include "progress/quests/Quest.h"

namespace Kazven::Data {

// A quest in tiers: each asks for more than the one before and pays the same.
class TieredQuest : public Quest {
public:
    int RewardCnt = 0;  // tiers claimed

    bool Lock() const override { return MaxLevel() != 0 && RewardCnt >= MaxLevel(); }
    float Progress() const override { return Lock() ? 1 : Quest::Progress(); }
    std::string ProgressText() const override { return Lock() ? "MAX" : Quest::ProgressText(); }

protected:
    int64_t Goal() const override { return int64_t{Info().goal} * (RewardCnt + 1); }
    void MarkClaimed() override { ++RewardCnt; }
    virtual int MaxLevel() const = 0;  // 0: no end
};

// A row of AchievementTable.
struct AchievementInfo : QuestInfo {
    int maxLevel = 0;
    bool isGoalReset = false;  // a claim takes its goal off the count

    explicit AchievementInfo(const Row& row);
};

// Lasts for good.
class Achievement : public TieredQuest {
public:
    std::shared_ptr<const AchievementInfo> TableInfo;
    double TotalCount = 0;  // of everything that was ever counted

    Achievement() = default;  // to be loaded
    explicit Achievement(std::shared_ptr<const AchievementInfo> info);
    EDataType DataType() const override { return EDataType::Achievement; }
    const QuestInfo& Info() const override { return *TableInfo; }

    void Append(int cnt) override;
    void Set(int cnt) override;

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
    void MarkClaimed() override;
    int MaxLevel() const override { return TableInfo->maxLevel; }
    eItemLogResult ClaimReason() const override { return eItemLogResult::I_GET_QUEST_ITEM_ACHIVE; }
};

// A row of QuestTabListTable: quests for a season.
struct QuestTabInfo {
    std::string key, loc_name, loc_desc, iconName;
    int64_t startTick = 0, endTick = 0;

    explicit QuestTabInfo(const Row& row);
    std::string Name() const;
    std::string Desc() const;
    bool IsVaild() const;  // open now
    bool IsBeforeStart() const;
    bool IsOver() const;
    std::string RemainTimeStr() const;
};

// A row of TimeLimitQuestTable.
struct TimeLimitQuestInfo : QuestInfo {
    std::string Key;  // of its tab
    int maxLevel = 0;
    ETermType ResetType = ETermType::None;

    explicit TimeLimitQuestInfo(const Row& row);
};

// Counts while its tab is open, and starts over each day, week or month if its row says so.
class TimeLimitQuest : public TieredQuest {
public:
    std::shared_ptr<const TimeLimitQuestInfo> TableInfo;
    int64_t NextResetTick = 0;

    TimeLimitQuest() = default;  // to be loaded
    explicit TimeLimitQuest(std::shared_ptr<const TimeLimitQuestInfo> info);
    EDataType DataType() const override { return EDataType::TimeLimitQuest; }
    const QuestInfo& Info() const override { return *TableInfo; }

    std::string Desc() const override { return TableInfo->Desc(TableInfo->goal); }  // names its first goal
    bool CheckReset() override;
    // All tiers at once; a ranged reward pays its lower bound for each.
    void AllReveiveReward(std::vector<Reward>* TotalReward) override;

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
    int MaxLevel() const override { return TableInfo->maxLevel; }
    eItemLogResult ClaimReason() const override { return eItemLogResult::I_GET_QUEST_TIMELIMITQUEST; }
};

}  // namespace Kazven::Data
