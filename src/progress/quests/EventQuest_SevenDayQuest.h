#pragma once

#include "progress/quests/Quest.h"

namespace Kazven::Data {

// A row of EventQuest_SevenDayQuestTable.
struct EventQuestInfo_SevenDayQuest : QuestInfo {
    std::string eventId, sevenDayQuestId;
    int day = 0;  // can be claimed from this day of the event on

    explicit EventQuestInfo_SevenDayQuest(const Row& row);
};

// A quest of a seven-day event: it counts while the player has that event, also past its goal.
class EventQuest_SevenDayQuest : public Quest {
public:
    std::shared_ptr<const EventQuestInfo_SevenDayQuest> TableInfo;
    bool IsGetReward = false;

    // Without a row it is to be loaded.
    explicit EventQuest_SevenDayQuest(std::shared_ptr<const EventQuestInfo_SevenDayQuest> info = nullptr);
    EDataType DataType() const override { return EDataType::EventQuest_SevenDayQuest; }
    const QuestInfo& Info() const override { return *TableInfo; }
    bool Lock() const override { return Clear() && IsGetReward; }

    void Append(int cnt) override;
    void Set(int cnt) override;

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
    void MarkClaimed() override { IsGetReward = true; }
    eItemLogResult ClaimReason() const override { return eItemLogResult::I_EVENT_QUEST_REWARD; }
    void Save() override;
    void ShowOnButton(bool) override {}  // its event shows it

private:
    bool HasEvent() const;
};

}  // namespace Kazven::Data
