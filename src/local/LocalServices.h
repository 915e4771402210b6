#pragma once

namespace Kazven {

// Puts the services of this machine in the place of the outside ones. Before the first scene.
void OpenLocalServices();

}  // namespace Kazven
