#include "stats/witch/Witch.h"

#include <algorithm>
#include <cmath>

#include "data/framework/JsonHelper.h"
#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "engine/crypto/Guid.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "stats/characters/CharacterExtension.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

float WitchStat::ValueNext(int addValue) const {
    int level = Lv + addValue;
    int rises = TableInfo->devideLv == 0 ? 0 : level / TableInfo->devideLv;
    return TableInfo->baseStatPer * static_cast<float>(level) *
           (TableInfo->addStatPer * static_cast<float>(rises) + 1);
}

double WitchStat::GetCost(int addValue) const {
    double cost = 0;
    for (int level = Lv; level < Lv + addValue; ++level) {
        double growth = std::pow(static_cast<double>(level), static_cast<double>(TableInfo->GoldFactor_Pow)) *
                        static_cast<double>(TableInfo->GoldFactor_Multiply) /
                        static_cast<double>(TableInfo->GoldFactor_Divide);
        cost += std::ceil(std::max(1.0, TableInfo->GoldBase + growth));
    }
    return cost;
}

bool WitchStat::Condition() const {
    return TableInfo->ConditionStepUp == 0 ||
           WitchsData::Instance()->CurrentWitch()->WitchStep >= TableInfo->ConditionStepUp;
}
std::string WitchStat::ConditionStr() const {
    if (TableInfo->ConditionStepUp == 0) return "";
    return KZLocalization::ConstFormat("WITCH_STAT_STEPUP_CONDITION",
                                       WitchsData::GetStepupName(TableInfo->ConditionStepUp));
}

bool WitchStat::Train(int addValue, bool calcPet) {
    std::string refusal;
    if (IsMaxLv())
        refusal = KZLocalization::GetConstString("MAX_PARTS_LV");
    else if (!Condition())
        refusal = ConditionStr();
    else if (!ItemsData::Instance()->UseItem(ItemsData::ITEM_ID_GOLD, GetCost(addValue),
                                             eItemLogResult::UNKNOWN, false))
        refusal = KZLocalization::GetConstString("NOT_ENOUGH_GOLD");
    if (!refusal.empty()) {
        KZUtils::ShowToast(refusal);
        return false;
    }
    Levelup(addValue, calcPet);
    return true;
}
void WitchStat::Levelup(int addValue, bool calcStat) {
    Lv += addValue;
    Witch& witch = *WitchsData::Instance()->CurrentWitch();
    witch.CalculateStatPointStat();
    BehaviourTracker::Append(EBehaviour::witch_stat_up, addValue, 0);
    BehaviourTracker::Append(EBehaviour::witch_stat_total, addValue, 0);
    BehaviourTracker::Append(EBehaviour::witch_stat_up_id, addValue, Id);
    BehaviourTracker::Append(EBehaviour::reach_witch_stat_lv, Lv, Id);
    WitchsData::Instance()->SaveData(witch);
    witch.CalculateStat();
    if (calcStat) PetsData::Instance()->CalculateStatusAll();
}

void WitchStat::Parse(const ValueMap& dicData) {
    ReadSaved(dicData, "Id", Id);
    ReadSaved(dicData, "Lv", Lv);
}

void Witch::InitializeWithTableData(std::shared_ptr<const WitchInfo> tableInfo, int lv) {
    TableInfo = std::move(tableInfo);
    CType = ECharType::Witch;
    Uid = engine::Guid::Make().Text();
    Id = TableInfo->id;
    Cnt = 0;
    Lv = lv;
    Rank = ERank::Witch;
    Elite = 0;
    Complete();
}

void Witch::InitializeWitchDataLoad() {
    Rank = ERank::Witch;  // no record tells it
    bool isUntrained = WitchStatList.empty();
    Complete();
    CheckVaildSkinID();
    if (isUntrained) WitchsData::Instance()->SaveData(*this);
}

void Witch::Complete() {
    CalculateEqStat();
    CalcStepupStat();
    InitializeStatPointList();
    CalculateStatPointStat();
    SetSkills();
}

