#include "combatants/bullets/ShotLook.h"

#include "battle/core/GameManager.h"
#include "combatants/bullets/ShotSettings.h"
#include "engine/skeleton/Skeleton.h"
#include "foundation/SkeletonCustomExtension.h"
#include "ui/AudioController.h"

namespace Kazven::Ingame {

void ShotLook::Hide() {
    if (RefSpriteRenderer) RefSpriteRenderer->SetEnabled(false);
    if (VFXObject) VFXObject->SetActive(false);
}

void ShotLook::Show(const LookSettings& settings, engine::SceneObject& owner) {
    if (settings.Invisible || GameManager::IsAsleep()) return;
    if (settings.BulletResType != EBulletResType::Sprite) return ShowObject(settings, owner);
    if (settings.BulletSprite) RefSpriteRenderer->Picture = settings.BulletSprite;
    RefSpriteRenderer->SetEnabled(true);
    RefSpriteRenderer->GetTransform().SetLocalScale(settings.BulletResScale);
}
void ShotLook::ShowObject(const LookSettings& settings, engine::SceneObject& owner) {
    const engine::SceneObject& wanted = *settings.BulletVFXTemplate;
    if (!VFXObject || VFXObject->Name != wanted.Name) {
        engine::Destroy(VFXObject);
        SetBulletVfx(wanted, owner);
    }
    VFXObject->SetActive(true);
    VFXObject->GetTransform().SetLocalPosition({});
    VFXObject->GetTransform().SetLocalScale(settings.BulletResScale);
    if (BulletAudio) AudioController::PlayEffect(*BulletAudio);
    if (settings.BulletResType == EBulletResType::Skeleton)
        SkeletonCustomExtension::SetAnimationChecked(VFXObject->GetComponentInChildren<engine::Skeleton>(),
                                                     "idle", true);
}

void ShotLook::SetBulletVfx(const engine::SceneObject& look, engine::SceneObject& owner) {
    VFXObject = engine::Instantiate(look, &owner);
    VFXObject->Name = look.Name;
    BulletAudio = VFXObject->GetComponent<engine::AudioSource>();
    ParticleSystemRenderers.clear();
    for (auto* part : VFXObject->GetComponentsInChildren<engine::ParticleSystem>())
        ParticleSystemRenderers.emplace_back(part);
}
void ShotLook::SetVFXFacingLeft(bool isLeft) {
    for (const auto& part : ParticleSystemRenderers)
        if (part) part->Flip = {isLeft ? 1.0f : 0.0f, 0};
}

}  // namespace Kazven::Ingame
