#include "online/services/RankingSystemManager.h"

#include <utility>

#include "data/profile/UserData.h"
#include "online/gameserver/PacketFields.h"
#include "online/gameserver/PacketFrames.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven {

ENGINE_COMPONENT(RankingSystemManager);

namespace {

constexpr auto BetweenStageLists = engine::TimeSpan::Of(0, 0, 5, 0);
constexpr auto BetweenTimeAttackLists = engine::TimeSpan::Of(0, 0, 1, 0);

bool HasPassed(engine::TimeSpan time, int64_t since) {
    return VirtualServerManager::CURRENT_TICKS() - since >= time.ticks;
}

void Call(const RankingSystemManager::Callback& callback) {
    if (callback) callback();
}

}  // namespace

void RankingSystemManager::GetStageRankingData(Callback completeCB) {
    if (!HasPassed(BetweenStageLists, Instance()->mLastStageGetTick)) return Call(completeCB);
    VirtualServerManager::SendGetRankingList(eRankingType::MAX_STAGE, [=](int, const PacketData& packet) {
        RankingSystemManager& ranking = *Instance();
        if (auto list = ReadAccepted<PKResRankingRankerList>(packet.BodyData)) {
            ranking.StageRankingData = std::move(list);
            ranking.MyRankingStageIdx = Data::UserData::Instance()->HighestStage();
            ranking.mLastStageGetTick = VirtualServerManager::CURRENT_TICKS();
        }
        Call(completeCB);
    });
}

void RankingSystemManager::SendStageRankingUpdate(int score) {
    VirtualServerManager::SendRankingScoreUpdate(eRankingType::MAX_STAGE, score, 0, {});
}
void RankingSystemManager::SendSyncAccount() { VirtualServerManager::SendSyncAccount(); }

void RankingSystemManager::GetRankerUserInfo(const std::string& targetUUID, Callback completeCB) {
    Instance()->RankerUserData.reset();
    VirtualServerManager::SendGetUserInfo(targetUUID, [=](int, const PacketData& packet) {
        Instance()->RankerUserData = ReadAccepted<PKResGetUserInfo>(packet.BodyData);
        Call(completeCB);
    });
}

void RankingSystemManager::GetTimeAttackRankingData(Callback completeCB, bool bGapIgnore) {
    if (!bGapIgnore && !HasPassed(BetweenTimeAttackLists, Instance()->mLastTimeAttackGetTick))
        return Call(completeCB);
    VirtualServerManager::SendGetRankingList(eRankingType::CHASER, [=](int, const PacketData& packet) {
        RankingSystemManager& ranking = *Instance();
        ranking.TimeAttackRankingData = ReadAccepted<PKResRankingRankerList>(packet.BodyData);
        if (ranking.TimeAttackRankingData)
            ranking.mLastTimeAttackGetTick = VirtualServerManager::CURRENT_TICKS();
        Call(completeCB);
    });
}

void RankingSystemManager::SendTimeAttackScore(double damage, int64_t season,
                                               std::function<void(ScoreAnswer)> answer) {
    VirtualServerManager::SendRankingScoreUpdate(
        eRankingType::CHASER, damage, static_cast<int>(season),
        [answer = std::move(answer)](int, const PacketData& packet) {
            ERROR_CODE code = VirtualServerManager::ErrorOf(packet);
            if (code == ERROR_CODE::SUCCESS) {
                Instance()->mLastTimeAttackGetTick = 0;  // the list that is known lacks this score
                GetTimeAttackRankingData({});
            }
            answer(code == ERROR_CODE::SUCCESS                ? ScoreAnswer::Accepted
                   : code == ERROR_CODE::INVALID_SEASON_INDEX ? ScoreAnswer::WrongSeason
                                                              : ScoreAnswer::Refused);
        });
}

}  // namespace Kazven
