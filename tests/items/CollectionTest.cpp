#include <gtest/gtest.h>

#include "items/collection/CollectionData.h"
#include "stats/pets/PetsData.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

TEST(Collections, RiseWithTheirPetsAndPayTheRewardOnce) {
    Player player;
    CollectionData& collections = *CollectionData::Instance();
    const CollectionInfo& info = *collections.collectionInfoListDic.At(ECollectionType::Awakening).front();
    const CollectionConditionInfo& condition = *collections.GetConditionInfo(info.condition_id_start);
    EXPECT_FALSE(collections.Raise(info.id));
    for (int i = 0; i < condition.pet_count; ++i) {
        int id = condition.pet_id_arr[static_cast<size_t>(i)];
        auto pet = PetsData::Instance()->AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false);
        while (pet->Elite < condition.goal) pet->EliteUp();
    }
    double held = Items().GetItemCount(condition.reward.id);
    EXPECT_TRUE(collections.Raise(info.id));
    EXPECT_FALSE(collections.Raise(info.id)) << "the next level asks for more";
    EXPECT_EQ(Items().GetItemCount(condition.reward.id), held + condition.reward.count);
    EXPECT_EQ(collections.GetCollectionLevel(info.id), 1);
}
