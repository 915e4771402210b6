#pragma once

namespace Kazven {

// Fills in what the rules (src/foundation, data, items, stats) need of the parts above them: OuterServices and
// BehaviourTracker. Screens add theirs when they open.
void ConnectRules();

}  // namespace Kazven
