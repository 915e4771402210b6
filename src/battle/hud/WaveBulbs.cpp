#include "battle/hud/WaveBulbs.h"

#include "engine/motion/Animator.h"
#include "engine/templates/Fields.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(WaveBulb);
ENGINE_COMPONENT(WaveBulbBracket);

void WaveBulb::Describe(engine::Fields& f) {
    f("IconBulb", IconBulb)("AnimBlink", AnimBlink);
    f("WaveOn", WaveOn)("WaveOff", WaveOff)("WaveCurrent", WaveCurrent);
}
void WaveBulb::Turn(const engine::Sprite& picture, const char* state) const {
    Picture(IconBulb, picture);
    if (AnimBlink) AnimBlink->Play(state);
}

void WaveBulbBracket::Describe(engine::Fields& f) { f("mWaveBulbList", mWaveBulbList); }
void WaveBulbBracket::SetWaveProgress(int currWave, int totalWave) {
    int wave = 0;
    for (const auto& bulb : mWaveBulbList) {
        ++wave;
        bulb->Active(wave <= totalWave || wave <= currWave);
        if (wave == currWave)
            bulb->TurnCurrWave();
        else
            wave < currWave ? bulb->TurnOn() : bulb->TurnOff();
    }
}
void WaveBulbBracket::Clear() {
    for (const auto& bulb : mWaveBulbList) bulb->Active(false);
}

}  // namespace Kazven::UI
