#include "data/framework/UIHelper.h"
#include "data/profile/PortraitsData.h"
#include "engine/data/Format.h"
#include "items/equipment/Equipment.h"
#include "items/inventory/ItemsData.h"
#include "items/shop/ShopProducts.h"
#include "stats/pets/PetInfo.h"
#include "stats/witch/WitchInfo.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

using engine::EnumName;
using engine::Sprite;

namespace {

constexpr int PlainFrame = 210001;

template <class Row>
const Row* As(const Data::ItemInfo& info) {
    return dynamic_cast<const Row*>(&info);
}

Sprite SkinSprite(const Data::WitchSkin& skin) {
    const UIManager& ui = *UIManager::Instance();
    switch (skin.AtlasType) {
        case EWitchSkinIconAtlasType::Item: return ui.Atlas_Item.GetSprite(skin.Icon_Name);
        case EWitchSkinIconAtlasType::Character: return ui.Atlas_Character.GetSprite(skin.Icon_Name);
        default: return {};
    }
}

}  // namespace

engine::Task<> UIManager::LoadSpriteAtlas() {
    UIManager& ui = *Instance();
    ui.Atlas_Item = co_await Data::ResHelper::GetSpriteAtlas("AtlasItem");
    ui.Atlas_Shop = co_await Data::ResHelper::GetSpriteAtlas("AtlasShop");
    ui.Atlas_Character = co_await Data::ResHelper::GetSpriteAtlas("AtlasCharacterCard");
    ui.Atlas_Skill = co_await Data::ResHelper::GetSpriteAtlas("AtlasSkill");
    ui.Atlas_Launcher = co_await Data::ResHelper::GetSpriteAtlas("AtlasLauncher");
    ui.Atlas_PortraitFrame = co_await Data::ResHelper::GetSpriteAtlas("AtlasPortraitFrame");
}

Sprite UIManager::GetItemSprite(const std::string& iconName) {
    return Instance()->Atlas_Item.GetSprite(iconName);
}
Sprite UIManager::GetItemSprite(int itemId) {
    const Data::ItemInfo* info = Data::ItemsData::Instance()->FindItemInfo(itemId);
    return info ? GetItemSprite(*info) : GetItemSprite(std::to_string(itemId));
}
// Rows of things with a picture of their own name it; the others have it under their id.
Sprite UIManager::GetItemSprite(const Data::ItemInfo& info) {
    if (auto* equipment = As<Data::EquipmentInfo>(info)) return GetItemSprite(equipment->iconName);
    if (auto* bundle = As<Data::ItemBundleInfo>(info)) return GetItemSprite(bundle->strIcon);
    if (auto* box = As<Data::ItemRankBoxInfo>(info)) return GetItemSprite(box->strIcon);
    if (auto* gold = As<Data::ItemTimeGoldInfo>(info)) return GetItemSprite(gold->strIcon);
    if (auto* pet = As<Data::PetInfo>(info)) return GetSoulStoneSprite(pet->code);
    if (auto* skin = As<Data::WitchSkin>(info)) return SkinSprite(*skin);
    if (auto* product = As<Data::ItemShopProductInfo>(info))
        return (product->isItemIconName ? Instance()->Atlas_Item : Instance()->Atlas_Shop)
            .GetSprite(product->iconName);
    return GetItemSprite(std::to_string(info.id));
}
Sprite UIManager::GetSoulStoneSprite(const std::string& code) {
    return GetItemSprite("Ui_Icon_Pet_" + code + "_Soul_Stone");
}

Sprite UIManager::GetPortraitSprite(int id) {
    return GetPortraitSprite(Data::PortraitsData::Instance()->GetPortraitImageName(id));
}
Sprite UIManager::GetPortraitSprite(const std::string& name) {
    return Instance()->Atlas_Character.GetSprite(name);
}
Sprite UIManager::GetPortraitFrameSprite(int id) {
    return GetPortraitFrameSprite(
        Data::PortraitsData::Instance()->GetPortraitFrameImageName(id != 0 ? id : PlainFrame));
}
Sprite UIManager::GetPortraitFrameSprite(const std::string& icon_name) {
    return Instance()->Atlas_PortraitFrame.GetSprite(icon_name);
}
Sprite UIManager::GetPetIconSprite(const std::string& code) {
    return Instance()->Atlas_Character.GetSprite(code);
}
Sprite UIManager::GetWitchIconSprite(const std::string& code) {
    return Instance()->Atlas_Character.GetSprite(code);
}

Sprite UIManager::GetSkillSprite(int skillIdx) { return GetSkillSprite(std::to_string(skillIdx)); }
Sprite UIManager::GetSkillSprite(const std::string& name) { return Instance()->Atlas_Skill.GetSprite(name); }

Sprite UIManager::GetCharFrameRank(ERank rank) {
    return Instance()->Atlas_Character.GetSprite(UIHelper::GetCharRankFrameName(rank));
}
Sprite UIManager::GetItemFrameRank(ERank rank) {
    return Instance()->Atlas_Character.GetSprite("FrameItemRank" + EnumName(rank));
}
Sprite UIManager::GetItemFrameRank(EItemRank rank) {
    return Instance()->Atlas_Character.GetSprite("FrameItemRank" + EnumName(rank));
}
Sprite UIManager::GetEquipmentGradeStar(int rank) {
    return GetItemSprite("Ui_Icon_Star_Grade_Type_" + std::to_string(rank));
}
Sprite UIManager::GetAttrIcon(EAttr attr) {
    return Instance()->Atlas_Character.GetSprite("Ui_Icon_Attribute_" + EnumName(attr));
}
Sprite UIManager::GetRaceIcon(ERace race) {
    return Instance()->Atlas_Character.GetSprite("Ui_Icon_Race_" + EnumName(race));
}
Sprite UIManager::GetPetLauncherIcon(int id) {
    return GetPetLauncherIcon("IconLauncher_" + std::to_string(id));
}
Sprite UIManager::GetPetLauncherIcon(const std::string& iconStr) {
    return Instance()->Atlas_Launcher.GetSprite(iconStr);
}
Sprite UIManager::GetPetLauncherFiringTypeIcon(const std::string& strType) {
    return GetPetLauncherIcon("IconLauncher_" + strType);
}
Sprite UIManager::GetPetPotentialRankIcon(EItemRank eRank) {
    return Instance()->Atlas_Character.GetSprite("IconGrade_" + EnumName(eRank));
}
Sprite UIManager::GetCharacterRankIcon(ERank rank) {
    return Instance()->Atlas_Character.GetSprite(UIHelper::GetCardRankIconName(rank));
}

}  // namespace Kazven::UI
