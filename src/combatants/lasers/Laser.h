#pragma once

#include "combatants/lasers/BeamEffects.h"
#include "combatants/lasers/ILaser.h"
#include "engine/draw/LineRenderer.h"

namespace Kazven::Ingame {

// One line from its object to whom it strikes first. Its pictures repeat along the way and run faster the shorter
// it is.
class Laser final : public engine::Component, public ILaser {
public:
    engine::Ref<engine::SceneObject> HitEffect;  // lies at the end
    float HitOffset = 0;                         // so far before what is struck
    float MaxLength = 40;
    engine::Ref<engine::LineRenderer> NoiseLine;          // a second line over the first
    float MainTextureLength = 1, NoiseTextureLength = 1;  // pictures a world unit
    float MainTextureSpeed = 0, NoiseTextureSpeed = 0;    // pictures a second, for a beam of 4 units

    void IntializeLaser() override;
    void UpdateLaser() override;
    void Enable() override;
    void Disable() override;

    void Describe(engine::Fields& f) override;

private:
    void Switch(bool isOn);
    void Stretch(engine::Vec2 from, engine::Vec2 to);

    engine::Ref<engine::LineRenderer> mLineRdr;
    BeamEffects mStartVFX, mHitVFX;
    bool isOn_ = false;
};

}  // namespace Kazven::Ingame
