#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "foundation/enums/ESFXSound.h"

namespace Kazven {

// The clip of one sound effect, for the audio controller.
class SoundInfo final : public engine::Component {
public:
    ESFXSound eSound = ESFXSound::None;
    engine::AudioClip audioClip;

    void Describe(engine::Fields& f) override;
};

// Lets the button on its object click audibly.
class SoundUpdater final : public engine::Component {
public:
    void Awake() override;
};

}  // namespace Kazven
