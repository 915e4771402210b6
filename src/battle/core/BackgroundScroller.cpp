#include "battle/core/BackgroundScroller.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(BackgroundScroller);
ENGINE_COMPONENT(BackgroundEffect);

namespace {

constexpr float EffectSoonest = 13, EffectLatest = 30;  // seconds

}  // namespace

void BackgroundScroller::Describe(engine::Fields& f) {
    f("Mode", Mode)("ScrollSpeed", ScrollSpeed)("ContainerSize", ContainerSize)("Gap", Gap);
}

float BackgroundScroller::GetWidth() const {
    if (ContainerSize > 0) return ContainerSize;
    const auto* sprite = GetComponent<engine::SpriteRenderer>();
    return sprite ? sprite->Size().x : 0;
}

void BackgroundScroller::StartScroll() {
    if (Mode == EBackgroundMode::Quad) return;
    spWidth = GetWidth() + Gap;
    engine::Vec3 place = GetTransform().LocalPosition();
    first_ = place.x;
    for (auto& copy : CopiedSprite) {
        place.x += spWidth;
        copy = engine::Instantiate(Owner(), Owner().Parent());
        copy->GetTransform().SetLocalPosition(place);
        engine::Destroy(copy->GetComponent<BackgroundScroller>());
    }
}

void BackgroundScroller::UpdateScroll(float dt) {
    // Counted exactly and anew after each round, or layers would drift apart and jerk in a game that runs for days.
    bool isQuad = Mode == EBackgroundMode::Quad;
    double round = isQuad ? 1 : spWidth * static_cast<double>(1 + CopiedSprite.size());
    if (round <= 0) return;
    passed_ = std::fmod(passed_ + static_cast<double>(ScrollSpeed) * dt, round);
    isQuad ? PlaceQuad() : PlaceSprites();
}
void BackgroundScroller::PlaceQuad() {
    if (auto* tiles = GetComponent<engine::TiledSprite>()) tiles->Offset.x = static_cast<float>(passed_);
}

// A picture that has left the field on the left goes to the end of the chain.
void BackgroundScroller::PlaceSprites() {
    auto place = [this, next = first_ - passed_](engine::Transform& tile) mutable {
        double x = next < -spWidth ? next + spWidth * (1.0 + CopiedSprite.size()) : next;
        next += spWidth;
        engine::Vec3 at = tile.LocalPosition();
        tile.SetLocalPosition({static_cast<float>(x), at.y, at.z});
    };
    place(GetTransform());
    for (const auto& copy : CopiedSprite)
        if (copy) place(copy->GetTransform());
}

void BackgroundEffect::Describe(engine::Fields& f) { f("RefAnimator", RefAnimator); }

void BackgroundEffect::StartEffect(int idx) {
    mIdx = idx;
    mNextTime = engine::Random::Look(EffectSoonest, EffectLatest);
}
void BackgroundEffect::UpdateEffect(float dt) {
    if (mNextTime > 0) {
        mNextTime -= dt;
        return;
    }
    if (RefAnimator) RefAnimator->Play("State_" + std::to_string(mIdx));
    mNextTime = engine::Random::Look(EffectSoonest, EffectLatest);
}

}  // namespace Kazven::Ingame
