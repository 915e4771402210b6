#pragma once

#include "engine/math/Vec.h"

#include <functional>
#include <string>

namespace Kazven {

// What the foundation needs of the parts of the game above it. Their owners fill these in at start-up; until then the
// defaults do no harm.
struct OuterServices {
    std::function<void(const std::string& text, bool overlap)> ShowToast = [](const std::string&, bool) {};
    std::function<void(const std::string& text)> ShowToastNoAlpha = [](const std::string&) {};
    std::function<void(const std::string& text)> ShowPopupMessage = [](const std::string&) {};
    // Pixels a unit of the popup canvas takes.
    std::function<float()> CanvasPixelScale = [] { return 1.0f; };
    std::function<void()> PlayClickButton = [] {};
    std::function<void(bool muted)> MuteBGM = [](bool) {}, MuteSFX = [](bool) {};
    std::function<float()> GameSpeed = [] { return 1.0f; };
    std::function<bool()> CameraShake = [] { return false; };
};

OuterServices& Outer();

}  // namespace Kazven
