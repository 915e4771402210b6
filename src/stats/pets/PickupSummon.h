#pragma once

#include "data/framework/BaseServerData.h"
#include "engine/data/DateTime.h"
#include "engine/math/Vec.h"

namespace Kazven::Data {

class Row;

// A summon of a limited time with a featured pet.
struct kzPickupSummonInfo {
    int id = 0;
    int pet_id = 0;
    engine::DateTime startDate, endDate;
    engine::Vec2 skeletonPos;  // of the featured pet on its screen

    explicit kzPickupSummonInfo(const Row& row);
    bool IsValid() const;
};

// How far the player is from the guarantee of the running pickup summon.
class kzPickupSummonSaveData : public BaseServerData {
public:
    int currentId = 0;  // 0: none runs
    int fixCount = 0;
    const kzPickupSummonInfo* info = nullptr;

    std::string UID() const override { return "SummonData"; }
    EDataType DataType() const override { return EDataType::PickupSummon; }
    bool isValid() const { return info && info->IsValid(); }

    // Looks which one runs now; another one starts counting anew.
    void Initialize();
    void AddFixCount(int add);
    void Clear() { currentId = fixCount = 0; }

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

}  // namespace Kazven::Data
