#include "stats/witch/WitchInfo.h"

#include "data/framework/CsvReader.h"
#include "data/goals/kzQuestUtil.h"
#include "foundation/KZLocalization.h"
#include "items/equipment/EquipmentsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

WitchInfo::WitchInfo(const Row& row) {
    row.Need({"loc_name", "code", "attr", "race"});
    id = row.NeedInt("id");
    name = row.Text("loc_name");
    code = row.Text("code");
    attrStr = row.Text("attr");
    attr = row.Attr("attr");
    raceStr = row.Text("race");
    race = row.Race("race");
    orgStatus = Status(row.Float("atk"), row.Float("def"), row.Float("hp"), row.Float("recovery"),
                       row.Float("cri"), row.Float("cridmg"));
}

WitchStatInfo::WitchStatInfo(const Row& row)
    : id(row.Int("id")),
      StatType(row.Enum<EStatType>("stat_type")),
      baseStatPer(row.Float("base_stat_per")),
      addStatPer(row.Float("add_stat_per")),
      maxLv(row.Int("max_lv")),
      devideLv(row.Int("devide_lv")),
      ConditionStepUp(row.Int("condition_stepup")),
      GoldBase(row.Double("gold_base")),
      GoldFactor_Divide(row.Float("gold_factor_divide")),
      GoldFactor_Multiply(row.Float("gold_factor_multiply")),
      GoldFactor_Pow(row.Float("gold_factor_pow")) {}

std::string WitchStatInfo::StatName() const {
    return KZLocalization::GetConstString("STAT_TYPE_" + engine::EnumName(StatType));
}

WitchStepInfo::WitchStepInfo(const Row& row)
    : step(row.Int("id")),
      loc_desc(row.Text("loc_desc")),
      Conditions{row.Int("condition_1"), row.Int("condition_2")},
      Slot(row.Int("slot")),
      cost(row.Double("cost")),
      skinName(row.Text("skin_name")),
      iconName(row.Text("icon_name")) {
    Status[EStatType::AtkPer] = row.Float("atk");
    Status[EStatType::DefPer] = row.Float("def");
    Status[EStatType::HpPer] = row.Float("hp");
    Status[EStatType::RecoveryPer] = row.Float("recovery");
}

std::string WitchStepInfo::Desc() const { return KZLocalization::Get(loc_desc); }
bool WitchStepInfo::CheckCondition(int i) const {
    int needed = Conditions.at(static_cast<size_t>(i));
    if (needed == 0) return true;
    auto owned = EquipmentsData::Instance()->GetEquipmentObjectById(needed);
    return owned && owned->Lv != 0;
}

WitchSkin::WitchSkin(const Row& row)
    : ItemInfo(row),
      SkinType(row.Enum<EWitchSkinType>("type")),
      SkinName(row.Text("skin_name")),
      Skeleton_WeaponName(row.Text("spine_weapon")),
      Skeleton_BookName(row.Text("spine_book")),
      Skeleton_BookPageName(row.Text("spine_book_page")),
      Icon_Name(row.Text("icon_name")),
      Illust_Name(row.Text("illust_name")),
      AtlasType(row.Enum<EWitchSkinIconAtlasType>("atlas_type")),
      BuffId(row.Int("buff_id")),
      BuffLv(row.Int("buff_lv")),
      SkinBuyType(row.Enum<EWitchSkinBuyType>("buy_type")),
      DiaCost(row.Int("dia_cost")),
      ShopProductId(row.Int("product_id")),
      loc_quest_desc_key(row.Text("quest_desc_key")),
      questType(row.Enum<EBehaviour>("quest_type")),
      questKeyId(row.Int("quest_key_id")),
      questValue(row.Int("quest_value")) {
    itemType = EItemType::WitchSkin;
}

bool WitchSkin::CheckBuyCondition() const {
    switch (SkinBuyType) {
        case EWitchSkinBuyType::None: return true;
        case EWitchSkinBuyType::Shop_Item_Buy:
        case EWitchSkinBuyType::Dia: return WitchsData::Instance()->CheckBuyWitchSkin(id);
        case EWitchSkinBuyType::Quest: {
            // Counted actions leave no state to ask for: such a skin is free.
            auto reached = kzQuestUtil::GetBehaviourValue(questType, questKeyId);
            return !reached || *reached >= questValue;
        }
        default: return false;
    }
}

}  // namespace Kazven::Data
