#pragma once

#include <vector>

#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/AudioSource.h"

namespace Kazven::Ingame {

struct LookSettings;

// How a bullet or a shield is seen: a picture, particles or a skeleton. Made once and kept while the launchers ask
// for the same.
struct ShotLook {
    engine::Ref<engine::SpriteRenderer> RefSpriteRenderer;
    engine::Ref<engine::SceneObject> VFXObject;  // when it is more than a picture
    engine::Ref<engine::AudioSource> BulletAudio;
    std::vector<engine::Ref<engine::ParticleSystem>> ParticleSystemRenderers;  // of that object

    void Hide();
    // Nothing is seen of invisible ones, nor while the screen sleeps.
    void Show(const LookSettings& settings, engine::SceneObject& owner);
    void SetBulletVfx(const engine::SceneObject& look, engine::SceneObject& owner);
    void SetVFXFacingLeft(bool isLeft);

private:
    void ShowObject(const LookSettings& settings, engine::SceneObject& owner);
};

}  // namespace Kazven::Ingame
