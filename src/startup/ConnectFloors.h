#pragma once

namespace Kazven {

// Fills in all that lower floors of the game say to those above them: OuterServices and OuterBattle.
void ConnectFloors();

}  // namespace Kazven
