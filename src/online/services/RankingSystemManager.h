#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <utility>

#include "engine/data/Enum.h"
#include "foundation/Singleton.h"

namespace Kazven {

ENGINE_ENUM(EChaserState, NONE = 0, ING, STOP, CALC, END_CALC)

// A season of the time attack, as the server tells it.
struct MPChaserServerInfo {
    EChaserState chaserState = EChaserState::NONE;
    int64_t seasonIndex = 0;
};

// How the server has answered a score.
enum class ScoreAnswer { Accepted, WrongSeason, Refused };

// Tells the game's server how far the player has come.
class RankingSystemManager : public Singleton<RankingSystemManager> {
public:
    // The highest stage, for the stage ranking.
    static void SendStageRankingUpdate(int score) {
        if (const auto& send = Instance()->SendStageRanking) send(score);
    }
    // Nickname, portrait and deck as others see them.
    static void SendSyncAccount() {
        if (const auto& send = Instance()->SendAccount) send();
    }

    // The run of a season. The answer always comes, at the latest after some seconds.
    static void SendTimeAttackScore(double damage, int64_t season, std::function<void(ScoreAnswer)> answer) {
        if (const auto& send = Instance()->SendTimeAttack)
            send(damage, season, std::move(answer));
        else
            answer(ScoreAnswer::Refused);
    }

    std::optional<MPChaserServerInfo> TimeAttackServerData;  // the present season; nothing while unknown
    std::optional<double> TimeAttackBestScore;               // the player's own, of that season

    // Filled by the connection to the server.
    std::function<void(double damage, int64_t season, std::function<void(ScoreAnswer)> answer)>
        SendTimeAttack;
    std::function<void(int score)> SendStageRanking;
    std::function<void()> SendAccount;
};

}  // namespace Kazven
