#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "foundation/Const.h"
#include "progress/events/EventKinds.h"
#include "progress/quests/EventQuest_SevenDayQuest.h"

namespace Kazven::Data {

// The events of the hub, their tables, and what the player has done in them.
class TotalEventsData : public KazvenData<TotalEventsData> {
public:
    template <class Info>
    using Rows = engine::OrderedMap<std::string, std::shared_ptr<const Info>>;
    template <class Info>
    using Lists = engine::OrderedMap<std::string, std::vector<Info>>;
    using Quests = std::vector<std::shared_ptr<EventQuest_SevenDayQuest>>;

    engine::OrderedMap<std::string, std::shared_ptr<kzIngameEvent>> ingameEventDic;
    std::vector<std::string> nonValidEvent;  // saved ones that are over
    engine::OrderedMap<int, std::shared_ptr<EventQuest_SevenDayQuest>> eventQuest_SevenDayQuestDic;

    Rows<kzIngameEventInfo> ingameEventInfoDic;
    Lists<kzEventLoginInfo> eventLoginInfo;
    engine::OrderedMap<int, std::shared_ptr<const EventQuestInfo_SevenDayQuest>>
        eventQuestInfo_SevenDayQuestDic;
    Rows<kzEventSevenDayQuestInfo> eventSevenDayQuestInfoDic;
    Rows<kzEventPassGroupInfo> eventPassGroupInfoDic;
    engine::OrderedMap<int, std::shared_ptr<const kzEventPassRewardInfo>> eventPassRewardDic;
    Rows<kzEventRouletteRewardInfo> eventRouletteRewardInfoDic;
    Rows<kzEventQuestInfo> eventQuestInfoDic;
    Lists<kzEventQuestRewardInfo> eventQuestRewardInfoDic;
    Lists<kzEventShopInfo> eventShopInfoDic;

    std::string_view SaveKey() const override { return Const::SAVEKEY_TOTALEVENT; }
    std::vector<EDataType> dataType_Normal() const override { return {EDataType::IngameEvent}; }
    std::vector<EDataType> dataType_AfterLoad() const override {
        return {EDataType::EventQuest_SevenDayQuest};
    }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    // Once the player's records are loaded: begins what runs now and is new. An event that opens later begins
    // with the next start.
    void CreateEventInstance();
    // Brings what asks for a state up to date.
    void SetSyncEventQuest();
    void Append(EBehaviour behaviour, int count, int id);
    bool CheckEventResetDaily();
    bool CheckEventAvailable() const;  // some event has something to claim or to do
    void PurchaseEventPass(const std::string& key, int index);

    std::vector<std::shared_ptr<kzIngameEvent>> GetValidEventList() const;  // as the hub shows them
    std::shared_ptr<kzIngameEvent> GetEvent(const std::string& key) const { return ingameEventDic.Get(key); }

    // Rows by the table id of an event; nothing, or an empty list, without any.
    auto GetEventInfo(const std::string& key) const { return ingameEventInfoDic.Get(key); }
    const std::vector<kzEventLoginInfo>& GetEventLoginInfo(const std::string& id) const;
    auto GetSevenDayQuestInfo(const std::string& id) const { return eventSevenDayQuestInfoDic.Get(id); }
    auto GetEventPassGroupInfo(const std::string& eventKey) const {
        return eventPassGroupInfoDic.Get(eventKey);
    }
    // By step.
    engine::OrderedMap<int, std::vector<std::shared_ptr<const kzEventPassRewardInfo>>>
    GetEventPassRewardInfoDicByGroupId(const std::string& id) const;
    auto GetRouletteRewardInfoList(const std::string& id) const { return eventRouletteRewardInfoDic.Get(id); }
    auto GetEventQuestInfo(const std::string& id) const { return eventQuestInfoDic.Get(id); }
    const std::vector<kzEventQuestRewardInfo>& GetEventQuestRewardInfoList(const std::string& id) const;
    const std::vector<kzEventShopInfo>& GetEventShopInfoList(const std::string& id) const;

    // The quests of a seven-day event that the player has.
    Quests GetEventQuest_SevenDayQuestAllByEventId(const std::string& key) const;
    engine::OrderedMap<int, Quests> GetEventQuest_SevenDayQuestDicByDay(const kzIngameEvent& event) const;

private:
    void CheckCreateEventQuest_SevenDayQuest(const kzIngameEvent& event);
    bool Runs(const std::string& key) const;
};

}  // namespace Kazven::Data
