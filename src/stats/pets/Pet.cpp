#include "stats/pets/Pet.h"

#include <algorithm>

#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "engine/crypto/Guid.h"
#include "foundation/Const.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"
#include "stats/characters/CharacterExtension.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

namespace {

std::string PotentialKey(EPetPotentialPreset preset) {
    return preset == EPetPotentialPreset::FIRST ? "Potential"
                                                : "Potential_" + std::to_string(static_cast<int>(preset) + 1);
}
std::string GrowthKey(size_t part) { return "Parts" + std::to_string(part) + "_Lv"; }

}  // namespace

Pet::Pet() = default;
Pet::Pet(std::shared_ptr<const PetInfo> dragonInfo) { InitializeWithTableData(std::move(dragonInfo)); }

void Pet::InitializeWithTableData(std::shared_ptr<const PetInfo> tableInfo) {
    TableInfo = std::move(tableInfo);
    CType = ECharType::Pet;
    Uid = engine::Guid::Make().Text();
    Id = TableInfo->id;
    SetStack(0);
    IType = EItemType::Pet;
    Lv = 1;
    Rank = TableInfo->rank;
    Elite = 0;
    SetSkills();
    limitLv = PetsData::Instance()->GetLimitLv(*this);
    InitPotential();
    SetEliteSpecial();
    CalculateGrowthPartsAll();
}

void Pet::InitLoadDataFromServer(std::shared_ptr<const PetInfo> tableInfo) {
    TableInfo = std::move(tableInfo);
    Id = TableInfo->id;
    Rank = TableInfo->rank;
    SetSkills();
    limitLv = PetsData::Instance()->GetLimitLv(*this);
    SetEliteSpecial();
}

void Pet::SetSkills() {
    SkBucket = std::make_shared<CharacterSkillBucket>();
    SkBucket->Initialize(Const::MAX_SKILL);
    SkBucket->SetOwner(*this);
    for (int skill : TableInfo->skillIds) SkBucket->AddSkill(skill, 1);
    SkBucket->SetLock(PetsData::GetPetActiveSkillIdx(*this), false);
}

void Pet::SetEliteSpecial() {
    EliteSpecial.clear();
    const auto* grades = PetsData::Instance()->GetPetEliteInfoList(Rank);
    if (!grades) return;
    for (const PetEliteInfo& grade : *grades) {
        if (grade.special == EPetEliteSpecial::None || grade.elite > Elite) continue;
        EliteSpecial.insert(grade.special);
        if (grade.special == EPetEliteSpecial::Passive_Open)
            SkBucket->SetLock(PetsData::GetPetPassiveSkillIdx(*this), false);
    }
}

void Pet::InitPotential() {
    auto slots = static_cast<size_t>(PetsData::Instance()->PetPotentialMaxCount(*this));
    PotentialListDic.Clear();
    for (auto preset : engine::EnumMembers<EPetPotentialPreset>())
        PotentialListDic.Add(preset, std::vector<PetPotential>(slots));
    PotentialStat.Clear();
}

float Pet::RankFactor() const {
    switch (Rank) {
        case ERank::R: return 2;
        case ERank::U: return 4;
        case ERank::E: return 6;
        case ERank::L: return 10;
        default: return 1;
    }
}

bool Pet::IsMaxElite() const {
    const PetEliteInfo* grade = PetsData::Instance()->GetPetEliteInfo(*this);
    return grade && grade->isMax;
}

std::shared_ptr<Character> Pet::Clone() const {
    auto copy = std::make_shared<Pet>();
    copy->Uid = Uid;
    copy->SkBucket = SkBucket;
    copy->CType = CType;
    copy->TableInfo = TableInfo;
    copy->Id = Id;
    copy->Lv = Lv;
    copy->Rank = Rank;
    copy->Elite = Elite;
    copy->limitLv = limitLv;
    copy->SetStack(Stack());
    copy->Stat = Stat;
    return copy;
}

std::shared_ptr<Pet> Pet::MakeTwin() const {
    auto twin = std::make_shared<Pet>(TableInfo);
    twin->Lv = Lv;
    twin->Rank = Rank;
    twin->Elite = Elite;
    twin->limitLv = limitLv;
    twin->SetEliteSpecial();
    twin->SetStack(Stack());
    twin->SkBucket = SkBucket->Clone();
    twin->SkBucket->SetOwner(*twin);
    twin->CalculateStat();
    return twin;
}

void Pet::CalculateStat() { CharacterExtension::CalculateStat(*this, Lv); }

double Pet::CostForLevelup(int addLv) const {
    if (IsMaxLv()) return 0;
    double cost = 0;
    for (int i = 0; i < addLv; ++i) cost += PetsData::GetPetNeedExp(Rank, Lv + i);
    return cost;
}

bool Pet::AvailableLevelup() const {
    return !IsMaxLv() &&
           ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_PET_EXP_POTION, CostForLevelup(1));
}

void Pet::LevelChanged(int prevLv) {
    if (GlobalBuffManager::Instance()->ComputePetLevelBuffUnit(*this, prevLv, false)) {
        PetsData::Instance()->CalculateStatAll();
        WitchsData::Instance()->CalculateStatusAll();
    } else {
        CalculateStat();
    }
    PetsData::Instance()->SaveData(*this);
}

bool Pet::LevelUp(int addLv) {
    int prevLv = Lv;
    Lv += addLv;
    LevelChanged(prevLv);
    BehaviourTracker::Append(EBehaviour::pet_lvup, addLv, 0);
    BehaviourTracker::Append(EBehaviour::pet_reach_lv_cnt, addLv, 0);
    return true;
}

