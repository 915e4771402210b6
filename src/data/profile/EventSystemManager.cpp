#include "data/profile/EventSystemManager.h"

#include <algorithm>

#include "data/framework/SavedFields.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/PostData.h"
#include "engine/data/Numbers.h"
#include "foundation/KZUtils.h"
#include "foundation/ServerClock.h"

namespace Kazven {

using Data::ePostRewardType;
using Data::Push;
using engine::DateTime;

namespace {

ePostRewardType RewardTypeOf(Data::EEventSystemDataType type) {
    switch (static_cast<int>(type)) {
        case 1: return ePostRewardType::TimeEvent;
        case 3: return ePostRewardType::Shop;
        case 4: return ePostRewardType::RelicRankBox;
        default: return ePostRewardType::Present;
    }
}

}  // namespace

void EventSystemManager::ReadData(const std::string& strKey, const engine::Value& data) {
    const engine::ValueMap& fields = data.GetMap();
    auto text = [&fields](const char* name) {
        std::string value;
        Data::NeedSaved(fields, name, value);
        return value;
    };
    if (const engine::Value* users = fields.Find("USER_LIST"); users && !users->GetText().empty()) {
        auto names = engine::Split(users->GetText(), ';');
        if (std::ranges::find(names, PlayerIds::Instance()->Fuid) == names.end()) return;
    }
    int64_t startDate = KZUtils::StringDateToTicks(text("START_DATE"));
    int64_t endDate = KZUtils::StringDateToTicks(text("END_DATE"));
    Push event;
    event.Key = strKey;
    event.Have_Date = startDate != 0 && endDate != 0;
    event.lStartTicks = startDate + KZUtils::StringTimeToTicks(text("START_TIME"));
    event.lEndTicks = endDate + KZUtils::StringTimeToTicks(text("END_TIME"));
    Data::NeedSaved(fields, "EVENT_TYPE", event.Event_Type);
    event.Item_TKey = text("ITEM_TKEY");
    Data::NeedSaved(fields, "ITEM_COUNT", event.Item_count);
    event.PostBox_Title = text("POSTBOX_TITLE");
    event.PostBox_Desc = text("POSTBOX_DESC");
    m_listAllData.push_back(event);
}

void EventSystemManager::ReadCompleteEvent(const std::string& strKey, int64_t lTicks) {
    if (!strKey.empty()) m_dicCompleteData.Add(strKey, lTicks);
}

void EventSystemManager::RemoveData(const std::string& strKey) {
    std::erase_if(m_listAllData, [&strKey](const Push& event) { return event.Key == strKey; });
}

std::vector<Push> EventSystemManager::GetCurrentValidEvent(int64_t lCurrentTicks) const {
    DateTime now{lCurrentTicks};
    int64_t minute = engine::TimeSpan::Of(0, now.Hour(), now.Minute(), 0).ticks;
    std::vector<Push> due;
    for (bool dated : {true, false})
        for (const Push& event : m_listAllData) {
            int64_t at = dated ? lCurrentTicks : minute;
            if (event.Have_Date == dated && event.lStartTicks <= at && at <= event.lEndTicks &&
                !IsCompleteEvent(event.Key, dated))
                due.push_back(event);
        }
    return due;
}

// A later day was noted by a clock that was ahead.
bool EventSystemManager::IsCompleteEvent(const std::string& strKey, bool bHaveDate) const {
    const int64_t* day = m_dicCompleteData.Find(strKey);
    return day && (bHaveDate || DateTime{*day}.Date().ticks == ServerClock::TODAY_DATE_TICKS());
}

void EventSystemManager::CompleteEvent(const std::string& strKey, bool, bool bDBDelivery) {
    if (strKey.empty()) return;
    int64_t today = ServerClock::TODAY_DATE_TICKS();
    m_dicCompleteData.Set(strKey, today);
    if (bDBDelivery) m_dicDeliveryData.Set(strKey, today);
}

void EventSystemManager::DeliverDueEvents() {
    for (const Push& event : GetCurrentValidEvent(ServerClock::CURRENT_TICKS())) {
        Data::PostData::Instance()->PushPostBox(event.PostBox_Title, event.PostBox_Desc,
                                                RewardTypeOf(event.Event_Type), event.Item_TKey,
                                                event.Item_count, true);
        CompleteEvent(event.Key, event.Have_Date, true);
    }
}

}  // namespace Kazven
