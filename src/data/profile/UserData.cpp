#include "data/profile/UserData.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/PortraitsData.h"
#include "engine/core/Random.h"
#include "engine/crypto/Guid.h"
#include "foundation/OuterServices.h"
#include "foundation/ServerClock.h"

namespace Kazven::Data {

ENGINE_COMPONENT(UserData);

namespace {

constexpr engine::TimeSpan LostAfter = engine::TimeSpan::Of(Const::RETURN_USER_DATE, 0, 0, 0);
constexpr engine::TimeSpan ReturnOffers = engine::TimeSpan::Of(Const::RETURN_USER_DATE_DISABLE, 0, 0, 0);

int64_t Today() { return ServerClock::TODAY_DATE_TICKS(); }

// A profile that wears nothing of a kind gets the first of it.
void WearPortraits(User& user) {
    for (auto [worn, first] : {std::pair{&user.PortraitID, PortraitsData::CONST_DEFAULT_PORTRAIT_ID},
                               {&user.PortraitFrameID, PortraitsData::CONST_DEFAULT_PORTRAIT_FRAME_ID},
                               {&user.PortraitTitleID, PortraitsData::CONST_DEFAULT_PORTRAIT_TITLE_ID}})
        if (*worn == 0) *worn = first;
}

}  // namespace

engine::Task<> UserData::InitializeAsync() {
    for (const Row& row : co_await CsvReader::LoadTable("UserSummonLevelTable")) {
        SummonLevelInfo info(row);
        SummonLevelInfoDic[info.summonType].Add(info.lv, info);
    }
    for (const Row& row : co_await CsvReader::LoadTable("UserSummonItemTable")) {
        SummonItemInfo info(row);
        SummonItemInfoDic.Add(info.summonType, info);
    }
    InitializeUser();
}

// A new player's account; what is stored replaces it.
void UserData::InitializeUser() {
    const PlayerIds& ids = *PlayerIds::Instance();
    int64_t now = ServerClock::CURRENT_TICKS();
    ThisUser = std::make_shared<User>();
    ThisUser->Uid = ids.Fuid.empty() ? engine::Guid::Make().Text() : ids.Fuid;
    ThisUser->UserUid = ids.UserUid;
    ThisUser->DB_INDEX = engine::Random::Range(1, 6);
    ThisUser->Name = "ZU_" + ids.UserUid;
    ThisUser->UserStat.CreateDate = ThisUser->LastActiveTime = ThisUser->LastCloudSaveTime = now;
    WearPortraits(*ThisUser);
    ThisUser->UserTicketWallet.CalculateTickets();
    SaveData();
}

engine::ValueMap UserData::JsonStr() {
    MasterTicket().ConvertDataForSaving();
    return ThisUser->ToDictionary();
}

void UserData::LoadPermanentDataFromServer(const engine::Value& record) {
    if (!record.IsMap()) return;
    ThisUser->Parse(record.GetMap());
    WearPortraits(*ThisUser);

    MasterTicket().ConvertDataForUsing();
    MasterTicket().ChargeDuration = engine::TimeSpan::Of(1, 0, 0, 0);
    MasterTicket().Calculate();

    int64_t& returned = ThisUser->ReturnTime;
    bool wasLost = returned == 0 && ThisUser->LastActiveTime + LostAfter.ticks < ServerClock::CURRENT_TICKS();
    bool isOver = returned != 0 && returned + ReturnOffers.ticks < Today();
    if (!wasLost && !isOver) return;
    returned = wasLost ? Today() : 0;
    SaveData();
}

void UserData::SetHighestStage(int stage) {
    if (stage <= HighestStage()) return;
    ThisUser->UserStat.HighestStage = stage;
    SaveData();
    BehaviourTracker::Append(EBehaviour::reach_stg, 1, 0);
    if (ThisUser->ChangeNickNameCount > 0)
        Outer().SendStageRankingUpdate(stage);  // nobody is ranked without a name
}

void UserData::SetLastLoginDay() {
    if (!ThisUser || ThisUser->LastLoginDay == Today()) return;
    BehaviourTracker::Append(EBehaviour::login_day, 1, 0);
    ThisUser->LastLoginDay = Today();
    SaveData();
    SaveSchedule::ForceSave();
}

void UserData::SaveLastCloudSaveTime() {
    ThisUser->LastCloudSaveTime = ServerClock::CURRENT_TICKS();
    SaveData();
}

int UserData::DaysFromLastCloudSave() const {
    return engine::TimeSpan{ServerClock::CURRENT_TICKS() - ThisUser->LastCloudSaveTime}.Days();
}

bool UserData::IsVaildReturn() {
    if (ThisUser->ReturnTime == 0) return false;
    if (Today() < ThisUser->ReturnTime + ReturnOffers.ticks) return true;
    ThisUser->ReturnTime = 0;
    SaveData();
    return false;
}

void UserData::CreateStatistics() {
    if (UserStat().CreateDate != 0) return;
    UserStat().CreateDate = ServerClock::CURRENT_TICKS();
    SaveData();
}

void UserData::SetLastActiveTime() {
    if (!ThisUser || (OfflineCheckDue && !mResumeActiveTime)) return;
    // The clock may still have to catch up with the last time away: what is paid must not count again.
    ThisUser->LastActiveTime =
        mResumeActiveTime ? AwaySince() : std::max(ServerClock::CURRENT_TICKS(), paidUntil_);
    SaveData();
}

bool UserData::CheckFreeSummon() {
    bool staff = UserStat().SummonLv_Equip_Staff.CheckReset();
    bool book = UserStat().SummonLv_Equip_Book.CheckReset();
    return staff || book;
}

engine::OrderedMap<int, Reward> UserData::GetSummonLevelRewardList(EUserSummonLevelType type) const {
    engine::OrderedMap<int, Reward> rewards;
    if (const auto* levels = SummonLevelInfoDic.Find(type))
        for (const auto& [level, info] : *levels)
            if (info.reward.id != 0) rewards.Add(level, info.reward);
    return rewards;
}

bool UserData::AvailableGetSummonLevelReward(EUserSummonLevelType type) const {
    const SummonLevel* reached = ThisUser->UserStat.FindSummonLevel(type);
    return std::ranges::any_of(GetSummonLevelRewardList(type), [&](const auto& entry) {
        return entry.first <= reached->Level && !reached->IsGetReward(entry.first);
    });
}

}  // namespace Kazven::Data
