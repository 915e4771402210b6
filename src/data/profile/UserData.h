#pragma once

#include <memory>
#include <optional>

#include "data/framework/KazvenData.h"
#include "data/framework/Owned.h"
#include "data/profile/User.h"
#include "foundation/Const.h"

namespace Kazven::Data {

struct StageInfo;

// Owns the account record, saved as a whole, and its rules of time: the offline reward, daily logins, lost
// players who come back. Also holds the tables of the summon levels.
class UserData : public MonoSingleton<UserData>, public IData {
public:
    static constexpr std::string_view SaveKey = Const::SAVEKEY_USER;

    // From the first tables on.
    Owned<User> ThisUser;
    static Statistics& UserStat() { return Instance()->ThisUser->UserStat; }
    Ticket& MasterTicket() { return ThisUser->UserTicketWallet.MasterTicket; }

    engine::OrderedMap<EUserSummonLevelType, engine::OrderedMap<int, SummonLevelInfo>>
        SummonLevelInfoDic;  // by level
    engine::OrderedMap<EUserSummonLevelType, SummonItemInfo> SummonItemInfoDic;

    engine::Task<> InitializeAsync() override;

    // --- saving

    // The account has changed since it was last saved.
    bool mbModifiyer = false;
    void SaveData() { mbModifiyer = true; }
    engine::ValueMap JsonStr();
    // Takes over the stored account. Throws when it is not whole.
    void LoadPermanentDataFromServer(const engine::Value& record);

    // --- facts

    int HighestStage() const { return ThisUser->UserStat.HighestStage; }
    // Takes a stage above the highest one and tells the ranking.
    void SetHighestStage(int stage);
    // Counts a login once a day.
    void SetLastLoginDay();
    void SaveLastCloudSaveTime();
    int DaysFromLastCloudSave() const;
    // Whether offers for players who came back are open to this one.
    bool IsVaildReturn();
    void CreateStatistics();

    // --- time away

    // Play has started and the time before it was not looked at yet. Until then it is not stamped over.
    bool OfflineCheckDue = false;
    // The player was here until now.
    void SetLastActiveTime();
    // Rewards a time away that still waits for it; false when there is none, or too short a one.
    bool CheckTimeForOfflineReward();
    // On coming back: remembers until when the player was here, then rewards it once the time server has told
    // the time. -1 is no time: it is asked again until one comes.
    void SaveResumeTime();
    void AskResumeTime();
    void CheckResumeOfflineReward(int64_t time);
    // Seconds until the reward is nearly full.
    static double GetPushTimeForMaxOfflineReward();

    // --- summon levels

    // Starts the free summons of a new day; true when it did.
    bool CheckFreeSummon();
    engine::OrderedMap<int, Reward> GetSummonLevelRewardList(EUserSummonLevelType type) const;
    // A level was reached whose reward was not claimed yet.
    bool AvailableGetSummonLevelReward(EUserSummonLevelType type) const;

private:
    void InitializeUser();
    bool RewardTimeAway(int64_t until);
    void RewardOfflineProceed(const StageInfo& stage, engine::TimeSpan elapsedTime);
    engine::Task<> AskTimeAgain();
    int64_t AwaySince() const;

    // Until when the player was here before they came back, while that time away is still to be rewarded.
    std::optional<int64_t> mResumeActiveTime;
    double returnedAt_ = 0;  // seconds since the start of the run
    int64_t paidUntil_ = 0;  // in this run
    int questions_ = 0;
    engine::Routine askingTime_;
};

}  // namespace Kazven::Data
