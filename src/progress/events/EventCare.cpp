#include "progress/events/EventCare.h"

#include <algorithm>
#include <cmath>

#include "data/framework/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "engine/core/Random.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::EventCare {

using namespace Data;

namespace {

constexpr int MostSpins = 10'000;  // at once

Rewards Refuse(const char* reason) {
    KZUtils::Tell(reason);
    return {};
}

// They are noted as taken by now.
Rewards Grant(Rewards rewards, eItemLogResult reason) {
    if (rewards.empty()) return Refuse("NO_PASS_REWARD");
    ItemsData::Instance()->AcquireReward(rewards, reason);
    SaveSchedule::ForceSave();
    return rewards;
}

}  // namespace

Rewards ClaimToday(kzIngameEvent_Login& event, eItemLogResult reason) {
    const auto& days = event.loginRewardList();
    auto today = std::ranges::find(days, event.loginDay, &kzEventLoginInfo::day);
    if (event.isGetReward || today == days.end()) return Refuse("NO_PASS_REWARD");
    event.OnGetReward();
    return Grant({today->reward}, reason);
}

Rewards ClaimGoals(kzIngameEvent_Quest& event) {
    Rewards rewards;
    int top = event.rewardStep;
    for (const kzEventQuestRewardInfo& goal : event.questRewardList())
        if (event.HaveReward(goal)) {
            rewards.push_back(goal.reward);
            top = std::max(top, goal.step);
        }
    if (!rewards.empty()) event.GetReward(top);
    return Grant(std::move(rewards), eItemLogResult::I_EVENT_QUEST);
}

Rewards ClaimGoals(kzIngameEvent_SevenDayQuest& event) {
    auto week = TotalEventsData::Instance()->GetSevenDayQuestInfo(event.info->tableId);
    Rewards rewards;
    if (week)
        for (const kzEventSevenDayQuestRewardInfo& goal : week->clearRewards)
            if (event.HaveReward(goal)) {
                rewards.push_back(goal.reward);
                event.GetReward(goal.index);
            }
    return Grant(ItemsData::Instance()->ArrangeReward(rewards),
                 eItemLogResult::I_SEVEN_DAY_QUEST_CLEAR_REWARD);
}

Rewards ClaimQuests(const kzIngameEvent_SevenDayQuest& event, const TotalEventsData::Quests& ofOneDay) {
    if (!event.isValid()) return Refuse("Not_Valid_Event_Time");
    if (ofOneDay.empty()) return {};
    if (!event.HasCome(*ofOneDay.front())) return Refuse("Not_Enough_Login_Day");
    Rewards rewards;
    for (const auto& quest : ofOneDay)
        if (quest->HaveReward()) quest->AllReveiveReward(&rewards);
    if (rewards.empty()) return Refuse("NO_PASS_REWARD");
    UserData::Instance()->SaveData();
    SaveSchedule::ForceSave();
    return ItemsData::Instance()->ArrangeReward(rewards);
}

Rewards ClaimPass(kzIngameEvent_Pass& event,
                  const std::vector<std::shared_ptr<const kzEventPassRewardInfo>>& rewards) {
    if (!event.isValid()) return Refuse("Not_Valid_Event_Time");
    Rewards open;
    for (const auto& reward : rewards) {
        if (event.HaveReward_Normal(*reward)) {
            open.push_back(reward->rewardNormal);
            event.GetReward_Normal(*reward);
        }
        if (event.HaveReward_Special(*reward)) {
            open.push_back(reward->rewardSpecial);
            event.GetReward_Special(*reward);
        }
    }
    return Grant(ItemsData::Instance()->ArrangeReward(open), eItemLogResult::I_EVENT_PASS_REWARD);
}

Rewards Buy(kzIngameEvent_Shop& event, const kzEventShopInfo& product) {
    if (event.IsMaxBuy(product)) return Refuse("No_More_Buy");
    if (!ItemsData::Instance()->Pay(product.cost.id, product.cost.count, eItemLogResult::D_EVENT_SHOP))
        return {};
    event.OnBuy(product);
    return Grant({product.reward}, eItemLogResult::I_EVENT_SHOP);
}

Spins Spin(const kzIngameEvent_Roulette& event, int count) {
    auto wheel = event.Wheel();
    if (!wheel || wheel->rewardList.empty() || count < 1 ||
        !ItemsData::Instance()->Pay(wheel->costId, double{1} * wheel->cost * count,
                                    eItemLogResult::D_USE_ROULETTE))
        return {};
    Spins spins;
    for (int i = 0; i < count; ++i) {
        spins.slot = engine::Random::Range(0, static_cast<int>(wheel->rewardList.size()));
        spins.rewards.push_back(wheel->rewardList[static_cast<size_t>(spins.slot)]);
    }
    UserData::Instance()->SaveData();
    Grant(spins.rewards, eItemLogResult::I_GET_ROULETTE);
    return spins;
}

int CountSpins(const kzIngameEvent_Roulette& event) {
    auto wheel = event.Wheel();
    if (!wheel) return 1;
    double spins = ItemsData::Instance()->GetItemCount(wheel->costId) / std::max(wheel->cost, 1);
    return static_cast<int>(std::clamp(std::floor(spins), 1.0, double{MostSpins}));
}

}  // namespace Kazven::EventCare
