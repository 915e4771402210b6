#pragma once

#include "foundation/enums/ETermType.h"
#include "progress/quests/Quest.h"

namespace Kazven::Data {

// A quest with one goal that starts over with each new day or week; what was not claimed by then is lost.
class PeriodQuest : public Quest {
public:
    std::shared_ptr<const QuestInfo> TableInfo;
    int64_t ExpirationDate = 0;  // ticks at which it starts over
    bool Reward = false;         // claimed

    const QuestInfo& Info() const override { return *TableInfo; }
    bool Lock() const override { return Clear() && Reward; }
    bool CheckReset() override;

protected:
    PeriodQuest(ETermType period, std::shared_ptr<const QuestInfo> info);

    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
    bool TakesCounts() const override { return !Clear(); }  // a reached goal is enough
    void MarkClaimed() override { Reward = true; }
    virtual bool IsExpired() const = 0;

private:
    ETermType period_;
};

// Without a row they are to be loaded.
class DailyQuest : public PeriodQuest {
public:
    explicit DailyQuest(std::shared_ptr<const QuestInfo> info = nullptr)
        : PeriodQuest(ETermType::Daily, std::move(info)) {}
    EDataType DataType() const override { return EDataType::DailyQuest; }

protected:
    bool IsExpired() const override;
    eItemLogResult ClaimReason() const override { return eItemLogResult::I_GET_QUEST_ITEM_DAILY; }
    EBehaviour ClaimBehaviour() const override { return EBehaviour::clear_dailyquest; }
};

class WeeklyQuest : public PeriodQuest {
public:
    explicit WeeklyQuest(std::shared_ptr<const QuestInfo> info = nullptr)
        : PeriodQuest(ETermType::Weekly, std::move(info)) {}
    EDataType DataType() const override { return EDataType::WeeklyQuest; }

protected:
    bool IsExpired() const override;
    eItemLogResult ClaimReason() const override { return eItemLogResult::I_GET_QUEST_ITEM_WEEKLY; }
    EBehaviour ClaimBehaviour() const override { return EBehaviour::clear_weeklyquest; }
};

}  // namespace Kazven::Data
