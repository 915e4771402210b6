#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/App.h"

namespace Kazven {

class KazvenNotification;

// What the foundation needs of the parts of the game above it. Their owners fill these in at start-up; until
// then the defaults do no harm.
struct OuterServices final : engine::Service {
    // Without `overlap` a toast right after another one is dropped.
    std::function<void(const std::string& text, bool overlap)> ShowToast = [](const std::string&, bool) {};
    std::function<void(const std::string& text)> ShowToastNoAlpha = [](const std::string&) {};
    std::function<void(const std::string& text)> ShowPopupMessage = [](const std::string&) {};

    std::function<std::unique_ptr<KazvenNotification>()> MakeNotification;

    std::function<void()> PlayClickButton = [] {};
    std::function<void(bool muted)> MuteBGM = [](bool) {}, MuteSFX = [](bool) {};
    std::function<float()> GameSpeed = [] { return 1.0f; };
    std::function<bool()> CameraShake = [] { return false; };
};

inline OuterServices& Outer() { return engine::Get<OuterServices>(); }

}  // namespace Kazven
