#include "battle/core/BackgroundProducer.h"

#include <algorithm>

#include "battle/core/BackgroundScroller.h"
#include "data/framework/ResHelper.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "foundation/IngameUtil.h"
#include "foundation/OtherExtension.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(BackgroundScrollerManager);
ENGINE_COMPONENT(BackgroundProducer);

void BackgroundScrollerManager::Describe(engine::Fields& f) {
    f("ScrollerArray", ScrollerArray)("EffectArray", EffectArray)("ParticleSpeed", ParticleSpeed)("Front",
                                                                                                  Front);
}

void BackgroundScrollerManager::Start() {
    StartEffect();
    if (ParticleSpeed) ParticleSpeed->Stop();
}
void BackgroundScrollerManager::PlaceFront() const {
    const engine::Camera* camera = IngameUtil::sMainCamera.get();
    if (!Front || !camera) return;
    engine::Vec3 place = Front->GetTransform().LocalPosition();
    Front->GetTransform().SetLocalPosition({place.x, Front->Area.y / 2 - camera->HalfHeight, place.z});
}
void BackgroundScrollerManager::StartScroll() {
    PlaceFront();
    for (const auto& layer : ScrollerArray)
        if (layer) layer->StartScroll();
}
void BackgroundScrollerManager::StartEffect() {
    for (size_t i = 0; i < EffectArray.size(); ++i)
        if (EffectArray[i]) EffectArray[i]->StartEffect(static_cast<int>(i));
}
void BackgroundScrollerManager::UpdateEffect(float dt) {
    for (const auto& effect : EffectArray)
        if (effect) effect->UpdateEffect(dt);
}
void BackgroundScrollerManager::UpdateScroll(float dt) {
    PlaceFront();
    UpdateEffect(dt);
    if (ParticleSpeed) {
        ParticleSpeed->SimulationSpeed = SpeedFactor;
        ParticleSpeed->Play();
    }
    for (const auto& layer : ScrollerArray)
        if (layer) layer->UpdateScroll(std::max(SpeedFactor, 1.0f) * dt);
}

void BackgroundProducer::Describe(engine::Fields& f) { f("BackgroundContainer", BackgroundContainer); }

engine::Task<BackgroundScrollerManager*> BackgroundProducer::MakeStageBg(std::string key) {
    engine::SceneObject* made =
        co_await Data::AssetCatalogManager::InstantiateAsync(key, BackgroundContainer);
    if (!made) co_return nullptr;  // told by the loader
    _objCurrent = made;
    _currentBgKey = key;
    currentManager = made->GetComponent<BackgroundScrollerManager>();
    if (currentManager) currentManager->StartScroll();
    co_return currentManager.get();
}

void BackgroundProducer::Clear() {
    currentManager = nullptr;
    if (_objCurrent) Data::AssetCatalogManager::ReleaseAsset(_currentBgKey);
    _objCurrent = nullptr;
    _currentBgKey.clear();
    if (BackgroundContainer) OtherExtension::DestroyAllChild(*BackgroundContainer);
}

}  // namespace Kazven::Ingame
