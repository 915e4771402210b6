#include "data/goals/BehaviourTracker.h"

#include "data/goals/Behaviour.h"
#include "data/profile/PortraitsData.h"
#include "items/inventory/ItemsData.h"

namespace Kazven {

void BehaviourTracker::Append(EBehaviour key, int value, int id) {
    const BehaviourTracker& tracker = *Instance();
    if (!tracker.Enable) return;
    tracker.Quests(key, value, id);
    if (auto* portraits = Data::PortraitsData::Existing()) portraits->Append(key, value, id);
    tracker.Guide(key, value, id);
    tracker.Events(key, value, id);
    if (auto* items = Data::ItemsData::Existing()) items->CheckShopLimitProductAll(key, id);
}

int BehaviourTracker::Get(EBehaviour key) {
    const Data::Behaviour* counter = Instance()->CounterOf(key);
    return counter ? counter->Cnt : 0;
}
void BehaviourTracker::ClearKey(EBehaviour key) {
    if (Data::Behaviour* counter = Instance()->CounterOf(key)) counter->Set(0);
}

}  // namespace Kazven
