#pragma once

#include <string>

#include "foundation/enums/EApplyType.h"
#include "foundation/enums/EStatType.h"

namespace Kazven::Data {

class Row;

// What owning an equipment gives to the whole account.
struct EquipEffectInfo {
    int buffID = 0;
    float baseValue = 0, addValue = 0;
};

// A row of GlobalBuffTable: a bonus for the whole account that grows with the level of whatever grants it.
struct GlobalBuffInfo {
    int Id = 0;
    EApplyType ApplyType = EApplyType::None;
    EStatType StatType = EStatType::None;
    float AddValue = 0, BaseValue = 0;

    explicit GlobalBuffInfo(const Row& row);

    float GetBuffValue(int lv) const;  // 0 below level 1
    // The same rule with the values of the equipment; no effect gives 0.
    float GetEquipPossesionBuffValue(int lv, const EquipEffectInfo* equipEffectInfo) const;
    std::string Name() const;
    std::string strValue(int lv) const;
    std::string Desc(int lv) const { return Name() + " " + strValue(lv); }
};

}  // namespace Kazven::Data
