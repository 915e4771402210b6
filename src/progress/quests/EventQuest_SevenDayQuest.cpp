#include "progress/quests/EventQuest_SevenDayQuest.h"

#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "progress/events/TotalEventsData.h"

namespace Kazven::Data {

EventQuestInfo_SevenDayQuest::EventQuestInfo_SevenDayQuest(const Row& row)
    : QuestInfo(row),
      eventId(row.Text("event_id")),
      sevenDayQuestId(row.Text("seven_day_quest_id")),
      day(row.Int("day")) {}

EventQuest_SevenDayQuest::EventQuest_SevenDayQuest(std::shared_ptr<const EventQuestInfo_SevenDayQuest> info)
    : TableInfo(std::move(info)) {
    if (TableInfo) Id = TableInfo->id;
}
void EventQuest_SevenDayQuest::ToDictionary_Child(ValueMap& dicData) const {
    Quest::ToDictionary_Child(dicData);
    dicData.Set("IsGetReward", IsGetReward);
}
void EventQuest_SevenDayQuest::Parse_Child(const ValueMap& dicData) {
    Quest::Parse_Child(dicData);
    ReadSaved(dicData, "IsGetReward", IsGetReward);
}

bool EventQuest_SevenDayQuest::HasEvent() const {
    auto event = TotalEventsData::Instance()->GetEvent(TableInfo->eventId);
    return event && dynamic_cast<const kzIngameEvent_SevenDayQuest*>(&*event);
}
void EventQuest_SevenDayQuest::Append(int cnt) {
    if (HasEvent()) Quest::Append(cnt);
}
void EventQuest_SevenDayQuest::Set(int cnt) {
    if (HasEvent() && !Lock()) Quest::Set(cnt);
}
void EventQuest_SevenDayQuest::Save() { TotalEventsData::Instance()->SaveData(*this); }

}  // namespace Kazven::Data
