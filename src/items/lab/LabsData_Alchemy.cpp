#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/goals/ContentsLock.h"
#include "foundation/Const.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

namespace {

constexpr int PoolSize = 20;

}  // namespace

Lab_AlchemyInfo::Lab_AlchemyInfo(const Row& row) : Id(row.Int("id")) {
    for (int i = 0; i < PoolSize; ++i) {
        std::string reward = "pool_" + std::to_string(i), rate = "pool_rate_" + std::to_string(i);
        if (!row.Has(reward) || !row.Has(rate) || row.Text(reward).empty()) break;
        PoolRewardArray.push_back(row.GetReward(reward));
        PoolRateArray.push_back(row.Float(rate));
    }
}

Reward Lab_AlchemyInfo::Gacha() const {
    return PoolRewardArray.empty()
               ? Reward()
               : PoolRewardArray[static_cast<size_t>(KZUtils::GetRandomIdx(PoolRateArray))];
}

bool LabsData::AvailableLabAlchemy() const {
    return ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_OBSIDIAN, Const::LAB_ALCHEMY_COST);
}
bool LabsData::AvailableLab() const {
    return AvailableLabResearch() ||
           (ContentsLock::CheckCondition(EContents::LabAlchemy, false) && AvailableLabAlchemy());
}

std::vector<Reward> LabsData::DoAlchemy(int runs) {
    if (runs < 1 || LabAlchemyInfoList.empty()) return {};
    double price = static_cast<double>(Const::LAB_ALCHEMY_COST) * runs;
    ItemsData& items = *ItemsData::Instance();
    if (!items.Pay(ItemsData::ITEM_ID_OBSIDIAN, price, eItemLogResult::D_DO_ALCHEMY)) return {};
    std::vector<Reward> draws;
    for (int i = 0; i < runs; ++i) draws.push_back(LabAlchemyInfoList.front().Gacha());
    std::vector<Reward> rewards = items.ArrangeReward(draws);
    bool hasDiamonds = std::ranges::find(rewards, ItemsData::ITEM_ID_DIAMOND, &Reward::id) != rewards.end();
    items.AcquireReward(rewards, eItemLogResult::I_ALCHEMY_REWARD, hasDiamonds);
    BehaviourTracker::Append(EBehaviour::do_alchemy, runs, 0);
    SaveSchedule::ForceSave();
    return rewards;
}

}  // namespace Kazven::Data
