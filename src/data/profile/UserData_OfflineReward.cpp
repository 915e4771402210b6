#include <algorithm>

#include "data/framework/SaveSchedule.h"
#include "data/goals/ContentsLock.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "foundation/OuterServices.h"
#include "foundation/ServerClock.h"
#include "items/inventory/DropEventManager.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"

namespace Kazven::Data {

namespace {

constexpr auto ShortestAway = engine::TimeSpan::Of(0, 0, 10, 0);
constexpr auto MostRewarded = engine::TimeSpan::Of(0, 21, 0, 0);
constexpr int ReminderSeconds = 30 * 60;  // before the reward is full
constexpr double AskAgainSeconds = 5;

const StageInfo* RewardingStage() {
    const StagesData& stages = *StagesData::Instance();
    const StageInfo* highest = stages.GetMainStageInfo(std::max(UserData::Instance()->HighestStage(), 1));
    return highest ? highest : stages.CurrStageInfo;
}

std::vector<Reward> Earned(const StageInfo& stage, engine::TimeSpan away) {
    std::vector<Reward> rewards;
    int periods = static_cast<int>(away.TotalSeconds()) / StageInfo::OfflinePeriod;
    for (const Reward& reward : stage.OfflineRewardArray)
        if (reward.count > 0) rewards.emplace_back(reward.id, reward.count * periods);
    int minutes = static_cast<int>(away.TotalMinutes());
    for (const DropEvent& event : DropEventManager::Instance()->mCurrentDropEvent)
        if (int drops = minutes * event.offlineRewardCntPerMinute; drops > 0 && event.IsValidEvent())
            rewards.emplace_back(event.dropItemId, drops);
    for (Reward& reward : rewards)
        if (reward.id == ItemsData::ITEM_ID_GOLD)
            reward.count = GlobalBuffManager::CalcStageGold(reward.count);
    return rewards;
}

}  // namespace

// The reward is the player's from the moment it is worked out: the popup only shows it, and may never come.
void UserData::RewardOfflineProceed(const StageInfo& stage, engine::TimeSpan elapsedTime) {
    engine::TimeSpan away = std::min(elapsedTime, MostRewarded);
    ItemsData& items = *ItemsData::Instance();
    OfflineRewardInfo info{stage.Name(), items.AcquireBoxItem(Earned(stage, away), true)};
    items.AcquireReward(info.RewardArray, eItemLogResult::I_OFFLINE_REWARD, true, Caps::Apply);
    Outer().OpenUIOfflineReward(away, info);
}

bool UserData::RewardTimeAway(int64_t until) {
    OfflineCheckDue = false;
    engine::TimeSpan away{until - AwaySince()};
    const StageInfo* stage = RewardingStage();
    if (away < ShortestAway || !stage) return false;
    mResumeActiveTime.reset();
    paidUntil_ = until;
    if (ContentsLock::CheckCondition(EContents::OfflineReward, false)) RewardOfflineProceed(*stage, away);
    SetLastActiveTime();
    SaveSchedule::ForceSave();
    return true;
}

bool UserData::CheckTimeForOfflineReward() {
    if (!mResumeActiveTime) return false;  // nobody was away
    bool isPaid = RewardTimeAway(ServerClock::CURRENT_TICKS());
    mResumeActiveTime.reset();
    return isPaid;
}

void UserData::SaveResumeTime() {
    if (mResumeActiveTime) return;  // a time that is still to be rewarded began earlier
    mResumeActiveTime = ThisUser->LastActiveTime;
    returnedAt_ = engine::Time::RealSinceStart();
}

// What is played before the reward comes is no time away: the begin moves on with it.
int64_t UserData::AwaySince() const {
    if (!mResumeActiveTime) return ThisUser->LastActiveTime;
    return *mResumeActiveTime +
           engine::TimeSpan::FromSeconds(engine::Time::RealSinceStart() - returnedAt_).ticks;
}

// An answer to an earlier question doesn't know how long the player has been away since.
void UserData::AskResumeTime() {
    engine::Get<ServerClock>().AskTimeServer(
        [self = engine::Ref(this), question = ++questions_](int64_t time) {
            if (self && question == self->questions_) self->CheckResumeOfflineReward(time);
        });
}

void UserData::CheckResumeOfflineReward(int64_t time) {
    if (!mResumeActiveTime) return;  // rewarded meanwhile
    if (time < 0) {
        if (!askingTime_) askingTime_ = StartRoutine(AskTimeAgain());
        return;
    }
    RewardTimeAway(time);
    mResumeActiveTime.reset();
}

engine::Task<> UserData::AskTimeAgain() {
    co_await engine::RealSeconds(AskAgainSeconds);
    askingTime_ = {};
    AskResumeTime();
}

double UserData::GetPushTimeForMaxOfflineReward() { return MostRewarded.TotalSeconds() - ReminderSeconds; }

}  // namespace Kazven::Data
