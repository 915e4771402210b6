#include "combatants/lasers/Laser.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "engine/world/RayCast.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Laser);

namespace {

constexpr float SpeedLength = 4;  // of the beam whose pictures run at the speed of the template
constexpr float LeastLength = 0.01f;

void Draw(engine::LineRenderer& line, engine::Vec2 from, engine::Vec2 to, float texture, float speed) {
    float length = std::max(Distance(from, to), LeastLength);
    line.Points = {from, to};
    line.Repeats = texture * length;
    line.Offset -= speed * SpeedLength / length * engine::Time::FixedStep();
}

}  // namespace

void Laser::Describe(engine::Fields& f) {
    f("HitEffect", HitEffect)("HitOffset", HitOffset)("MaxLength", MaxLength)("NoiseLine", NoiseLine);
    f("MainTextureLength", MainTextureLength)("NoiseTextureLength", NoiseTextureLength);
    f("MainTextureSpeed", MainTextureSpeed)("NoiseTextureSpeed", NoiseTextureSpeed);
}

void Laser::IntializeLaser() {
    mLineRdr = GetComponent<engine::LineRenderer>();
    mStartVFX = BeamEffects(Owner());
    if (HitEffect) mHitVFX = BeamEffects(*HitEffect);
    Disable();
}
void Laser::Enable() {
    Switch(true);
    mStartVFX.Play();
}
void Laser::Disable() {
    Switch(false);
    if (!AlwaysOnStartVFX) mStartVFX.Stop();
}
void Laser::Switch(bool isOn) {
    isOn_ = isOn;
    for (const auto& line : {mLineRdr, NoiseLine}) {
        if (!line) continue;
        line->Points.clear();  // until the next update
        line->SetEnabled(isOn);
    }
}

void Laser::UpdateLaser() {
    if (!isOn_) return;
    engine::Vec2 from = GetTransform().Position().XY(), way = GetTransform().Right();
    std::optional<engine::RayHit> hit;
    if (!Penetration) hit = engine::CastRay(from, way, MaxLength, TargetLayerMask);
    if (hit && hit->Struck->Owner().Tag != CollisionTag) hit.reset();
    engine::Vec2 end = hit ? hit->Point : from + way * MaxLength;
    Stretch(from, end);
    if (HitEffect) {
        HitEffect->GetTransform().SetPosition(hit ? end + hit->Normal * HitOffset : end);
        HitEffect->GetTransform().SetRotation(0);
    }
    if (!hit) return mHitVFX.Stop();
    mStartVFX.Play();
    OnHit(hit->Struck->Owner());
}
void Laser::Stretch(engine::Vec2 from, engine::Vec2 to) {
    if (mLineRdr) Draw(*mLineRdr, from, to, MainTextureLength, MainTextureSpeed);
    if (NoiseLine) Draw(*NoiseLine, from, to, NoiseTextureLength, NoiseTextureSpeed);
}

}  // namespace Kazven::Ingame