std::string Witch::Name() const { return KZLocalization::Get(TableInfo->name); }
void Witch::CalculateStat() { CharacterExtension::CalculateStat(*this, Lv); }
void Witch::SetSkills() {
    SkBucket = std::make_shared<CharacterSkillBucket>();
    SkBucket->SetOwner(*this);
}

void Witch::CalculateEqStat() {
    StatEq.Clear();
    for (const auto& worn : WitchEquipments)
        if (worn) StatEq = StatEq + worn->Stat;
}

void Witch::CalcStepupStat() {
    StepupStat.Clear();
    if (const WitchStepInfo* step = WitchsData::Instance()->WitchStepThatApplies(WitchStep))
        StepupStat = step->Status;
}

void Witch::InitializeStatPointList() {
    const auto& rows = WitchsData::Instance()->WitchStatInfoList;
    std::vector<WitchStat> stats;
    for (const WitchStatInfo& row : rows) {
        auto saved = std::ranges::find(WitchStatList, row.id, &WitchStat::Id);
        stats.emplace_back(row);
        if (saved != WitchStatList.end()) stats.back().Lv = std::min(saved->Lv, row.maxLv);
    }
    std::ranges::stable_sort(stats, {}, &WitchStat::Id);
    WitchStatList = std::move(stats);
}

void Witch::AddStatPoints(StatusClass& line) const {
    for (const WitchStat& stat : WitchStatList)
        if (stat.TableInfo->StatType != EStatType::None && stat.Lv != 0)
            line.AddStat(stat.TableInfo->StatType, stat.Value());
}
StatusClass Witch::GetStatPointStat() const {
    StatusClass trained;
    AddStatPoints(trained);
    return trained;
}
void Witch::CalculateStatPointStat() {
    StatBase.CopyFrom(StatOrg());
    AddStatPoints(StatBase);
}

void Witch::CheckVaildSkinID() {
    bool isBare = false;
    for (int& id : CostumeID) {
        if (WitchsData::Instance()->CheckVaildSkinID(id)) continue;
        id = 0;
        isBare = true;
    }
    if (isBare) WitchsData::Instance()->SaveData(*this);
}

std::shared_ptr<Equipment> Witch::Worn(EEquipmentType type) const {
    auto slot = static_cast<size_t>(type);
    return slot < EquipmentSlots ? WitchEquipments[slot] : nullptr;
}

bool Witch::Wear(Equipment& info) {
    auto slot = static_cast<size_t>(info.EquipmentType());
    if (slot >= EquipmentSlots) return false;
    WitchEquipments[slot] = std::static_pointer_cast<Equipment>(info.shared_from_this());
    CalculateEqStat();
    CalculateStat();
    WitchsData::Instance()->SaveData(*this);
    return true;
}
void Witch::EquipmentItem(Equipment& info) {
    if (Wear(info)) Outer().DressWitch();
}
void Witch::UnEquipmentItem(Equipment& info) {
    auto slot = static_cast<size_t>(info.EquipmentType());
    if (slot >= EquipmentSlots || WitchEquipments[slot].get() != &info) return;
    WitchEquipments[slot] = nullptr;
    CalculateEqStat();
    CalculateStat();
    WitchsData::Instance()->SaveData(*this);
}

void Witch::StepupWitch() {
    ++WitchStep;
    CalcStepupStat();
    CalculateStat();
    Outer().DressWitch();
    WitchsData::Instance()->SaveData(*this);
    BehaviourTracker::Append(EBehaviour::reach_witch_step, 1, 0);
}

void Witch::ChangeSkinID(EWitchSkinType type, int id) {
    int& chosen = CostumeID.at(static_cast<size_t>(type));
    if (chosen == id) return;
    chosen = id;
    Outer().DressWitch();
    WitchsData::Instance()->SaveData(*this);
}

void Witch::SavePreset(EDeckType eDeckType, const std::vector<int>&) {
    SelectDeckType = static_cast<int>(eDeckType);
    WitchsData::Instance()->SaveData(*this);
}

