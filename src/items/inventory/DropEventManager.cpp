#include "items/inventory/DropEventManager.h"

#include <set>

#include "foundation/ServerClock.h"
#include "items/inventory/ItemsData.h"

namespace Kazven {

void DropEventManager::Initialize() {
    GetCurrentTutoEvent();
    GetCurrentDropEvent();
}

void DropEventManager::GetCurrentDropEvent() {
    mCurrentDropEvent.clear();
    engine::DateTime now = ServerClock::NOW();
    std::set<int> ended, wanted;  // bonus items of what is over, and of what runs or is to come
    for (const auto& [id, event] : Data::DropEventsData::Instance()->DropEventInfoDic) {
        if (event.IsValidEvent()) mCurrentDropEvent.push_back(event);
        if (event.plusItem != 0) (event.endTime <= now ? ended : wanted).insert(event.plusItem);
    }
    Data::ItemsData& items = *Data::ItemsData::Instance();
    for (int item : ended)
        if (!wanted.contains(item) && items.HasItem(item))
            items.UseItem(item, items.GetItemCount(item), eItemLogResult::UNKNOWN, false);
}

const Data::DropEvent* DropEventManager::GetCurrentTutoEvent() {
    if (mCurrentTutoEvent && !mCurrentTutoEvent->IsValidEvent()) mCurrentTutoEvent.reset();
    return mCurrentTutoEvent ? &*mCurrentTutoEvent : nullptr;
}

const Data::DropEvent* DropEventManager::GetStoryBookDropEvent(int dropeventID) {
    const Data::DropEvent* event = Data::DropEventsData::Instance()->TutoEventInfoDic.Find(dropeventID);
    mCurrentTutoEvent = event ? std::optional(*event) : std::nullopt;
    return event;
}

}  // namespace Kazven
