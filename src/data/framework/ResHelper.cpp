#include "data/framework/ResHelper.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/draw/Painter.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Templates.h"

namespace Kazven::Data {

engine::Sprite SpriteAtlas::GetSprite(std::string_view name) const {
    return *this ? engine::Sprite::Find(address_ + "/" + std::string(name)) : engine::Sprite();
}

namespace AssetCatalogManager {

engine::Task<engine::AssetText> GetAssetAsync(std::string address) {
    return engine::Get<engine::Catalogue>().Load(std::move(address));
}

engine::Task<std::vector<engine::AssetText>> GetAssetsWithLabelAsync(std::string label) {
    std::vector<engine::Task<engine::AssetText>> loads;
    for (std::string& address : engine::Get<engine::Catalogue>().AddressesOfLabel(label))
        loads.push_back(GetAssetAsync(std::move(address)));
    for (auto& load : loads) load.Start();
    std::vector<engine::AssetText> assets;
    for (auto& load : loads) assets.push_back(co_await load);
    if (std::ranges::find(assets, nullptr) == assets.end()) co_return assets;
    for (const std::string& address : engine::Get<engine::Catalogue>().AddressesOfLabel(label))
        ReleaseAsset(address);
    co_return std::vector<engine::AssetText>();
}

engine::Task<SpriteAtlas> GetAtlasAsync(std::string address) {
    co_await engine::NextFrame();
    const engine::AssetInfo* asset = engine::Get<engine::Catalogue>().Find(address);
    bool isAtlas = asset && asset->kind == "atlas";
    co_return isAtlas ? SpriteAtlas(std::move(address)) : SpriteAtlas();
}

engine::Task<engine::Sprite> GetSpriteAsync(std::string address) {
    engine::Sprite found = engine::Sprite::Find(address);
    co_await engine::Get<engine::Painter>().PicturesAreRead();
    co_return found;
}

engine::Task<engine::SkeletonAsset> GetSkeletonAsync(std::string address) {
    engine::SkeletonAsset found = engine::SkeletonData::Find(address);
    co_await engine::Get<engine::Painter>().PicturesAreRead();
    co_return found;
}

engine::Task<engine::SceneObject*> GetTemplateAsync(std::string address) {
    engine::Ref<engine::SceneObject> found = engine::Templates::Find(address);
    co_await engine::Get<engine::Painter>().PicturesAreRead();
    co_return found.get();
}

engine::Task<engine::SceneObject*> InstantiateAsync(std::string address,
                                                    engine::Ref<engine::SceneObject> parents) {
    engine::SceneObject* prototype = co_await GetTemplateAsync(std::move(address));
    bool parentIsGone = parents.life() && !parents;
    co_return prototype && !parentIsGone ? &engine::Instantiate(*prototype, parents.get()) : nullptr;
}

void ReleaseAsset(const std::string& address) { engine::Get<engine::Catalogue>().Release(address); }

}  // namespace AssetCatalogManager

namespace ResHelper {

namespace Assets = AssetCatalogManager;

engine::Task<engine::AssetText> GetCSVLoad(std::string name) {
    return Assets::GetAssetAsync(std::move(name));
}
std::string WaveScriptAddress(const std::string& name) { return "Wave/" + name + ".json"; }
engine::Task<engine::AssetText> GetWaveScriptAsync(int idx) {
    return Assets::GetAssetAsync(WaveScriptAddress(engine::Format("Wave{0:D4}", idx)));
}
engine::Task<engine::AssetText> GetInitialWaveScriptAsync(int idx) {
    return Assets::GetAssetAsync(WaveScriptAddress(engine::Format("InitialWave{0:D2}", idx)));
}
engine::Task<engine::AssetText> GetWaveAttrScriptAsync(std::string attr) {
    return Assets::GetAssetAsync(WaveScriptAddress(attr));
}
engine::Task<engine::AssetText> GetRiftWaveScriptAsync(int idx) {
    return Assets::GetAssetAsync(WaveScriptAddress(engine::Format("RiftWave{0:D2}", idx)));
}
engine::Task<engine::AssetText> GetTowerWaveScriptAsync() {
    return Assets::GetAssetAsync(WaveScriptAddress("TowerWave"));
}
engine::Task<engine::AssetText> GetGoldDungeonWaveScriptAsync(std::string fileName) {
    return Assets::GetAssetAsync(WaveScriptAddress(fileName));
}

engine::Task<SpriteAtlas> GetSpriteAtlas(std::string name) { return Assets::GetAtlasAsync(std::move(name)); }
engine::Task<engine::Sprite> GetItemIconAsync(std::string itemIdStr) {
    return Assets::GetSpriteAsync(std::move(itemIdStr));
}
engine::Task<engine::Sprite> GetItemIconAsync(int itemId) { return GetItemIconAsync(std::to_string(itemId)); }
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
