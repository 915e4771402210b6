#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/routines/Callback.h"
#include "foundation/MonoSingleton.h"
#include "online/gameserver/Packets.h"

namespace Kazven {

// How the server has answered a score.
enum class ScoreAnswer { Accepted, WrongSeason, Refused };

// The rankings that the game's server keeps, and the season of the time attack.
//
// Each caller gives a callback of his own. It runs once, after a failure too, and may run when a screen has
// closed: screens hold themselves in it by engine::Ref.
class RankingSystemManager : public MonoSingleton<RankingSystemManager> {
public:
    using Callback = std::function<void()>;

    // --- players by their highest main stage

    std::optional<PKResRankingRankerList> StageRankingData;  // the last list that came
    int MyRankingStageIdx = 0;                               // the player's highest stage when it came
    int MyRankingStage() const { return StageRankingData ? StageRankingData->requesterRanking : -1; }
    // Asks the server at most every five minutes, else calls back at once.
    static void GetStageRankingData(Callback completeCB);
    static void SendStageRankingUpdate(int score);
    // Nickname, portrait and deck as others see them.
    static void SendSyncAccount();

    // --- another player

    std::optional<PKResGetUserInfo> RankerUserData;  // the last one asked for; nothing until he is there
    static void GetRankerUserInfo(const std::string& targetUUID, Callback completeCB);

    // --- players by the damage of their best run in this season's time attack

    std::optional<PKResRankingRankerList> TimeAttackRankingData;  // nothing after a failure
    // Asks at most once a minute unless `bGapIgnore`.
    static void GetTimeAttackRankingData(Callback completeCB, bool bGapIgnore = false);
    static void SendTimeAttackScore(double damage, int64_t season, std::function<void(ScoreAnswer)> answer);

    std::optional<MPChaserServerInfo> TimeAttackServerData;  // the present season; nothing while unknown
    std::optional<MPChaserUserInfo> TimeAttackCurrUserPrevSeasonData;
    engine::Callback<void()> TimeAttackUpdateCb;  // the server has changed one of these two

private:
    int64_t mLastStageGetTick = 0, mLastTimeAttackGetTick = 0;
};

}  // namespace Kazven
