#include "progress/quests/Achievement.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/framework/SaveSchedule.h"
#include "data/framework/SavedFields.h"
#include "foundation/KZLocalization.h"
#include "foundation/OtherExtension.h"
#include "items/shop/ShopProducts.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven::Data {

// --- achievements

AchievementInfo::AchievementInfo(const Row& row) : QuestInfo(row), isGoalReset(row.IsOne("goal_reset")) {
    row.Need({"max_level"});
    maxLevel = row.Int("max_level");
}

Achievement::Achievement(std::shared_ptr<const AchievementInfo> info) : TableInfo(std::move(info)) {
    Id = TableInfo->id;
}
void Achievement::ToDictionary_Child(ValueMap& dicData) const {
    Quest::ToDictionary_Child(dicData);
    dicData.Set("RewardCnt", std::to_string(RewardCnt));
    dicData.Set("TotalCount", TotalCount);
}
void Achievement::Parse_Child(const ValueMap& dicData) {
    Quest::Parse_Child(dicData);
    ReadSaved(dicData, "RewardCnt", RewardCnt);
    ReadSaved(dicData, "TotalCount", TotalCount);
}

void Achievement::Append(int cnt) {
    if (TakesCounts()) TotalCount += cnt;
    Quest::Append(cnt);
}
void Achievement::Set(int cnt) {
    TotalCount = cnt;
    Quest::Set(cnt);
}
void Achievement::MarkClaimed() {
    if (TableInfo->isGoalReset) Curr -= static_cast<int>(Goal());  // reached, so it is no more than Curr
    TieredQuest::MarkClaimed();
}

// --- quests for a season

QuestTabInfo::QuestTabInfo(const Row& row)
    : key(row.Text("quest_key")),
      loc_name(row.Text("loc_name")),
      loc_desc(row.Text("loc_desc")),
      iconName(row.Text("tab_icon")),
      startTick(row.Date("start_date").value_or(engine::DateTime()).ticks),
      endTick(row.Date("end_date").value_or(engine::DateTime()).ticks) {}

std::string QuestTabInfo::Name() const { return KZLocalization::Get(loc_name); }
std::string QuestTabInfo::Desc() const { return KZLocalization::Get(loc_desc); }
bool QuestTabInfo::IsVaild() const { return !IsBeforeStart() && !IsOver(); }
bool QuestTabInfo::IsBeforeStart() const { return VirtualServerManager::CURRENT_TICKS() < startTick; }
bool QuestTabInfo::IsOver() const { return VirtualServerManager::CURRENT_TICKS() >= endTick; }
std::string QuestTabInfo::RemainTimeStr() const {
    int64_t left = std::max<int64_t>(endTick - VirtualServerManager::CURRENT_TICKS(), 0);
    return OtherExtension::ToLocalString(engine::TimeSpan{left});
}

TimeLimitQuestInfo::TimeLimitQuestInfo(const Row& row)
    : QuestInfo(row),
      Key(row.Text("quest_key")),
      maxLevel(row.Int("max_level")),
      ResetType(row.Enum<ETermType>("reset_term")) {}

TimeLimitQuest::TimeLimitQuest(std::shared_ptr<const TimeLimitQuestInfo> info)
    : TableInfo(std::move(info)), NextResetTick(EndOfTerm(TableInfo->ResetType)) {
    Id = TableInfo->id;
}
void TimeLimitQuest::ToDictionary_Child(ValueMap& dicData) const {
    Quest::ToDictionary_Child(dicData);
    dicData.Set("RewardCnt", RewardCnt);
    dicData.Set("NextResetTick", NextResetTick);
}
void TimeLimitQuest::Parse_Child(const ValueMap& dicData) {
    Quest::Parse_Child(dicData);
    ReadSaved(dicData, "RewardCnt", RewardCnt);
    ReadSaved(dicData, "NextResetTick", NextResetTick);
}

bool TimeLimitQuest::CheckReset() {
    int64_t next = EndOfTerm(TableInfo->ResetType);
    // An end that is further off than a whole period was set by a clock that was ahead.
    if (VirtualServerManager::CURRENT_TICKS() < NextResetTick && NextResetTick <= next) return false;
    RewardCnt = 0;
    Curr = 0;
    NextResetTick = next;
    Save();
    return true;
}

void TimeLimitQuest::AllReveiveReward(std::vector<Reward>* TotalReward) {
    if (!HaveReward()) return;
    int reached = Curr / TableInfo->goal;
    if (MaxLevel() != 0) reached = std::min(reached, MaxLevel());
    int tiers = reached - RewardCnt;
    RewardCnt = reached;

    std::vector<Reward> rewards;
    for (const Reward& reward : RewardArray()) rewards.emplace_back(reward.id, reward.count * tiers);
    Grant(rewards, TotalReward);
    Save();
    ShowOnButton(true);
    SaveSchedule::ForceSave();
}

}  // namespace Kazven::Data
