#include "progress/BehaviourTracker.h"

#include "data/profile/PortraitsData.h"
#include "items/inventory/ItemsData.h"
#include "progress/events/TotalEventsData.h"
#include "progress/quests/QuestsData.h"
#include "progress/tutorials/TutorialsData.h"

namespace Kazven {

namespace {

Data::Behaviour* CounterOf(EBehaviour key) {
    auto* quests = Data::QuestsData::Existing();
    return quests ? quests->BehaviourDic.FindPointee(key) : nullptr;
}

}  // namespace

void BehaviourTracker::Append(EBehaviour key, int value, int id) {
    BehaviourTracker& tracker = *Instance();
    if (!tracker.Enable) return;
    if (auto* quests = Data::QuestsData::Existing()) quests->Append(key, value, id);
    if (auto* portraits = Data::PortraitsData::Existing()) portraits->Append(key, value, id);
    if (auto* guide = Data::TutorialsData::Existing()) guide->Append(key, value, id);
    if (auto* events = Data::TotalEventsData::Existing()) events->Append(key, value, id);
    if (auto* items = Data::ItemsData::Existing()) items->CheckShopLimitProductAll(key, id);
}

int BehaviourTracker::Get(EBehaviour key) {
    const Data::Behaviour* counter = CounterOf(key);
    return counter ? counter->Cnt : 0;
}
void BehaviourTracker::ClearKey(EBehaviour key) {
    if (Data::Behaviour* counter = CounterOf(key)) counter->Set(0);
}

}  // namespace Kazven
