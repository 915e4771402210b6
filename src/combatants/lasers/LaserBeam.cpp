#include "combatants/lasers/LaserBeam.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "engine/world/RayCast.h"
#include "foundation/KZMath.h"
#include "ui/AudioController.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(LaserBeam);

namespace {

constexpr const char* GroundLayer = "Ground";  // stops every beam
constexpr float ShortBeam = 5;  // a longer one has more sparks: as many again for each such length

}  // namespace

void LaserBeam::Describe(engine::Fields& f) {
    f("beamLineRendererTemplate", beamLineRendererTemplate)("beamStartTemplate", beamStartTemplate);
    f("beamEndTemplate", beamEndTemplate)("beamSysetmEnd", beamSysetmEnd)("beamLength", beamLength);
    f("beamEndOffset", beamEndOffset)("textureScrollSpeed", textureScrollSpeed);
    f("textureLengthScale", textureLengthScale)("UseSelfSize", UseSelfSize)("fStartWidth", fStartWidth);
    f("fEndWidth", fEndWidth);
}

void LaserBeam::IntializeLaser() {
    if (!beamLineRendererTemplate || !beamStartTemplate || !beamEndTemplate)
        return engine::Log::Error(Owner().Path(),
                                  "a beam needs templates of its line, its start and its end");
    beamStart = engine::Instantiate(*beamStartTemplate, &Owner());
    beamEnd = engine::Instantiate(*beamEndTemplate, BeamEndParent ? BeamEndParent.get() : &Owner());
    beam = engine::Instantiate(*beamLineRendererTemplate, &Owner());
    mLineRdr = beam->GetComponent<engine::LineRenderer>();
    if (UseSelfSize) {
        mLineRdr->StartWidth = fStartWidth;
        mLineRdr->EndWidth = fEndWidth;
    }
    cachedAudioSource = beamStart->GetComponent<engine::AudioSource>();
    mStartVFX = BeamEffects(*beamStart);
    mHitVFX = BeamEffects(*beamEnd);
    for (const engine::SceneObject* child : Owner().Children())
        if (auto* sparks = child->GetComponent<engine::ParticleSystem>();
            sparks && sparks->Shape == engine::ParticleShape::Edge)
            beamSystems.push_back({*sparks, sparks->Rate});
    Disable();
}
void LaserBeam::RemoveBeam() {
    for (const auto& part : {beam, beamStart, beamEnd})
        if (part) engine::Destroy(part);
}

void LaserBeam::Enable() {
    if (!beam) return;
    Owner().SetActive(true);
    if (cachedAudioSource) AudioController::PlayEffect(*cachedAudioSource);
    beamEnd->GetTransform().SetPosition(beamStart->GetTransform().Position());
    mStartVFX.Play();
    mHitVFX.Play();
}
void LaserBeam::Disable() {
    if (!beam) return;
    mLineRdr->SetEnabled(false);
    if (!AlwaysOnStartVFX) mStartVFX.Stop();
    mHitVFX.Stop();
    Owner().SetActive(false);
}

void LaserBeam::UpdateLaser() {
    if (!beam) return;
    engine::Vec2 from = GetTransform().Position().XY(), to = FindEnd(from);
    mLineRdr->SetEnabled(true);
    mLineRdr->Points = {from, to};
    mLineRdr->Repeats = Distance(from, to) / textureLengthScale;
    mLineRdr->Offset -= engine::Time::FixedStep() * textureScrollSpeed;
    PlaceEnds(from, to);
    LayEdges(from, to);
}
engine::Vec2 LaserBeam::FindEnd(engine::Vec2 from) {
    if (Homing) return TargetPos.XY();
    engine::Vec2 way = GetTransform().Right();
    if (!Penetration) {
        std::vector<std::string> layers = TargetLayerMask;
        layers.emplace_back(GroundLayer);
        if (auto hit = engine::CastRay(from, way, beamLength, layers)) {
            OnHit(hit->Struck->Owner());
            return hit->Point - way * beamEndOffset;
        }
    }
    return from + way * beamLength;
}
void LaserBeam::PlaceEnds(engine::Vec2 from, engine::Vec2 to) const {
    if (beamSysetmEnd) beamSysetmEnd->GetTransform().SetPosition(to);
    beamStart->GetTransform().SetPosition(from);
    beamStart->GetTransform().SetRotation(KZMath::Heading(to - from));
    beamEnd->GetTransform().SetPosition(to);
    beamEnd->GetTransform().SetRotation(KZMath::Heading(from - to));
}
void LaserBeam::LayEdges(engine::Vec2 from, engine::Vec2 to) const {
    float length = Distance(from, to);
    for (const Edge& edge : beamSystems) {
        engine::Transform& place = edge.sparks->GetTransform();
        place.SetPosition((from + to) / 2);
        place.SetRotation(KZMath::Heading(to - from));
        edge.sparks->ShapeSize.x = length;
        edge.sparks->Rate = edge.rate * std::max(length / ShortBeam, 1.0f);
    }
}

}  // namespace Kazven::Ingame
