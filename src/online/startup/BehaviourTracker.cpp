#include "online/startup/BehaviourTracker.h"

#include "data/profile/PortraitsData.h"
#include "items/inventory/ItemsData.h"

namespace Kazven {

void BehaviourTracker::Append(EBehaviour key, int value, int id) {
    BehaviourTracker& tracker = *Instance();
    if (!tracker.Enable) return;
    if (tracker.Quests) tracker.Quests(key, value, id);
    if (auto* portraits = Data::PortraitsData::Existing()) portraits->Append(key, value, id);
    if (tracker.Tutorials) tracker.Tutorials(key, value, id);
    if (tracker.Events) tracker.Events(key, value, id);
    if (auto* items = Data::ItemsData::Existing()) items->CheckShopLimitProductAll(key, id);
}

int BehaviourTracker::Get(EBehaviour key) {
    const int* count = Instance()->LifetimeCount(key);
    return count ? *count : 0;
}
void BehaviourTracker::ClearKey(EBehaviour key) {
    if (int* count = Instance()->LifetimeCount(key)) *count = 0;
}

}  // namespace Kazven
