#include "progress/quests/Quest.h"

#include <algorithm>
#include <limits>

#include "data/framework/CsvReader.h"
#include "data/framework/SaveSchedule.h"
#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "data/goals/kzQuestUtil.h"
#include "data/profile/UserData.h"
#include "engine/data/Format.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "progress/quests/QuestsData.h"
#include "ui/UIManager.h"

namespace Kazven::Data {

namespace {

constexpr int Most = std::numeric_limits<int>::max();

// Ranges are drawn once: the popup shows what is paid.
std::vector<Reward> Drawn(const std::vector<Reward>& rewards) {
    std::vector<Reward> drawn;
    for (const Reward& reward : rewards) drawn.emplace_back(reward.id, ItemsData::CountOf(reward));
    return drawn;
}

}  // namespace

QuestInfo::QuestInfo(const Row& row)
    : id(row.NeedInt("id")),
      descKey(row.Text("desc_key")),
      questType(row.Enum<EQuestType>("quest_type")),
      type(row.Enum<EBehaviour>("type")),
      keyId(row.Int("key_id")),
      goal(std::max(row.NeedInt("goal"), 1)),  // a goal of nothing could be claimed without end
      rewardArray{row.GetReward("reward")} {}

std::string QuestInfo::Desc(int value) const {
    return kzQuestUtil::GetQuestDesc(type, descKey, keyId, value);
}

void Quest::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("Id", std::to_string(Id));
    dicData.Set("Curr", std::to_string(Curr));
}
void Quest::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "Id", Id);
    ReadSaved(dicData, "Curr", Curr);
}

std::string Quest::Desc() const { return Info().Desc(static_cast<int>(std::min<int64_t>(Goal(), Most))); }
float Quest::Progress() const { return static_cast<float>(Curr) / static_cast<float>(Goal()); }
std::string Quest::ProgressText() const {
    return engine::Format("{0} / {1}", std::min<int64_t>(Curr, Goal()), Goal());
}

// --- progress

bool Quest::TakesCounts() const { return !Lock() && Curr < Most; }

void Quest::Append(int cnt) {
    CheckReset();
    if (!TakesCounts()) return;
    bool hadReward = HaveReward();
    Curr = static_cast<int>(std::min<int64_t>(int64_t{Curr} + cnt, Most));
    Save();
    ShowOnButton(hadReward);
}

void Quest::Set(int cnt) {
    CheckReset();
    bool hadReward = HaveReward();
    Curr = cnt;
    Save();
    ShowOnButton(hadReward);
}

void Quest::Save() { QuestsData::Instance()->SaveData(*this); }

void Quest::ShowOnButton(bool hadReward) {
    FloatingCB();
    if (HaveReward() || hadReward)
        Outer().QuestRewardChanged(std::static_pointer_cast<Quest>(shared_from_this()));
}

// --- claims

void Quest::Grant(const std::vector<Reward>& rewards, std::vector<Reward>* total) const {
    ItemsData::Instance()->AcquireReward(rewards, ClaimReason());
    if (total) total->insert(total->end(), rewards.begin(), rewards.end());
}

void Quest::ReceiveReward() {
    MarkClaimed();
    std::vector<Reward> rewards = Drawn(RewardArray());
    UIManager::OpenUIAcquision(rewards);
    Grant(rewards, nullptr);
    UserData::Instance()->SaveData();
    if (ClaimBehaviour() != EBehaviour::none) BehaviourTracker::Append(ClaimBehaviour(), 1, 0);
    Save();
    SaveSchedule::ForceSave();
    ShowOnButton(true);
}

void Quest::AllReveiveReward(std::vector<Reward>* TotalReward) {
    // A quest in tiers can have thousands of them open.
    while (HaveReward()) {
        MarkClaimed();
        Grant(Drawn(RewardArray()), TotalReward);
        if (ClaimBehaviour() != EBehaviour::none) BehaviourTracker::Append(ClaimBehaviour(), 1, 0);
    }
    Save();
    ShowOnButton(true);
}

}  // namespace Kazven::Data
