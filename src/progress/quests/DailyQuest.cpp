#include "progress/quests/DailyQuest.h"

#include "data/framework/SavedFields.h"
#include "items/shop/ShopProducts.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven::Data {

PeriodQuest::PeriodQuest(ETermType period, std::shared_ptr<const QuestInfo> info)
    : TableInfo(std::move(info)), ExpirationDate(EndOfTerm(period)), period_(period) {
    if (TableInfo) Id = TableInfo->id;
}

void PeriodQuest::ToDictionary_Child(ValueMap& dicData) const {
    Quest::ToDictionary_Child(dicData);
    dicData.Set("ExpirationDate", std::to_string(ExpirationDate));
    dicData.Set("Reward", Reward);
}
void PeriodQuest::Parse_Child(const ValueMap& dicData) {
    Quest::Parse_Child(dicData);
    ReadSaved(dicData, "ExpirationDate", ExpirationDate);
    ReadSaved(dicData, "Reward", Reward);
}

bool PeriodQuest::CheckReset() {
    int64_t next = EndOfTerm(period_);
    // An end that is further off than a whole period was set by a clock that was ahead.
    if (!IsExpired() && ExpirationDate <= next) return false;
    Curr = 0;
    Reward = false;
    ExpirationDate = next;
    Save();
    return true;
}

bool DailyQuest::IsExpired() const { return VirtualServerManager::CURRENT_TICKS() >= ExpirationDate; }
bool WeeklyQuest::IsExpired() const { return VirtualServerManager::CURRENT_TICKS() > ExpirationDate; }

}  // namespace Kazven::Data
