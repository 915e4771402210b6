#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ELauncherEtc.h"
#include "foundation/enums/ELauncherHitType.h"
#include "foundation/enums/ELauncherSpecialForm.h"
#include "foundation/enums/ELauncherTrajectory.h"
#include "foundation/enums/EPetEliteSpecial.h"
#include "foundation/enums/ERace.h"
#include "items/inventory/ItemInfo.h"
#include "stats/Status.h"

namespace Kazven::Enums {

// What a pet grows in, apart from its level.
ENGINE_ENUM(EGrowthBuffType, Atk, Def, Hp, Recovery, Attack_Speed, Normal_Damage)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EGrowthBuffType;
}

namespace Kazven::Data {

inline constexpr size_t GrowthParts = 6;

// A row of PetTable. Stats are factors on the witch's base line.
struct PetInfo : ItemInfo {
    std::string code;  // of its art
    std::string attrStr, raceStr, rankStr;
    EAttr attr = EAttr::None;
    ERace race = ERace::None;
    ERank rank = ERank::R;
    std::array<int, 2> skillIds{};  // active, passive; 0: none
    Status orgStatus, addStatus;    // at level 1, and for each further level
    EStatType eliteSpecialType = EStatType::None;
    float eliteSpecialValue = 0;
    std::vector<int> globalBuffIds;
    engine::Vec3 illustPos;
    float illustScale = 0;

    explicit PetInfo(const Row& row);
    std::string Desc() const override;
};

// What an elite grade of a rank gives, and what the next one costs.
struct PetEliteInfo {
    ERank rank = ERank::R;
    int elite = 0;
    int limitLv = 0;
    int needCount = 0;   // copies
    int needArcane = 0;  // arcane stones
    EPetEliteSpecial special = EPetEliteSpecial::None;
    bool isMax = false;
    StatusClass Status;  // factors

    explicit PetEliteInfo(const Row& row);
    int NeedPetStack() const { return needCount; }
};

struct PetGrowthInfo {
    int parts = 0;  // EGrowthBuffType
    std::string name;
    int cost_base = 0, cost_add = 0;  // attribute stones
    float value_base = 0, value_add = 0;
    int maxLv = 0;

    explicit PetGrowthInfo(const Row& row);
    std::string Name() const;
    // To the next level.
    float GetCost(int lv) const { return static_cast<float>(cost_base + lv * cost_add); }
    float GetValue(int lv) const { return value_base + value_add * static_cast<float>(lv); }
    double GetTotalCost(int lv) const;
};

struct PetPotentialInfo {
    int Id = 0;
    EStatType StatType = EStatType::None;
    float MinValue = 0, MaxValue = 0;
    EItemRank Rank = EItemRank::D;
    float Rate = 0;  // weight

    explicit PetPotentialInfo(const Row& row);
};

// A potential slot of a rank.
struct PetPotentialConditionInfo {
    ERank eRank = ERank::R;
    int needLv = 0;
    explicit PetPotentialConditionInfo(const Row& row);
};

// How a pet's shot flies, told to players.
struct PetLauncherDescInfo {
    int petId = 0, grade = 0;
    std::string title_name, desc, desc_2;
    ELauncherTrajectory eTrajectory = ELauncherTrajectory::NONE;
    ELauncherHitType eHitType = ELauncherHitType::NONE;
    ELauncherSpecialForm eSpecialForm = ELauncherSpecialForm::NONE;
    ELauncherEtc eLauncherEtc = ELauncherEtc::NONE;
    explicit PetLauncherDescInfo(const Row& row);
};

}  // namespace Kazven::Data
