#pragma once

namespace Kazven {

// Fills in what the rules and the fight need of the floors above them: OuterServices, BehaviourTracker and OuterBattle.
// Screens add theirs when they open.
void ConnectRules();

}  // namespace Kazven
