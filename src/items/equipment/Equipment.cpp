#include "items/equipment/Equipment.h"

#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "data/framework/UIHelper.h"
#include "foundation/Const.h"
#include "items/inventory/ItemsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

namespace {

constexpr int Grades = Const::EQ_WEAPON_MAX_GRADE + 1;  // with a price of their own
constexpr int StatLines = 2;

}  // namespace

ArtifactInfo::ArtifactInfo(const Row& row) : ItemInfo(row), attr(row.Attr("attr")) {}

EquipmentInfo::EquipmentInfo(const Row& row)
    : ArtifactInfo(row),
      grade(row.Int("grade")),
      nextGradeId(row.Int("next_grade_id")),
      maxLv(row.Int("max_lv")),
      CostStack(row.Int("cost")),
      mergerReward(row.Int("merge_reward")),
      skillId(row.Int("skill_id")),
      skeletonImgName(row.Text("skeleton_img_name")),
      skeletonImgSub(row.Text("skeleton_img_sub_name")),
      iconName(row.Text("icon_name")),
      equipType(row.Enum<EEquipmentType>("eq_type")) {
    itemType = EItemType::Equipment;
    for (int i = 0; i < StatLines; ++i) {
        std::string n = std::to_string(i);
        auto type = row.Enum<EStatType>("stat_type_" + n);
        baseStat.AddStat(type, row.Float("stat_value_" + n));
        addStat.AddStat(type, row.Float("stat_add_value_" + n));
        std::string effect = "effect_" + n;
        if (!row.Has(effect)) continue;
        row.Need({effect + "_base_value", effect + "_add_value"});
        equipPossessionBuffList.push_back(
            {row.Int(effect), row.Float(effect + "_base_value"), row.Float(effect + "_add_value")});
    }
}

int EquipmentInfo::LevelupCostId() const {
    if (equipType == EEquipmentType::Staff) return ItemsData::ITEM_ID_STAFF_LEVELUP_STONE;
    return equipType == EEquipmentType::Book ? ItemsData::ITEM_ID_BOOK_LEVELUP_STONE : 0;
}

EquipmentLevelupInfo::EquipmentLevelupInfo(const Row& row) : Lv(row.Int("lv")) {
    for (int grade = 0; grade < Grades; ++grade) {
        std::string column = "gold_" + std::to_string(grade);
        if (row.Has(column)) CostGoldDic.Add(grade, row.Double(column));
    }
}

engine::Color Artifact::ColorRank() const { return UIHelper::GetRankColor(TableInfo().itemRank); }

Equipment::Equipment() { IType = EItemType::Equipment; }

Equipment::Equipment(std::shared_ptr<const EquipmentInfo> info) : Artifact(info->id) {
    IType = EItemType::Equipment;
    SetTableInfo(std::move(info));
}

void Equipment::SetTableInfo(std::shared_ptr<const EquipmentInfo> info) {
    Info = std::move(info);
    Stat = Info->baseStat + Info->addStat * static_cast<float>(Lv - 1);
    if (IsMaxLv()) Stat = Stat * 2;
}

int Equipment::CostId() const {
    return Lv + 1 == Info->maxLv ? ItemsData::ITEM_ID_ARCANE_STONE : Info->LevelupCostId();
}

bool Equipment::HaveOwner() const {
    auto witch = WitchsData::Instance()->CurrentWitch();
    auto worn = witch ? witch->Worn(EquipmentType()) : nullptr;
    return worn && worn->Id == Id;
}

bool Equipment::CompareStat(const Equipment& other) const {
    int higher = 0, lower = 0;
    for (const auto& [type, difference] : (Stat - other.Stat).GetValueTypePairListAll()) {
        higher += difference > 0;
        lower += difference < 0;
    }
    return higher > lower;
}

void Equipment::ToDictionary_Child(ValueMap& dicData) const {
    Item::ToDictionary_Child(dicData);
    dicData.Set("Lv", Lv);
    dicData.Set("Stack", std::to_string(Stack));
}

void Equipment::Parse_Child(const ValueMap& dicData) {
    Item::Parse_Child(dicData);
    ReadSaved(dicData, "Lv", Lv);
    ReadSaved(dicData, "Stack", Stack);
}

}  // namespace Kazven::Data
