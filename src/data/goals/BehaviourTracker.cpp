#include "data/goals/BehaviourTracker.h"

#include "data/goals/Behaviour.h"
#include "data/profile/PortraitsData.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"

namespace Kazven {

void BehaviourTracker::Append(EBehaviour key, int value, int id) {
    if (!Instance()->Enable) return;
    const OuterServices& outer = Outer();
    outer.TellQuests(key, value, id);
    if (auto* portraits = Data::PortraitsData::Existing()) portraits->Append(key, value, id);
    outer.TellGuide(key, value, id);
    outer.TellEvents(key, value, id);
    if (auto* items = Data::ItemsData::Existing()) items->CheckShopLimitProductAll(key, id);
}

int BehaviourTracker::Get(EBehaviour key) {
    const Data::Behaviour* counter = Outer().CounterOf(key);
    return counter ? counter->Cnt : 0;
}
void BehaviourTracker::ClearKey(EBehaviour key) {
    if (Data::Behaviour* counter = Outer().CounterOf(key)) counter->Set(0);
}

}  // namespace Kazven
