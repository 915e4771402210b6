#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Catalogue.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Task.h"
#include "engine/skeleton/SkeletonData.h"

namespace Kazven::Data {

// The pictures of one atlas, by their names.
class SpriteAtlas {
public:
    SpriteAtlas() = default;  // of an atlas that is not there
    explicit SpriteAtlas(std::string address) : address_(std::move(address)) {}

    explicit operator bool() const { return !address_.empty(); }
    engine::Sprite GetSprite(std::string_view name) const;

private:
    std::string address_;
};

// The one place that talks to the asset catalogue. Every load gives nothing instead of failing when there is
// no such asset; who loads also releases.
namespace AssetCatalogManager {

engine::Task<engine::AssetText> GetAssetAsync(std::string address);
// All assets of a label, by address; none when one of them could not be had.
engine::Task<std::vector<engine::AssetText>> GetAssetsWithLabelAsync(std::string label);
engine::Task<SpriteAtlas> GetAtlasAsync(std::string address);
engine::Task<engine::Sprite> GetSpriteAsync(std::string address);
// Released by letting go of it.
engine::Task<engine::SkeletonAsset> GetSkeletonAsync(std::string address);
// The prototype of a template, to be copied with Instantiate.
engine::Task<engine::SceneObject*> GetTemplateAsync(std::string address);
// Gives nothing when the parent has gone meanwhile.
engine::Task<engine::SceneObject*> InstantiateAsync(std::string address,
                                                    engine::Ref<engine::SceneObject> parents);
void ReleaseAsset(const std::string& address);

}  // namespace AssetCatalogManager

// Turns the game's codes and indices into addresses.
namespace ResHelper {

engine::Task<engine::AssetText> GetCSVLoad(std::string strFileName);  // a game-data table
std::string WaveScriptAddress(const std::string& name);
engine::Task<engine::AssetText> GetWaveScriptAsync(int idx);
engine::Task<engine::AssetText> GetInitialWaveScriptAsync(int idx);
engine::Task<engine::AssetText> GetWaveAttrScriptAsync(std::string attr);
engine::Task<engine::AssetText> GetRiftWaveScriptAsync(int idx);
engine::Task<engine::AssetText> GetTowerWaveScriptAsync();
engine::Task<engine::AssetText> GetGoldDungeonWaveScriptAsync(std::string fileName);

engine::Task<SpriteAtlas> GetSpriteAtlas(std::string atlasName);
engine::Task<engine::Sprite> GetItemIconAsync(std::string itemIdStr);
engine::Task<engine::Sprite> GetItemIconAsync(int itemId);
engine::Task<engine::Sprite> GetTextureAsync(std::string textureImg);

engine::Task<engine::SkeletonAsset> GetDragonSkeletonAsync(std::string dragonCode);
engine::Task<engine::SkeletonAsset> GetCharacterSkeletonAsync(std::string code);  // witch and monsters

engine::Task<engine::SceneObject*> GetDragonPrefabAsync(std::string dragonCode);
engine::Task<engine::SceneObject*> GetDragonLordPrefabAsync(std::string dragonCode);
engine::Task<engine::SceneObject*> GetVFXPrefabAsync(std::string vfxName);
engine::Task<engine::SceneObject*> GetUIPrefabAsync(std::string uiName);
engine::Task<engine::SceneObject*> GetLauncherPrefabAsync(std::string launchername);
engine::Task<engine::SceneObject*> InstantiateAsync(std::string name);

void ReleaseAsset(const std::string& address);

}  // namespace ResHelper

}  // namespace Kazven::Data
