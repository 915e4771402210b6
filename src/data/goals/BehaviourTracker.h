#pragma once

#include "foundation/Singleton.h"
#include "foundation/enums/EBehaviour.h"

namespace Kazven {

// The one entry for everything that players do or reach. It hands each report on to quests, portraits, the
// guide, events and limited offers, in this order.
class BehaviourTracker : public Singleton<BehaviourTracker> {
public:
    // Reports made before the player's state is loaded are dropped.
    bool Enable = false;
    static void Initialize() { Instance()->Enable = true; }

    // `value`: how often it happened, or the state that was reached. `id`: what it concerns, 0 for nothing.
    static void Append(EBehaviour key, int value, int id);
    // What the lifetime counter of a behaviour stands at; 0 without one.
    static int Get(EBehaviour key);
    static void ClearKey(EBehaviour key);
};

}  // namespace Kazven
