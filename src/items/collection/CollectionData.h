#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/framework/Reward.h"
#include "foundation/Const.h"
#include "foundation/enums/ECollectionType.h"

namespace Kazven::Data {

class Row;

struct CollectionInfo {
    int id = 0;
    std::string name;
    ECollectionType eType = ECollectionType::Awakening;
    int condition_id_start = 0, condition_id_end = 0;  // one condition for each level
    int buff_id = 0;

    explicit CollectionInfo(const Row& row);
    std::string Name() const;
    int LevelCount() const { return condition_id_end - condition_id_start + 1; }
};

struct CollectionConditionInfo {
    int id = 0;
    ECollectionType eType = ECollectionType::Awakening;
    std::array<int, 6> pet_id_arr{};
    int pet_count = 0;
    int goal = 0;  // elite grade of every pet
    Reward reward;
    explicit CollectionConditionInfo(const Row& row);
};

class CollectionSaveData : public BaseServerData {
public:
    int id = 0, level = 0;

    CollectionSaveData() = default;
    explicit CollectionSaveData(int id) : id(id) {}
    std::string UID() const override { return std::to_string(id); }
    EDataType DataType() const override { return EDataType::Collection; }
    void LevelUp();

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// Sets of pets that give bonuses when all of them have reached an elite grade.
class CollectionData : public KazvenData<CollectionData> {
public:
    engine::OrderedMap<int, std::shared_ptr<CollectionSaveData>> collectionSaveDataDic;
    engine::OrderedMap<int, std::shared_ptr<const CollectionInfo>> collectionInfotDic;
    engine::OrderedMap<ECollectionType, std::vector<std::shared_ptr<const CollectionInfo>>>
        collectionInfoListDic;
    engine::OrderedMap<int, CollectionConditionInfo> collectionConditionInfoDic;

    std::string_view SaveKey() const override { return Const::SAVEKEY_COLLECTION; }
    std::vector<EDataType> dataType_AfterLoad() const override { return {EDataType::Collection}; }
    engine::Task<> InitializeAsync() override;
    void BeforeDataLoad(EDataType type) override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    int GetCollectionLevel(int id) const;
    const CollectionInfo* GetCollectionInfo(int id) const;
    const CollectionConditionInfo* GetConditionInfo(int id) const {
        return collectionConditionInfoDic.Find(id);
    }
    // Whether it can reach its next level now.
    bool CheckCollectionClear(const CollectionInfo& info) const;
    bool CheckCollection() const;
    // To its next level, when the pets are far enough, with the reward of that level, which is returned.
    std::optional<Reward> Raise(int id);
    // Raises the level; whether it may is the caller's business.
    void CollectionLevelUp(int id);
    void AllLevelUp();
};

}  // namespace Kazven::Data
