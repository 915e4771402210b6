#include "items/collection/CollectionData.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/framework/SaveSchedule.h"
#include "data/framework/SavedFields.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

ENGINE_COMPONENT(CollectionData);

CollectionInfo::CollectionInfo(const Row& row)
    : id(row.Int("id")),
      name(row.Text("loc_name")),
      eType(row.Enum<ECollectionType>("type")),
      condition_id_start(row.Int("condition_id_start")),
      condition_id_end(row.Int("condition_id_end")),
      buff_id(row.Int("buff_id")) {}

std::string CollectionInfo::Name() const { return KZLocalization::Get(name); }

CollectionConditionInfo::CollectionConditionInfo(const Row& row)
    : id(row.Int("id")),
      eType(row.Enum<ECollectionType>("type")),
      goal(row.Int("goal")),
      reward(row.GetReward("reward")) {
    for (size_t i = 0; i < pet_id_arr.size(); ++i) pet_id_arr[i] = row.Int("pet_id_" + std::to_string(i));
    pet_count = static_cast<int>(std::ranges::count_if(pet_id_arr, [](int pet) { return pet > 0; }));
}

void CollectionSaveData::LevelUp() {
    ++level;
    CollectionData::Instance()->SaveData(*this);
}
void CollectionSaveData::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("id", id);
    dicData.Set("level", level);
}
void CollectionSaveData::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "id", id);
    ReadSaved(dicData, "level", level);
}

engine::Task<> CollectionData::InitializeAsync() {
    collectionInfotDic.Clear();
    collectionInfoListDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("CollectionTable")) {
        auto info = std::make_shared<const CollectionInfo>(row);
        collectionInfotDic.Add(info->id, info);
        collectionInfoListDic[info->eType].push_back(info);
    }
    collectionConditionInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("CollectionConditionTable")) {
        CollectionConditionInfo info(row);
        collectionConditionInfoDic.Add(info.id, info);
    }
    collectionSaveDataDic.Clear();
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

void CollectionData::BeforeDataLoad(EDataType type) {
    KazvenData::BeforeDataLoad(type);
    collectionSaveDataDic.Clear();
}

void CollectionData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type != EDataType::Collection) return;
    auto loaded = std::make_shared<CollectionSaveData>();
    loaded->Parse(record.GetMap());
    collectionSaveDataDic.Add(loaded->id, loaded);
}

int CollectionData::GetCollectionLevel(int id) const {
    const auto* saved = collectionSaveDataDic.Find(id);
    return saved ? (*saved)->level : 0;
}

const CollectionInfo* CollectionData::GetCollectionInfo(int id) const {
    return collectionInfotDic.FindPointee(id);
}

bool CollectionData::CheckCollectionClear(const CollectionInfo& info) const {
    int level = GetCollectionLevel(info.id);
    if (level >= info.LevelCount()) return false;
    const CollectionConditionInfo* condition = GetConditionInfo(info.condition_id_start + level);
    if (!condition) return false;
    for (int i = 0; i < condition->pet_count; ++i) {
        auto pet = PetsData::Instance()->FindDragonDataById(condition->pet_id_arr[static_cast<size_t>(i)]);
        if (!pet || pet->Elite < condition->goal) return false;
    }
    return true;
}

bool CollectionData::CheckCollection() const {
    const auto* rows = collectionInfoListDic.Find(ECollectionType::Awakening);
    return rows &&
           std::ranges::any_of(*rows, [this](const auto& info) { return CheckCollectionClear(*info); });
}

std::optional<Reward> CollectionData::Raise(int id) {
    const CollectionInfo* info = GetCollectionInfo(id);
    if (!info) return {};
    int level = GetCollectionLevel(id);
    if (!CheckCollectionClear(*info)) {
        const CollectionConditionInfo* condition = GetConditionInfo(info->condition_id_start + level);
        bool asksForStars = condition && condition->goal > 0;
        KZUtils::Tell(level >= info->LevelCount() ? "MAX_PARTS_LV"
                      : asksForStars              ? "NOT_ENOUGH_COLLECTION_CONDITION"
                                                  : "COLLECTION_CONDITION_TOGETHER");
        return {};
    }
    const Reward& reward = GetConditionInfo(info->condition_id_start + level)->reward;
    ItemsData::Instance()->AcquireReward(reward, eItemLogResult::I_GET_COLLECTION_REWARD);
    CollectionLevelUp(id);
    GlobalBuffManager::Instance()->ComputeCollectionBuffLevelUp(info, level + 1);
    SaveSchedule::ForceSave();
    return reward;
}

void CollectionData::CollectionLevelUp(int id) {
    auto& saved = collectionSaveDataDic[id];
    if (!saved) saved = std::make_shared<CollectionSaveData>(id);
    saved->LevelUp();
}

void CollectionData::AllLevelUp() {
    for (const auto& [id, info] : collectionInfotDic)
        if (!collectionSaveDataDic.Contains(id))
            collectionSaveDataDic.Add(id, std::make_shared<CollectionSaveData>(id));
    for (const auto& [id, saved] : collectionSaveDataDic) saved->LevelUp();
    SaveSchedule::ForceSave();
}

}  // namespace Kazven::Data
