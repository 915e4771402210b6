#include "online/startup/BehaviourTracker.h"

namespace Kazven {

void BehaviourTracker::Append(EBehaviour key, int value, int id) {
    BehaviourTracker& tracker = *Instance();
    if (!tracker.Enable) return;
    // Quests first: they raise the lifetime counters that the others read.
    for (const Consumer* consumer :
         {&tracker.Quests, &tracker.Portraits, &tracker.Tutorials, &tracker.Events, &tracker.LimitedOffers})
        if (*consumer) (*consumer)(key, value, id);
}

int BehaviourTracker::Get(EBehaviour key) {
    const auto& count = Instance()->LifetimeCount;
    return count ? count(key) : 0;
}

}  // namespace Kazven
