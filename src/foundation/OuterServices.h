#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/App.h"
#include "engine/routines/Callback.h"

namespace Kazven {

class KazvenNotification;

// What the foundation needs of the parts of the game above it. Their owners fill these in at start-up; until
// then the defaults do no harm.
struct OuterServices final : engine::Service {
    // Without `overlap` a toast right after another one is dropped.
    engine::Callback<void(const std::string& text, bool overlap)> ShowToast;
    engine::Callback<void(const std::string& text)> ShowToastNoAlpha;
    engine::Callback<void(const std::string& text)> ShowPopupMessage;

    std::function<std::unique_ptr<KazvenNotification>()> MakeNotification;

    engine::Callback<void()> PlayClickButton;
    engine::Callback<void(bool muted)> MuteBGM, MuteSFX;
    std::function<float()> GameSpeed = [] { return 1.0f; };
    std::function<bool()> CameraShake = [] { return false; };
};

inline OuterServices& Outer() { return engine::Get<OuterServices>(); }

}  // namespace Kazven
