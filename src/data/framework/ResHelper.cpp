#include "data/framework/ResHelper.h"

#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Templates.h"

namespace Kazven::Data {

namespace AssetCatalogManager {

engine::Task<engine::AssetText> GetAssetAsync(std::string address) {
    return engine::Get<engine::Catalogue>().Load(std::move(address));
}

engine::Task<engine::Sprite> GetSpriteAsync(std::string address) {
    co_await engine::NextFrame();
    co_return engine::Sprite::Find(address);
}

engine::Task<engine::SkeletonAsset> GetSkeletonAsync(std::string address) {
    co_await engine::NextFrame();
    co_return engine::SkeletonData::Find(address);
}

engine::Task<engine::SceneObject*> GetTemplateAsync(std::string address) {
    co_await engine::NextFrame();
    co_return engine::Templates::Find(address);
}

engine::Task<engine::SceneObject*> InstantiateAsync(std::string address,
                                                    engine::Ref<engine::SceneObject> parents) {
    engine::SceneObject* prototype = co_await GetTemplateAsync(std::move(address));
    co_return prototype ? &engine::Instantiate(*prototype, parents.get()) : nullptr;
}

void ReleaseAsset(const std::string& address) { engine::Get<engine::Catalogue>().Release(address); }

}  // namespace AssetCatalogManager

namespace ResHelper {

namespace Assets = AssetCatalogManager;

engine::Task<engine::AssetText> GetCSVLoad(std::string name) {
    return Assets::GetAssetAsync(std::move(name));
}
engine::Task<engine::AssetText> GetWaveScriptAsync(int idx) {
    return Assets::GetAssetAsync(engine::Format("Wave/Wave{0:D4}.json", idx));
}
engine::Task<engine::AssetText> GetInitialWaveScriptAsync(int idx) {
    return Assets::GetAssetAsync(engine::Format("Wave/InitialWave{0:D2}.json", idx));
}
engine::Task<engine::AssetText> GetWaveAttrScriptAsync(std::string attr) {
    return Assets::GetAssetAsync("Wave/" + attr + ".json");
}
engine::Task<engine::AssetText> GetRiftWaveScriptAsync(int idx) {
    return Assets::GetAssetAsync(engine::Format("Wave/RiftWave{0:D2}.json", idx));
}
engine::Task<engine::AssetText> GetTowerWaveScriptAsync() {
    return Assets::GetAssetAsync("Wave/TowerWave.json");
}
engine::Task<engine::AssetText> GetGoldDungeonWaveScriptAsync(std::string fileName) {
    return Assets::GetAssetAsync("Wave/" + fileName + ".json");
}

engine::Task<engine::Sprite> GetItemIconAsync(int itemId) {
    return Assets::GetSpriteAsync(std::to_string(itemId));
}
engine::Task<engine::Sprite> GetTextureAsync(std::string textureImg) {
    return Assets::GetSpriteAsync(std::move(textureImg));
}

engine::Task<engine::SkeletonAsset> GetDragonSkeletonAsync(std::string code) {
    return Assets::GetSkeletonAsync(code + "_SkeletonData");
}
engine::Task<engine::SkeletonAsset> GetCharacterSkeletonAsync(std::string code) {
    return Assets::GetSkeletonAsync(code + "_SkeletonData");
}

engine::Task<engine::SceneObject*> GetDragonPrefabAsync(std::string code) {
    return Assets::GetTemplateAsync(std::move(code));
}
engine::Task<engine::SceneObject*> GetDragonLordPrefabAsync(std::string code) {
    return Assets::GetTemplateAsync(std::move(code));
}
engine::Task<engine::SceneObject*> GetVFXPrefabAsync(std::string name) {
    return Assets::GetTemplateAsync(std::move(name));
}
engine::Task<engine::SceneObject*> GetUIPrefabAsync(std::string name) {
    return Assets::GetTemplateAsync(std::move(name));
}
engine::Task<engine::SceneObject*> GetLauncherPrefabAsync(std::string name) {
    return Assets::GetTemplateAsync(std::move(name));
}
engine::Task<engine::SceneObject*> InstantiateAsync(std::string name) {
    return Assets::InstantiateAsync(std::move(name), nullptr);
}

void ReleaseAsset(const std::string& address) { Assets::ReleaseAsset(address); }

}  // namespace ResHelper

}  // namespace Kazven::Data
