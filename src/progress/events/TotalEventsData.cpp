#include "progress/events/TotalEventsData.h"

#include <algorithm>
#include <tuple>

#include "data/framework/LoadRows.h"
#include "data/goals/kzQuestUtil.h"

namespace Kazven::Data {

ENGINE_COMPONENT(TotalEventsData);

namespace {

// The first row of each key counts.
template <class Key, class Info, class Field>
engine::Task<> LoadKeyed(engine::OrderedMap<Key, std::shared_ptr<const Info>>& rows, std::string table,
                         Field key) {
    rows.Clear();
    for (const auto& row : co_await LoadRows<Info>(std::move(table))) rows.Add((*row).*key, row);
}
template <class Info>
engine::Task<> LoadLists(engine::OrderedMap<std::string, std::vector<Info>>& lists, std::string table,
                         int Info::* order) {
    lists.Clear();
    for (const auto& row : co_await LoadRows<Info>(std::move(table))) lists[row->id].push_back(*row);
    for (auto& [id, list] : lists) std::ranges::stable_sort(list, {}, order);
}

template <class Info>
const std::vector<Info>& ListOf(const engine::OrderedMap<std::string, std::vector<Info>>& lists,
                                const std::string& id) {
    static const std::vector<Info> none;
    const auto* list = lists.Find(id);
    return list ? *list : none;
}

}  // namespace

engine::Task<> TotalEventsData::InitializeAsync() {
    co_await LoadKeyed(ingameEventInfoDic, "TotalEventTable", &kzIngameEventInfo::key);
    co_await LoadLists(eventLoginInfo, "EventLoginTable", &kzEventLoginInfo::day);
    co_await LoadKeyed(eventQuestInfo_SevenDayQuestDic, "EventQuest_SevenDayQuestTable",
                       &EventQuestInfo_SevenDayQuest::id);
    co_await LoadKeyed(eventSevenDayQuestInfoDic, "EventSevenDayQuestTable", &kzEventSevenDayQuestInfo::id);
    co_await LoadKeyed(eventPassGroupInfoDic, "EventPassGroupTable", &kzEventPassGroupInfo::id);
    co_await LoadKeyed(eventPassRewardDic, "EventPassRewardTable", &kzEventPassRewardInfo::id);
    co_await LoadKeyed(eventRouletteRewardInfoDic, "EventRouletteRewardTable",
                       &kzEventRouletteRewardInfo::id);
    co_await LoadKeyed(eventQuestInfoDic, "EventQuestTable", &kzEventQuestInfo::id);
    co_await LoadLists(eventQuestRewardInfoDic, "EventQuestRewardTable", &kzEventQuestRewardInfo::step);
    co_await LoadLists(eventShopInfoDic, "EventShopTable", &kzEventShopInfo::index);
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

void TotalEventsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type == EDataType::IngameEvent) {
        auto event = kzIngameEvent::CreateEventInstance(record.GetMap());
        if (!event) return;
        if (event->isValid())
            ingameEventDic.Set(event->key, event);
        else
            nonValidEvent.push_back(event->key);
    } else if (type == EDataType::EventQuest_SevenDayQuest) {
        auto quest = std::make_shared<EventQuest_SevenDayQuest>();
        quest->Parse(record.GetMap());
        quest->TableInfo = eventQuestInfo_SevenDayQuestDic.Get(quest->Id);
        if (quest->TableInfo) eventQuest_SevenDayQuestDic.Set(quest->Id, quest);
    }
}

void TotalEventsData::CreateEventInstance() {
    for (const auto& [key, info] : ingameEventInfoDic) {
        if (!info->IsValid() || ingameEventDic.Contains(key) || std::ranges::count(nonValidEvent, key))
            continue;
        auto event = kzIngameEvent::CreateEventInstance(info);
        if (!event) continue;
        ingameEventDic.Set(key, event);
        SaveData(event);
    }
    for (const auto& [key, event] : ingameEventDic)
        if (event->info->type == ETotalEventType::SevenDayQuest && event->isValid())
            CheckCreateEventQuest_SevenDayQuest(*event);
}

// Its quests; also those that a running event has got since.
void TotalEventsData::CheckCreateEventQuest_SevenDayQuest(const kzIngameEvent& event) {
    auto goals = GetSevenDayQuestInfo(event.info->tableId);
    if (!goals) return;
    for (const auto& [id, info] : eventQuestInfo_SevenDayQuestDic) {
        if (info->sevenDayQuestId != goals->id || eventQuest_SevenDayQuestDic.Contains(id)) continue;
        auto quest = std::make_shared<EventQuest_SevenDayQuest>(info);
        eventQuest_SevenDayQuestDic.Set(id, quest);
        SaveData(quest);
    }
}

