#pragma once

#include <cmath>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/App.h"
#include "local/gameserver/Rivals.h"
#include "online/gameserver/PacketConnection.h"

namespace Kazven {

// The game's server on this machine: players and their posts, the stage ranking, and the weekly seasons of the
// time attack. It believes whoever names a player, so only this program reaches it: in memory.
class GameServer final : public engine::Service {
public:
    GameServer();
    ~GameServer() override;

    static constexpr const char* Address = "127.0.0.1";  // nothing listens there

    // The player never comes back: his name is free again, and no ranking shows him.
    bool Forget(const std::string& userUUID);

    // --- for operators and tests

    // To a player who has logged in once. Without a lockTime the post gets the next one.
    void SendPost(const std::string& userUUID, MPPostBoxData post);
    std::vector<MPPostBoxData> Posts(const std::string& userUUID);  // not acknowledged yet
    int HighestStage(const std::string& userUUID);                  // 0: none told
    // Does not answer the next request of that kind.
    void Withhold(ePACKETID request) { withheld_.push_back(request); }
    void CutConnections();
    bool Accepting = true;            // false: nobody can connect
    std::vector<ePACKETID> Received;  // of all players, in their order

    void BeginFrame() override;

private:
    struct Player {
        PKUserInfoBase profile;
        int stage = 0;
        MPChaserUserInfo season;
        std::vector<MPPostBoxData> posts;  // by rising lockTime
        void Describe(auto& f) { f(profile, stage, season, posts); }
    };
    struct Session {
        std::unique_ptr<PacketConnection> connection;
        std::string userUUID;  // empty until the login
    };
    struct Season {
        int64_t index = 0;
        std::optional<MPChaserChampionInfo> champion;
        void Describe(auto& f) { f(index, champion); }
    };
    struct Ranked {
        const PKUserInfoBase* profile;
        double score;
    };
    // Of the players, in whole per cents; the first is one of the best 1 %.
    static float PerCentUpTo(int64_t place, const std::vector<Ranked>& ranking) {
        return std::ceil(100.0f * static_cast<float>(place) / static_cast<float>(ranking.size()));
    }

    bool Open();  // false while the cloud cannot tell whom it knows
    void Save(const Player& player);
    void SaveAll();
    static void Send(Session& session, ePACKETID packetType, const std::vector<uint8_t>& body);
    void Push(const std::string& userUUID, ePACKETID packetType, const std::vector<uint8_t>& body);

    void Answer(Session& session, const PacketData& packet);
    // The request, when it comes from the player of that connection.
    template <class Request>
    Player* Read(const Session& session, const PacketData& packet, Request& request);
    PKResLogin Login(Session& session, const PKReqLogin& request);
    PKResGetUserInfo Find(const std::string& userUUID);
    PKResBase TakeScore(Player& player, const PKReqRankingUpdate& request);
    PKResRankingRankerList List(const Player& player, eRankingType type);
    PKResBase Sync(Player& player, const PKReqSyncAccount& request);
    bool IsTaken(const std::string& nickName, const Player& by) const;
    bool IsOnline(const std::string& userUUID) const;
    void Keep(Player& player, MPPostBoxData post);
    void Tell(const std::string& userUUID, std::vector<MPPostBoxData> posts);

    std::vector<Ranked> Ranking(eRankingType type, int64_t season) const;
    MPChaserServerInfo SeasonInfo() const;
    void EndSeasons();
    std::vector<MPPostBoxData> Reward(Player& player, int64_t place);

    bool opened_ = false;
    std::vector<Session> sessions_;
    std::map<std::string, Player> players_;
    std::vector<Rival> rivals_;
    Season season_;
    std::vector<ePACKETID> withheld_;
};

}  // namespace Kazven
