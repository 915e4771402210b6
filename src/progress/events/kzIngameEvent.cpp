#include "progress/events/kzIngameEvent.h"

#include "data/framework/SavedFields.h"
#include "online/gameserver/VirtualServerManager.h"
#include "progress/events/TotalEventsData.h"

namespace Kazven::Data {

kzIngameEvent::kzIngameEvent(std::shared_ptr<const kzIngameEventInfo> row)
    : key(row->key), info(std::move(row)), dayTick(VirtualServerManager::TODAY_DATE_TICKS()) {
    if (info->is_custom) expireTick = EndFromToday();
}

std::shared_ptr<kzIngameEvent> kzIngameEvent::CreateEventInstance(
    std::shared_ptr<const kzIngameEventInfo> info) {
    switch (info->type) {
        case ETotalEventType::LoginReward: return std::make_shared<kzIngameEvent_Login>(info);
        case ETotalEventType::SevenDayQuest: return std::make_shared<kzIngameEvent_SevenDayQuest>(info);
        case ETotalEventType::EventPass: return std::make_shared<kzIngameEvent_Pass>(info);
        case ETotalEventType::Roulette: return std::make_shared<kzIngameEvent_Roulette>(info);
        case ETotalEventType::Quest: return std::make_shared<kzIngameEvent_Quest>(info);
        case ETotalEventType::Shop: return std::make_shared<kzIngameEvent_Shop>(info);
        case ETotalEventType::None: return nullptr;
    }
    return nullptr;
}

std::shared_ptr<kzIngameEvent> kzIngameEvent::CreateEventInstance(const ValueMap& dicData) {
    std::string savedKey;
    ReadSaved(dicData, "key", savedKey);
    auto row = TotalEventsData::Instance()->GetEventInfo(savedKey);
    auto event = row ? CreateEventInstance(row) : nullptr;
    if (!event) return nullptr;
    event->Parse(dicData);
    event->OnDailyEvent();
    return event;
}

void kzIngameEvent::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("key", key);
    dicData.Set("dayTick", dayTick);
    dicData.Set("expireTick", expireTick);
    _ToDictionary_Child(dicData);
}
void kzIngameEvent::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "dayTick", dayTick);
    // One that has become an event of some days for each player begins now.
    if (ReadSaved(dicData, "expireTick", expireTick) && info->is_custom && expireTick == 0)
        expireTick = EndFromToday();
    _Parse_Child(dicData);
}

int64_t kzIngameEvent::EndFromToday() const {
    return VirtualServerManager::NOW().Date().AddDays(info->customDay).ticks;
}
bool kzIngameEvent::isValid() const {
    return info->is_custom ? VirtualServerManager::TODAY_DATE_TICKS() < expireTick : info->IsValid();
}

bool kzIngameEvent::OnDailyEvent() {
    int64_t today = VirtualServerManager::TODAY_DATE_TICKS();
    // A later day was seen by a clock that was ahead.
    if (!isValid() || dayTick == today) return false;
    bool changed = OnDailyEvent_Child();
    dayTick = today;
    if (changed) SaveData();
    return changed;
}

void kzIngameEvent::SaveData() { TotalEventsData::Instance()->SaveData(*this); }

}  // namespace Kazven::Data