// --- progress

bool TotalEventsData::Runs(const std::string& key) const {
    const kzIngameEvent* event = ingameEventDic.FindPointee(key);
    return event && event->isValid();
}

void TotalEventsData::Append(EBehaviour behaviour, int count, int id) {
    auto state = kzQuestUtil::GetBehaviourValue(behaviour, id);
    for (const auto& [questId, quest] : eventQuest_SevenDayQuestDic) {
        const EventQuestInfo_SevenDayQuest& info = *quest->TableInfo;
        if (info.type != behaviour || info.keyId != id || !Runs(info.eventId)) continue;
        if (!state)
            quest->Append(count);
        else if (*state != quest->Curr)
            quest->Set(*state);
    }
    for (const auto& [key, event] : ingameEventDic) {
        if (!event->isValid()) continue;
        if (state)
            event->Set(behaviour, *state, id);
        else
            event->Append(behaviour, count, id);
    }
}

void TotalEventsData::SetSyncEventQuest() {
    for (const auto& [id, quest] : eventQuest_SevenDayQuestDic) {
        const EventQuestInfo_SevenDayQuest& info = *quest->TableInfo;
        auto state = kzQuestUtil::GetBehaviourValue(info.type, info.keyId);
        if (state && *state != quest->Curr && Runs(info.eventId)) quest->Set(*state);
    }
    for (const auto& [key, event] : ingameEventDic)
        if (event->isValid()) event->SyncQuest();
}

bool TotalEventsData::CheckEventResetDaily() {
    bool any = false;
    for (const auto& [key, event] : ingameEventDic) any |= event->OnDailyEvent();
    return any;
}

bool TotalEventsData::CheckEventAvailable() const {
    return std::ranges::any_of(ingameEventDic, [](const auto& entry) {
        return entry.second->isValid() && entry.second->CheckAvailable();
    });
}

void TotalEventsData::PurchaseEventPass(const std::string& key, int index) {
    if (auto* pass = dynamic_cast<kzIngameEvent_Pass*>(ingameEventDic.FindPointee(key)))
        pass->Purchase(index);
}

// --- what the hub and its pages ask

std::vector<std::shared_ptr<kzIngameEvent>> TotalEventsData::GetValidEventList() const {
    std::vector<std::shared_ptr<kzIngameEvent>> list;
    for (const auto& [key, event] : ingameEventDic)
        if (event->isValid()) list.push_back(event);
    std::ranges::sort(list, {},
                      [](const auto& event) { return std::tie(event->info->sortPriority, event->key); });
    return list;
}

const std::vector<kzEventLoginInfo>& TotalEventsData::GetEventLoginInfo(const std::string& id) const {
    return ListOf(eventLoginInfo, id);
}
const std::vector<kzEventQuestRewardInfo>& TotalEventsData::GetEventQuestRewardInfoList(
    const std::string& id) const {
    return ListOf(eventQuestRewardInfoDic, id);
}
const std::vector<kzEventShopInfo>& TotalEventsData::GetEventShopInfoList(const std::string& id) const {
    return ListOf(eventShopInfoDic, id);
}
engine::OrderedMap<int, std::vector<std::shared_ptr<const kzEventPassRewardInfo>>>
TotalEventsData::GetEventPassRewardInfoDicByGroupId(const std::string& id) const {
    engine::OrderedMap<int, std::vector<std::shared_ptr<const kzEventPassRewardInfo>>> steps;
    for (const auto& [rewardId, reward] : eventPassRewardDic)
        if (reward->groupId == id) steps[reward->groupIndex].push_back(reward);
    return steps;
}

TotalEventsData::Quests TotalEventsData::GetEventQuest_SevenDayQuestAllByEventId(
    const std::string& key) const {
    Quests quests;
    if (!ingameEventDic.Contains(key)) return quests;
    for (const auto& [id, quest] : eventQuest_SevenDayQuestDic)
        if (quest->TableInfo->eventId == key) quests.push_back(quest);
    return quests;
}
engine::OrderedMap<int, TotalEventsData::Quests> TotalEventsData::GetEventQuest_SevenDayQuestDicByDay(
    const kzIngameEvent& event) const {
    engine::OrderedMap<int, Quests> days;
    for (const auto& quest : GetEventQuest_SevenDayQuestAllByEventId(event.key))
        days[quest->TableInfo->day].push_back(quest);
    return days;
}

}  // namespace Kazven::Data
