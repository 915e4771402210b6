#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"

namespace engine {
class Animator;
}

namespace Kazven::UI {

// A lamp for one wave: passed, coming, or the present one, which blinks.
class WaveBulb final : public engine::Component {
public:
    engine::Ref<engine::Image> IconBulb;
    engine::Ref<engine::Animator> AnimBlink;  // with the states "Blink" and "None"
    engine::Sprite WaveOn, WaveOff, WaveCurrent;

    void TurnOn() { Turn(WaveOn, "None"); }
    void TurnOff() { Turn(WaveOff, "None"); }
    void TurnCurrWave() { Turn(WaveCurrent, "Blink"); }
    void Active(bool b) { Owner().SetActive(b); }
    void Describe(engine::Fields& f) override;

private:
    void Turn(const engine::Sprite& picture, const char* state) const;
};

// The lamps of a stage, in the order of its waves.
class WaveBulbBracket final : public engine::Component {
public:
    std::vector<engine::Ref<WaveBulb>> mWaveBulbList;

    void SetWaveProgress(int currWave, int totalWave);  // from 1
    void Clear();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