bool Pet::ForceLevelup(int level) {
    if (IsMaxLv()) return false;
    int prevLv = Lv;
    Lv = std::min(Lv + level, limitLv);
    LevelChanged(prevLv);
    return true;
}

void Pet::EditorLevelUp(int count) {
    Lv = std::min(Lv + count, Const::MAX_DRAGON_LV);
    CalculateStat();
}

bool Pet::AvaliableEliteUp(bool showFailToast) const {
    auto refuse = [showFailToast](const char* reason) {
        if (showFailToast) KZUtils::Tell(reason);
        return false;
    };
    if (IsMaxElite()) return refuse("MAX_ELITE");
    const PetEliteInfo* grade = PetsData::Instance()->GetPetEliteInfo(*this);
    if (!grade) return false;
    if (Stack() < grade->needCount) return refuse("NOT_ENOUGH_DRAGON_STACK");
    if (ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_ARCANE_STONE, grade->needArcane)) return true;
    if (showFailToast) Outer().ShowToastNotEnoughItem(ItemsData::ITEM_ID_ARCANE_STONE);
    return false;
}

void Pet::EliteUp() {
    if (IsMaxElite()) return;
    ++Elite;
    limitLv = PetsData::Instance()->GetLimitLv(*this);
    SetEliteSpecial();
    CalculateStat();
    BehaviourTracker::Append(EBehaviour::pet_eliteup, 1, 0);
    BehaviourTracker::Append(EBehaviour::pet_reach_elite_cnt, 1, Elite);
    BehaviourTracker::Append(EBehaviour::pet_reach_elite_id, 1, Id);
    PetsData::Instance()->SaveData(*this);
    GlobalBuffManager::Instance()->ComputePetLevelBuffUnitByElite(*this, Elite - 1);

    const PetEliteInfo* grade = PetsData::Instance()->GetPetEliteInfo(*this);
    if (!grade || grade->special != EPetEliteSpecial::Passive_Open) return;
    auto passive = static_cast<size_t>(PetsData::GetPetPassiveSkillIdx(*this));
    Outer().AddSkill(Uid, SkBucket->Skills[passive]);
}

bool Pet::UsePetStack(int cost) {
    if (!UseAblePetStack(cost)) return false;
    SetStack(Stack() - cost);
    PetsData::Instance()->SaveData(*this);
    return true;
}

void Pet::ToDictionary_Child(ValueMap& dicData) const {
    Character::ToDictionary_Child(dicData);
    dicData.Set("PotentialPresetIdx", PotentialPresetIdx);
    for (const auto& [preset, slots] : PotentialListDic) {
        ValueList saved;
        for (const PetPotential& slot : slots)
            saved.push_back(ValueMap{{"Value", slot.Value},
                                     {"Id", slot.Id},
                                     {"IsChangeLock", slot.IsChangeLock},
                                     {"Rank", engine::EnumName(slot.Rank)}});
        if (!saved.empty()) dicData.Set(PotentialKey(preset), saved);
    }
    ValueMap growth;
    for (size_t part = 0; part < GrowthParts; ++part) growth.Set(GrowthKey(part), GrowthPartsLvArray[part]);
    dicData.Set("Growth", growth);
    dicData.Set("EvolStep", EvolStep);
    dicData.Set("Decomposition_Lock", bDecompositionLock);
}

void Pet::Parse_Child(const ValueMap& dicData) {
    Character::Parse_Child(dicData);
    ReadSaved(dicData, "PotentialPresetIdx", PotentialPresetIdx);
    if (!engine::EnumDefined(static_cast<EPetPotentialPreset>(PotentialPresetIdx))) PotentialPresetIdx = 0;

    PotentialListDic.Clear();
    for (auto preset : engine::EnumMembers<EPetPotentialPreset>()) {
        std::vector<PetPotential>& slots = PotentialListDic[preset];
        if (const Value* saved = dicData.Find(PotentialKey(preset)))
            for (const Value& slot : SavedList(*saved)) slots.push_back(ReadPotential(slot));
    }
    SumPotentials();
    if (const Value* growth = dicData.Find("Growth")) {
        for (size_t part = 0; part < GrowthParts; ++part)
            if (const Value* level = growth->GetMap().Find(GrowthKey(part)))
                GrowthPartsLvArray[part] = KZUtils::GetIntFromObject(*level);
    }
    CalculateGrowthPartsAll();
    ReadSaved(dicData, "EvolStep", EvolStep);
    if (const Value* value = dicData.Find("Decomposition_Lock")) bDecompositionLock = value->AsBool();
}

PetPotential Pet::ReadPotential(const Value& saved) {
    PetPotential slot;
    slot.Value = KZUtils::GetFloatFromObject(saved["Value"]);
    slot.Id = KZUtils::GetIntFromObject(saved["Id"]);
    slot.IsChangeLock = saved["IsChangeLock"].AsBool();
    slot.Rank = EnumHelper::ConvertStringToEnum<EItemRank>(saved["Rank"].AsText());
    const PetPotentialInfo* info = PetsData::Instance()->GetPetPotentialInfo(slot.Id);
    if (!info) return slot;
    slot.statType = info->StatType;
    float within = std::max(std::min(slot.Value, info->MaxValue), info->MinValue);
    if (within != slot.Value)
        PetsData::Instance()->PetLoadAfterSaveDic.Add(Id, std::static_pointer_cast<Pet>(shared_from_this()));
    slot.Value = within;
    return slot;
}

}  // namespace Kazven::Data
