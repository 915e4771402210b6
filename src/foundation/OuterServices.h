#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/App.h"
#include "engine/routines/Callback.h"
#include "foundation/enums/EBehaviour.h"

namespace Kazven::Data {
struct TutorialStepInfo;
}

namespace Kazven {

class KazvenNotification;

// What foundation and rules need of the parts of the game above them. Their owners fill these in at start-up;
// until then the defaults do no harm.
struct OuterServices final : engine::Service {
    // --- saves

    // Soon: after a change that would hurt to lose.
    engine::Callback<void()> ForceSave;
    // At once; tells whether the state was stored.
    engine::Callback<void(std::function<void(bool saved)> done)> ForceSave2;

    // --- messages, sounds and the screen

    // Without `overlap` a toast right after another one is dropped.
    engine::Callback<void(const std::string& text, bool overlap)> ShowToast;
    engine::Callback<void(const std::string& text)> ShowToastNoAlpha;
    engine::Callback<void(const std::string& text)> ShowPopupMessage;

    std::function<std::unique_ptr<KazvenNotification>()> MakeNotification;

    engine::Callback<void()> PlayClickButton;
    engine::Callback<void(bool muted)> MuteBGM, MuteSFX;
    std::function<float()> GameSpeed = [] { return 1.0f; };
    std::function<bool()> CameraShake = [] { return false; };

    // --- guide, quests and red dots

    // States that only they know; nothing for all others.
    std::function<std::optional<int>(EBehaviour)> ProgressOf = [](EBehaviour) { return std::nullopt; };
    // By its place in the guide; nothing past the end.
    std::function<const Data::TutorialStepInfo*(int place)> GuideStep = [](int) { return nullptr; };
};

inline OuterServices& Outer() { return engine::Get<OuterServices>(); }

}  // namespace Kazven
