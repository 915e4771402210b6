#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Pointer.h"
#include "foundation/enums/ESFXSound.h"

namespace Kazven {

// The clip of one sound effect, for the audio controller.
class SoundInfo final : public engine::Component {
public:
    ESFXSound eSound = ESFXSound::None;
    engine::AudioClip audioClip;

    void Describe(engine::Fields& f) override;
};

// Lets the button or toggle on its object click audibly.
class SoundUpdater final : public engine::Component, public engine::PointerClickHandler {
public:
    void Awake() override;
    void OnPointerClick(const engine::PointerEvent& pointer) override;
};

}  // namespace Kazven
