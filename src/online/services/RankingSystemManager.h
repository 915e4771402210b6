#pragma once

#include <functional>

#include "foundation/Singleton.h"

namespace Kazven {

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

    // Filled by the connection to the server.
    std::function<void(int score)> SendStageRanking;
    std::function<void()> SendAccount;
};

}  // namespace Kazven
