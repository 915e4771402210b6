#pragma once

#include <functional>

#include "support/World.h"
#include "ui/KazvenUI.h"

// Taps every button of a screen, and of whatever opens over it: nothing is missing, and the player can go on.
// `open` gives the screen, also when a tap has closed it; nothing when it cannot be had any more.
void TapEverything(World& world, const std::function<Kazven::UI::KazvenUI*()>& open);
