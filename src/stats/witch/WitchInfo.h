#pragma once

#include <array>
#include <string>

#include "foundation/enums/EAttr.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/ERace.h"
#include "foundation/enums/EWitchSkinBuyType.h"
#include "foundation/enums/EWitchSkinIconAtlasType.h"
#include "foundation/enums/EWitchSkinType.h"
#include "items/inventory/ItemInfo.h"
#include "stats/Status.h"

namespace Kazven::Data {

class Row;

// A row of WitchTable.
struct WitchInfo {
    int id = 0;
    std::string name, code, attrStr, raceStr;
    EAttr attr = EAttr::None;
    ERace race = ERace::None;
    Status orgStatus;
    explicit WitchInfo(const Row& row);
};

// A stat that gold trains.
struct WitchStatInfo {
    int id = 0;
    EStatType StatType = EStatType::None;
    float baseStatPer = 0, addStatPer = 0;
    int maxLv = 0;
    int devideLv = 0;  // every so many levels all of them count for more
    int ConditionStepUp = 0;
    double GoldBase = 0;
    float GoldFactor_Divide = 0, GoldFactor_Multiply = 0, GoldFactor_Pow = 0;

    explicit WitchStatInfo(const Row& row);
    std::string StatName() const;
};

// A step of the witch; its place in the table is its number.
struct WitchStepInfo {
    int step = 0;
    std::string loc_desc;
    std::array<int, 2> Conditions{};  // equipment that must be owned; 0: none
    int Slot = 0;                     // open pet slots
    double cost = 0;
    std::string skinName, iconName;
    StatusClass Status;  // percentages

    explicit WitchStepInfo(const Row& row);
    std::string Desc() const;
    bool CheckCondition(int i) const;
    bool CheckCondition() const { return CheckCondition(0) && CheckCondition(1); }
};

struct WitchSkin : ItemInfo {
    EWitchSkinType SkinType = EWitchSkinType::Costume;
    std::string SkinName, Skeleton_WeaponName, Skeleton_BookName, Skeleton_BookPageName, Icon_Name,
        Illust_Name;
    EWitchSkinIconAtlasType AtlasType = EWitchSkinIconAtlasType::Character;
    int BuffId = 0, BuffLv = 0;  // for the account, while the skin is unlocked
    EWitchSkinBuyType SkinBuyType = EWitchSkinBuyType::None;
    int DiaCost = 0, ShopProductId = 0;
    std::string loc_quest_desc_key;
    EBehaviour questType = EBehaviour::none;
    int questKeyId = 0, questValue = 0;
    bool IsBuffOn = false;  // its buff is counted

    explicit WitchSkin(const Row& row);
    bool CheckBuyCondition() const;  // unlocked
};

}  // namespace Kazven::Data
