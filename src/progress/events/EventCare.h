#pragma once

#include "foundation/enums/eItemLogResult.h"
#include "progress/events/TotalEventsData.h"

// What players do in the events of the hub. Each notes it, pays and grants, and returns what came; nothing came
// of what cannot be done, and the player was told why.
namespace Kazven::EventCare {

using Rewards = std::vector<Data::Reward>;

// Today's gift of a calendar.
Rewards ClaimToday(Data::kzIngameEvent_Login& event, eItemLogResult reason);
// All goals that are reached.
Rewards ClaimGoals(Data::kzIngameEvent_Quest& event);
Rewards ClaimGoals(Data::kzIngameEvent_SevenDayQuest& event);
// The quests of one day that are done.
Rewards ClaimQuests(const Data::kzIngameEvent_SevenDayQuest& event,
                    const Data::TotalEventsData::Quests& ofOneDay);
// What both tracks of a pass have for these.
Rewards ClaimPass(Data::kzIngameEvent_Pass& event,
                  const std::vector<std::shared_ptr<const Data::kzEventPassRewardInfo>>& rewards);

Rewards Buy(Data::kzIngameEvent_Shop& event, const Data::kzEventShopInfo& product);

struct Spins {
    Rewards rewards;
    int slot = 0;  // of the wheel, where the last one came to rest
};
Spins Spin(const Data::kzIngameEvent_Roulette& event, int count);
// As many as the player can pay at once, at least one.
int CountSpins(const Data::kzIngameEvent_Roulette& event);

}  // namespace Kazven::EventCare
