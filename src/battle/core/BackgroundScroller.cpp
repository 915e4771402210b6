#include "battle/core/BackgroundScroller.h"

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
    for (auto& copy : CopiedSprite) {
        place.x += spWidth;
        copy = engine::Instantiate(Owner(), Owner().Parent());
        copy->GetTransform().SetLocalPosition(place);
        engine::Destroy(copy->GetComponent<BackgroundScroller>());
    }
}

void BackgroundScroller::UpdateScroll(float dt) {
    Mode == EBackgroundMode::Quad ? UpdateQuad(dt) : UpdateSprite(dt);
}
void BackgroundScroller::UpdateQuad(float dt) {
    if (auto* tiles = GetComponent<engine::TiledSprite>())
        tiles->Offset = {tiles->Offset.x + ScrollSpeed * dt, 0};
}

// Whoever has left the field on the left goes to the end of the chain.
void BackgroundScroller::UpdateSprite(float dt) {
    auto move = [way = -ScrollSpeed * dt](engine::Transform& tile) {
        engine::Vec3 place = tile.Position();
        place.x += way;
        tile.SetPosition(place);
        return place;
    };
    auto putBehind = [this](engine::Transform& tile, float last) {
        engine::Vec3 place = tile.Position();
        place.x = last + spWidth;
        tile.SetPosition(place);
        return place.x;
    };
    float before = GetTransform().Position().x;
    float last = move(GetTransform()).x;
    for (const auto& copy : CopiedSprite) {
        if (!copy) continue;
        float x = move(copy->GetTransform()).x;
        last = x < -spWidth ? putBehind(copy->GetTransform(), last) : x;
    }
    if (before < -spWidth) putBehind(GetTransform(), last);
}

void BackgroundEffect::Describe(engine::Fields& f) { f("RefAnimator", RefAnimator); }

void BackgroundEffect::StartEffect(int idx) {
    mIdx = idx;
    mNextTime = engine::Random::Range(EffectSoonest, EffectLatest);
}
void BackgroundEffect::UpdateEffect(float dt) {
    if (mNextTime > 0) {
        mNextTime -= dt;
        return;
    }
    if (RefAnimator) RefAnimator->Play("State_" + std::to_string(mIdx));
    mNextTime = engine::Random::Range(EffectSoonest, EffectLatest);
}

}  // namespace Kazven::Ingame
