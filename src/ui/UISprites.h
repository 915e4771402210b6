/*
 * Declares the icon lookups as static functions, so that a caller needs no object, only a
 * UIManager instance with loaded atlases. Overloads share a name and differ in what the caller has
 * in hand: a sprite name, an id, a rank or a whole table row.
 */
#pragma once

#include <string>

#include "data/framework/ResHelper.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/EItemRank.h"
#include "foundation/enums/ERace.h"
#include "foundation/enums/ERank.h"

namespace Kazven::Data {
struct ItemInfo;
}

namespace Kazven::UI {

// The icons of everything, from the six atlases that are loaded at the start. Asked through UIManager. What is
// not there gives nothing.
class UISprites {
public:
    // Filled by LoadSpriteAtlas in the UIManager instance; the static lookups read that one and no
    // other object of this class.
    Data::SpriteAtlas Atlas_Item, Atlas_Shop, Atlas_Character, Atlas_Skill, Atlas_Launcher,
        Atlas_PortraitFrame;

    static engine::Task<> LoadSpriteAtlas();

    static engine::Sprite GetItemSprite(const std::string& iconName);
    static engine::Sprite GetItemSprite(int itemId);
    // Spares the search when the row is at hand already; the int overload looks the row up and
    // then comes here.
    static engine::Sprite GetItemSprite(const Data::ItemInfo& info);
    static engine::Sprite GetShopSprite(const std::string& iconName);
    static engine::Sprite GetSoulStoneSprite(const std::string& code);
    static engine::Sprite GetPortraitSprite(int id);
    static engine::Sprite GetPortraitSprite(const std::string& name);
    static engine::Sprite GetPortraitFrameSprite(int id);
    static engine::Sprite GetPortraitFrameSprite(const std::string& iconName);
    // Pets and witches have their icons in the character atlas under the bare code, so an empty
    // code gives an empty sprite.
    static engine::Sprite GetPetIconSprite(const std::string& code) { return GetPortraitSprite(code); }
    static engine::Sprite GetWitchIconSprite(const std::string& code) { return GetPortraitSprite(code); }
    static engine::Sprite GetSkillSprite(int skillIdx) { return GetSkillSprite(std::to_string(skillIdx)); }
    static engine::Sprite GetSkillSprite(const std::string& name);
    static engine::Sprite GetCharFrameRank(ERank rank);
    static engine::Sprite GetItemFrameRank(ERank rank);
    // Shows NONE with the frame of D; the ERank overload uses each name as it is.
    static engine::Sprite GetItemFrameRank(EItemRank rank);
    static engine::Sprite GetEquipmentGradeStar(int rank);
    static engine::Sprite GetAttrIcon(EAttr attr);
    static engine::Sprite GetRaceIcon(ERace race);
    static engine::Sprite GetPetLauncherIcon(int id);
    static engine::Sprite GetPetLauncherIcon(const std::string& iconStr);
    static engine::Sprite GetPetLauncherFiringTypeIcon(const std::string& strType);
    static engine::Sprite GetPetPotentialRankIcon(EItemRank eRank);
    static engine::Sprite GetCharacterRankIcon(ERank rank);
};

}  // namespace Kazven::UI
