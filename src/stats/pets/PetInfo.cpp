#include "stats/pets/PetInfo.h"

#include "data/framework/CsvReader.h"
#include "foundation/KZLocalization.h"

namespace Kazven::Data {

PetInfo::PetInfo(const Row& row) : ItemInfo(row) {
    row.Need({"code", "attr", "race", "rank", "atk", "def", "hp", "recovery", "atk_add_value",
              "def_add_value", "hp_add_value", "recovery_add_value"});
    itemType = EItemType::Pet;
    code = row.Text("code");
    attrStr = row.Text("attr");
    attr = row.Attr("attr");
    raceStr = row.Text("race");
    race = row.Race("race");
    rankStr = row.Text("rank");
    rank = row.Enum<ERank>("rank");
    itemRank = EnumHelper::ConvertRankToItemRank(rank);
    auto skill = [&row](std::string_view column) { return row.Has(column) ? row.NeedInt(column) : 0; };
    skillIds = {skill("skill_active_0"), skill("skill_passive_0")};
    orgStatus = Status(row.Float("atk"), row.Float("def"), row.Float("hp"), row.Float("recovery"), 0, 0);
    addStatus = Status(row.Float("atk_add_value"), row.Float("def_add_value"), row.Float("hp_add_value"),
                       row.Float("recovery_add_value"), 0, 0);
    eliteSpecialType = row.Enum<EStatType>("elite_special_type");
    eliteSpecialValue = row.Float("elite_special_value");
    for (int i = 0; i < 4; ++i)
        if (std::string column = "global_buff_" + std::to_string(i); row.Has(column))
            globalBuffIds.push_back(row.Int(column));
    illustPos = {row.Float("illust_x"), row.Float("illust_y")};
    illustScale = row.Float("illust_scale");
}

std::string PetInfo::Desc() const { return Name() + KZLocalization::GetConstString("PET_ITEM_DESC"); }

PetEliteInfo::PetEliteInfo(const Row& row)
    : rank(row.Enum<ERank>("rank")),
      elite(row.Int("elite")),
      limitLv(row.Int("limit_level")),
      needCount(row.Int("need_count")),
      needArcane(row.Int("need_arcane")),
      special(row.Enum<EPetEliteSpecial>("special")),
      isMax(row.Bool("is_max")) {
    Status[EStatType::AtkMulty] = row.Float("multiply_atk");
    Status[EStatType::DefMulty] = row.Float("multiply_def");
    Status[EStatType::HpMulty] = row.Float("multiply_hp");
    Status[EStatType::RecoveryMulty] = row.Float("multiply_recovery");
}

PetGrowthInfo::PetGrowthInfo(const Row& row)
    : parts(row.Int("parts")),
      name(row.Text("loc_name")),
      cost_base(row.Int("cost_base")),
      cost_add(row.Int("cost_add")),
      value_base(row.Float("value_base")),
      value_add(row.Float("value_add")),
      maxLv(row.Int("max_lv")) {}

std::string PetGrowthInfo::Name() const { return KZLocalization::Get(name); }
double PetGrowthInfo::GetTotalCost(int lv) const {
    double total = 0;
    for (int i = 0; i < lv; ++i) total += GetCost(i);
    return total;
}

PetPotentialInfo::PetPotentialInfo(const Row& row)
    : Id(row.Int("id")),
      StatType(row.Enum<EStatType>("stat_type")),
      MinValue(row.Float("min_value")),
      MaxValue(row.Float("max_value")),
      Rank(row.Enum<EItemRank>("rank")),
      Rate(row.Float("rate")) {}

PetPotentialConditionInfo::PetPotentialConditionInfo(const Row& row)
    : eRank(row.Enum<ERank>("rank")), needLv(row.Int("need_lv")) {}

PetLauncherDescInfo::PetLauncherDescInfo(const Row& row)
    : petId(row.NeedInt("pet_id")),
      grade(row.NeedInt("grade")),
      title_name(row.Text("loc_title_name")),
      desc(row.Text("loc_desc")),
      desc_2(row.Text("loc_desc_2")),
      eTrajectory(EnumHelper::ConvertStringToLauncherTrajectory(row.Text("trajectory"))),
      eHitType(EnumHelper::ConvertStringToLauncherHitType(row.Text("hit_type"))),
      eSpecialForm(EnumHelper::ConvertStringToLauncherSpecialForm(row.Text("special_form"))),
      eLauncherEtc(EnumHelper::ConvertStringToLauncherEtc(row.Text("etc"))) {}

}  // namespace Kazven::Data
