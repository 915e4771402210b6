#pragma once

namespace Kazven {

// Names what the road into the game starts of the outside services.
void InstallServices();

}  // namespace Kazven