const WitchSkin* Witch::ChosenSkin(EWitchSkinType type) const {
    return WitchsData::Instance()->GetWitchSkinInfo(CostumeID[static_cast<size_t>(type)]);
}
std::string Witch::Skin_Key() const {
    if (const WitchSkin* skin = ChosenSkin(EWitchSkinType::Costume)) return skin->SkinName;
    const WitchStepInfo* step = WitchsData::Instance()->WitchStepThatApplies(WitchStep);
    return step ? step->skinName : std::string();
}
std::string Witch::Skin_Staff_Key() const {
    if (const WitchSkin* skin = ChosenSkin(EWitchSkinType::Staff)) return skin->Skeleton_WeaponName;
    auto staff = Worn(EEquipmentType::Staff);
    return staff ? staff->Info->skeletonImgName : std::string();
}
std::string Witch::Skin_Book_Key() const {
    if (const WitchSkin* skin = ChosenSkin(EWitchSkinType::Book)) return skin->Skeleton_BookName;
    auto book = Worn(EEquipmentType::Book);
    return book ? book->Info->skeletonImgName : std::string();
}
std::string Witch::Skin_Book_Page_Key() const {
    if (const WitchSkin* skin = ChosenSkin(EWitchSkinType::Book)) return skin->Skeleton_BookPageName;
    auto book = Worn(EEquipmentType::Book);
    return book ? book->Info->skeletonImgSub : std::string();
}

void Witch::ToDictionary_Child(ValueMap& dicData) const {
    Character::ToDictionary_Child(dicData);
    dicData.Set("Pos", engine::WriteJson(JsonHelper::FromVector(Pos)));
    dicData.Set("Available_Levelup", std::to_string(Available_Levelup));
    dicData.Set("WitchStep", std::to_string(WitchStep));
    dicData.Set("StageSkillPreset", StageSkillPreset);
    std::vector<int> worn;
    for (const auto& equipment : WitchEquipments) worn.push_back(equipment ? equipment->Id : 0);
    dicData.Set("Equipments", JsonHelper::ToJson(worn));
    ValueList stats;
    for (const WitchStat& stat : WitchStatList) stats.push_back(stat.ToDictionary());
    dicData.Set("WitchStatList", stats);
    dicData.Set("select_deck_type", std::to_string(SelectDeckType));
    dicData.Set("witch_skill_preset_idx", std::to_string(WitchSkillPresetIdx));
    dicData.Set("costume_id", ValueList(CostumeID.begin(), CostumeID.end()));
}

void Witch::Parse_Child(const ValueMap& dicData) {
    Character::Parse_Child(dicData);
    if (const Value* value = dicData.Find("Pos"))
        if (auto saved = engine::ParseJson(value->AsText())) Pos = JsonHelper::ToVector(*saved);
    ReadSaved(dicData, "Available_Levelup", Available_Levelup);
    ReadSaved(dicData, "WitchStep", WitchStep);
    ReadSaved(dicData, "StageSkillPreset", StageSkillPreset);
    if (const Value* value = dicData.Find("Equipments")) {
        auto ids = JsonHelper::FromJson<int>(value->AsText());
        for (size_t slot = 0; slot < std::min(ids.size(), EquipmentSlots); ++slot) {
            WitchEquipments[slot] = EquipmentsData::Instance()->GetEquipmentObjectById(ids[slot]);
        }
    }
    if (const Value* value = dicData.Find("WitchStatList"))
        for (const Value& saved : SavedList(*value)) WitchStatList.emplace_back().Parse(saved.GetMap());
    if (const Value* value = dicData.Find("select_deck_type")) SelectDeckType = ReadDeckChoice(*value);
    ReadSaved(dicData, "witch_skill_preset_idx", WitchSkillPresetIdx);
    if (const Value* value = dicData.Find("costume_id")) {
        ValueList worn = SavedList(*value);
        for (size_t i = 0; i < std::min(worn.size(), CostumeID.size()); ++i)
            CostumeID[i] = KZUtils::GetIntFromObject(worn[i]);
    }
}

void WitchSkinSaveData::Parse_Child(const ValueMap& dicData) { ReadSaved(dicData, "Id", Id); }

}  // namespace Kazven::Data
