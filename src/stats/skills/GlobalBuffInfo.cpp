#include "stats/skills/GlobalBuffInfo.h"

#include "data/framework/CsvReader.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"

namespace Kazven::Data {

namespace {

float Linear(float base, float add, int lv) { return lv <= 0 ? 0 : base + add * static_cast<float>(lv - 1); }

}  // namespace

GlobalBuffInfo::GlobalBuffInfo(const Row& row)
    : Id(row.Int("id")),
      ApplyType(row.Enum<EApplyType>("apply_type")),
      StatType(row.Enum<EStatType>("stat_type")),
      AddValue(row.Float("add_value")),
      BaseValue(row.Float("base_value")) {}

float GlobalBuffInfo::GetBuffValue(int lv) const { return Linear(BaseValue, AddValue, lv); }
float GlobalBuffInfo::GetEquipPossesionBuffValue(int lv, const EquipEffectInfo* effect) const {
    return effect ? Linear(effect->baseValue, effect->addValue, lv) : 0;
}

std::string GlobalBuffInfo::Name() const {
    return KZLocalization::GetConstString("APPLY_TYPE_" + engine::EnumName(ApplyType)) + " " +
           KZLocalization::GetConstString("STAT_TYPE_" + engine::EnumName(StatType));
}
std::string GlobalBuffInfo::strValue(int lv) const {
    return KZUtils::ConvertStatToDisplay(StatType, GetBuffValue(lv));
}

}  // namespace Kazven::Data
