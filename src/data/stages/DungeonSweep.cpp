#include "data/stages/DungeonSweep.h"

#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

std::vector<Reward> DungeonSweep::Run(int count) const {
    ItemsData& items = *ItemsData::Instance();
    if (count < 1 || !items.UseItem(ticketId, count, log, true)) return {};
    std::vector<Reward> goods;
    for (const Reward& reward : rewards) goods.emplace_back(reward.id, reward.count * multiplier * count);
    items.AcquireReward(goods, log, true, Caps::Apply);
    BehaviourTracker::Append(behaviour, count, 0);
    SaveSchedule::ForceSave();
    return goods;
}

}  // namespace Kazven::Data
