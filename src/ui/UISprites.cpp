/*
 * Finds sprites by working out a name and asking one of six atlases for it. LoadSpriteAtlas fills
 * the atlases in the UIManager instance and the lookups read them there, so it belongs before the
 * first lookup. Overloads that take an id or a table row derive a name and pass it on to one that
 * takes a string. Ranks, attributes and races are named by a prefix and the enumerator.
 */
#include "ui/UISprites.h"

#include "data/profile/PortraitsData.h"
#include "engine/data/Enum.h"
#include "items/equipment/Equipment.h"
#include "items/inventory/ItemsData.h"
#include "items/shop/ShopProducts.h"
#include "stats/pets/PetInfo.h"
#include "stats/witch/WitchInfo.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

const UISprites& Atlases() { return *UIManager::Instance(); }
template <class E>
std::string Named(const char* before, E value) {
    // The enumerator's own name is part of the sprite name, so renaming one means renaming its
    // pictures too.
    return before + engine::EnumName(value);
}

}  // namespace

engine::Task<> UISprites::LoadSpriteAtlas() {
    // The atlases are fetched one after the other. The reference is used again after each wait, so
    // the manager must outlive the load.
    UISprites& atlases = *UIManager::Instance();
    atlases.Atlas_Item = co_await Data::ResHelper::GetSpriteAtlas("AtlasItem");
    atlases.Atlas_Shop = co_await Data::ResHelper::GetSpriteAtlas("AtlasShop");
    atlases.Atlas_Character = co_await Data::ResHelper::GetSpriteAtlas("AtlasCharacterCard");
    atlases.Atlas_Skill = co_await Data::ResHelper::GetSpriteAtlas("AtlasSkill");
    atlases.Atlas_Launcher = co_await Data::ResHelper::GetSpriteAtlas("AtlasLauncher");
    atlases.Atlas_PortraitFrame = co_await Data::ResHelper::GetSpriteAtlas("AtlasPortraitFrame");
}

// --- items

engine::Sprite UISprites::GetItemSprite(const std::string& iconName) {
    return Atlases().Atlas_Item.GetSprite(iconName);
}
engine::Sprite UISprites::GetItemSprite(int itemId) {
    const Data::ItemInfo* info = Data::ItemsData::Instance()->FindItemInfo(itemId);
    // An id without a table row serves as the sprite name itself: 1201 looks for "1201" in the
    // item atlas.
    return info ? GetItemSprite(*info) : GetItemSprite(std::to_string(itemId));
}
// The row's real type decides which field names the picture and which atlas has it; the first cast
// that fits wins. Rows of other types use their id as the name.
engine::Sprite UISprites::GetItemSprite(const Data::ItemInfo& info) {
    if (auto* row = dynamic_cast<const Data::EquipmentInfo*>(&info)) return GetItemSprite(row->iconName);
    if (auto* row = dynamic_cast<const Data::ItemBundleInfo*>(&info)) return GetItemSprite(row->strIcon);
    if (auto* row = dynamic_cast<const Data::ItemRankBoxInfo*>(&info)) return GetItemSprite(row->strIcon);
    if (auto* row = dynamic_cast<const Data::ItemTimeGoldInfo*>(&info)) return GetItemSprite(row->strIcon);
    if (auto* row = dynamic_cast<const Data::ItemShopProductInfo*>(&info))
        return GetShopSprite(row->iconName);
    if (auto* row = dynamic_cast<const Data::PetInfo*>(&info)) return GetSoulStoneSprite(row->code);
    // A skin says itself where its icon is. Anything but Item goes to the character atlas.
    if (auto* row = dynamic_cast<const Data::WitchSkin*>(&info))
        return row->AtlasType == EWitchSkinIconAtlasType::Item ? GetItemSprite(row->Icon_Name)
                                                               : GetPortraitSprite(row->Icon_Name);
    return GetItemSprite(std::to_string(info.id));
}
engine::Sprite UISprites::GetShopSprite(const std::string& iconName) {
    return Atlases().Atlas_Shop.GetSprite(iconName);
}
engine::Sprite UISprites::GetSoulStoneSprite(const std::string& code) {
    return GetItemSprite("Ui_Icon_Pet_" + code + "_Soul_Stone");
}
engine::Sprite UISprites::GetEquipmentGradeStar(int rank) {
    return GetItemSprite("Ui_Icon_Star_Grade_Type_" + std::to_string(rank));
}

// --- characters

engine::Sprite UISprites::GetPortraitSprite(const std::string& name) {
    // An empty name ends here with an empty sprite, without asking the atlas. The rank, attribute
    // and race icons below come this way too, so their pictures belong in the character atlas.
    return name.empty() ? engine::Sprite() : Atlases().Atlas_Character.GetSprite(name);
}
engine::Sprite UISprites::GetPortraitSprite(int id) {
    return GetPortraitSprite(Data::PortraitsData::Instance()->GetPortraitImageName(id));
}
engine::Sprite UISprites::GetPortraitFrameSprite(const std::string& iconName) {
    return iconName.empty() ? engine::Sprite() : Atlases().Atlas_PortraitFrame.GetSprite(iconName);
}
engine::Sprite UISprites::GetPortraitFrameSprite(int id) {
    return GetPortraitFrameSprite(Data::PortraitsData::Instance()->GetPortraitFrameImageName(id));
}
engine::Sprite UISprites::GetCharFrameRank(ERank rank) {
    return GetPortraitSprite(Named("FrameCharRank", rank));
}
engine::Sprite UISprites::GetItemFrameRank(ERank rank) {
    return GetPortraitSprite(Named("FrameItemRank", rank));
}
engine::Sprite UISprites::GetItemFrameRank(EItemRank rank) {
    // NONE takes the frame of D, FrameItemRankD, so an item without a rank still has a frame.
    return GetPortraitSprite(Named("FrameItemRank", rank == EItemRank::NONE ? EItemRank::D : rank));
}
engine::Sprite UISprites::GetAttrIcon(EAttr attr) {
    return GetPortraitSprite(Named("Ui_Icon_Attribute_", attr));
}
engine::Sprite UISprites::GetRaceIcon(ERace race) { return GetPortraitSprite(Named("Ui_Icon_Race_", race)); }
engine::Sprite UISprites::GetPetPotentialRankIcon(EItemRank eRank) {
    return GetPortraitSprite(Named("IconGrade_", eRank));
}
engine::Sprite UISprites::GetCharacterRankIcon(ERank rank) {
    return GetPortraitSprite(Named("Ui_Skin_Card_Rank_", rank));
}

// --- skills

engine::Sprite UISprites::GetSkillSprite(const std::string& name) {
    return Atlases().Atlas_Skill.GetSprite(name);
}
engine::Sprite UISprites::GetPetLauncherIcon(const std::string& iconStr) {
    return Atlases().Atlas_Launcher.GetSprite(iconStr);
}
engine::Sprite UISprites::GetPetLauncherIcon(int id) {
    // Id 3 becomes "3", then "IconLauncher_3" in the next method, which hands it to the string
    // overload and so to the launcher atlas.
    return GetPetLauncherFiringTypeIcon(std::to_string(id));
}
engine::Sprite UISprites::GetPetLauncherFiringTypeIcon(const std::string& strType) {
    return GetPetLauncherIcon("IconLauncher_" + strType);
}

}  // namespace Kazven::UI
