#pragma once

#include "combatants/lasers/BeamEffects.h"
#include "combatants/lasers/ILaser.h"
#include "engine/draw/LineRenderer.h"
#include "engine/sound/AudioSource.h"

namespace Kazven::Ingame {

// A beam with a glowing source and end, a sound, and sparks along its way: all particles on its direct children that
// begin along an edge.
class LaserBeam final : public engine::Component, public ILaser {
public:
    engine::Ref<engine::SceneObject> beamLineRendererTemplate, beamStartTemplate, beamEndTemplate;
    engine::Ref<engine::SceneObject> beamSysetmEnd;  // moves with the end
    float beamLength = 50;
    float beamEndOffset = 0;       // so far before what is struck
    float textureScrollSpeed = 0;  // pictures a second
    float textureLengthScale = 1;  // length of one picture
    bool UseSelfSize = false;      // with these widths instead of the line's own
    float fStartWidth = 1, fEndWidth = 1;

    void IntializeLaser() override;
    void UpdateLaser() override;
    void Enable() override;
    void Disable() override;
    void RemoveBeam();

    void Describe(engine::Fields& f) override;

private:
    struct Edge {
        engine::Ref<engine::ParticleSystem> sparks;
        float rate;  // a second, on a short beam
    };

    engine::Vec2 FindEnd(engine::Vec2 from);
    void PlaceEnds(engine::Vec2 from, engine::Vec2 to) const;
    void LayEdges(engine::Vec2 from, engine::Vec2 to) const;

    engine::Ref<engine::SceneObject> beamStart, beamEnd, beam;
    engine::Ref<engine::LineRenderer> mLineRdr;
    BeamEffects mStartVFX, mHitVFX;
    std::vector<Edge> beamSystems;
    engine::Ref<engine::AudioSource> cachedAudioSource;
};

}  // namespace Kazven::Ingame
