#include "local/gameserver/GameServer.h"

#include <algorithm>
#include <utility>

#include "local/cloud/LocalCloud.h"
#include "local/time/TimeServer.h"
#include "online/gameserver/PacketFields.h"

namespace Kazven {

using engine::Value;

namespace {

const std::string Database = "gameserver";
constexpr size_t LongestList = 100;

template <class Record>
std::optional<Record> Stored(const Value& value) {
    auto fields = engine::ParseJson(value.GetText());
    return fields ? ValueToRecord<Record>(*fields) : std::nullopt;
}
template <class Record>
Value ToStore(const Record& record) {
    return engine::WriteJson(RecordToValue(record));
}

template <class Record = PKResBase>
Record With(ERROR_CODE code) {
    Record answer;
    answer.errorCode = code;
    return answer;
}

}  // namespace

// The cloud makes the server, so that the cloud is asked only later.
GameServer::GameServer() {
    GetGameServerSettings().Connect = [this](const std::string&, int) {
        auto [game, server] = PacketConnection::Join();
        if (Accepting) sessions_.push_back({std::move(server), ""});
        return std::move(game);
    };
}
GameServer::~GameServer() { GetGameServerSettings() = {}; }

void GameServer::BeginFrame() {
    if (sessions_.empty()) return;
    if (!Open()) return CutConnections();
    EndSeasons();
    PacketData packet;
    for (Session& session : sessions_)
        for (int i = 0; i < PacketConnection::MostAFrame && session.connection->Receive(packet); ++i)
            Answer(session, packet);
    std::erase_if(sessions_, [](const Session& session) { return !session.connection->IsOpen(); });
}

void GameServer::CutConnections() { sessions_.clear(); }

// --- players

bool GameServer::Open() {
    if (opened_) return true;
    const std::optional<Value> stored = engine::Get<LocalCloud>().Look({Database, {}});
    if (!stored) return false;
    rivals_ = MakeRivals();
    for (const auto& [uid, value] : (*stored)["players"].GetMap())
        if (auto player = Stored<Player>(value)) players_[uid] = std::move(*player);
    if (auto season = Stored<Season>((*stored)["season"])) season_ = std::move(*season);
    return opened_ = true;
}
void GameServer::Save(const Player& player) {
    engine::Get<LocalCloud>().Write({Database, {"players", player.profile.userUUID}}, ToStore(player));
}
void GameServer::SaveAll() {
    std::vector<CloudDatabase::Change> changes{{{"season"}, ToStore(season_)}};
    for (const auto& [uid, player] : players_) changes.push_back({{"players", uid}, ToStore(player)});
    engine::Get<LocalCloud>().Write(Database, changes);
}

bool GameServer::IsOnline(const std::string& userUUID) const {
    return std::ranges::find(sessions_, userUUID, &Session::userUUID) != sessions_.end();
}

std::vector<MPPostBoxData> GameServer::Posts(const std::string& userUUID) {
    Open();
    return players_[userUUID].posts;
}
int GameServer::HighestStage(const std::string& userUUID) {
    Open();
    return players_[userUUID].stage;
}

void GameServer::SendPost(const std::string& userUUID, MPPostBoxData post) {
    Open();
    auto found = players_.find(userUUID);
    if (found == players_.end()) return;
    Player& player = found->second;
    Keep(player, std::move(post));
    Save(player);
    Tell(userUUID, {player.posts.back()});
}
void GameServer::Tell(const std::string& userUUID, std::vector<MPPostBoxData> posts) {
    auto told = With<PKResPostBoxUpdate>(ERROR_CODE::SUCCESS);
    told.listPostBox = std::move(posts);
    Push(userUUID, ePACKETID::POST_BOX_UPDATE, WritePacket(told));
}
bool GameServer::Forget(const std::string& userUUID) {
    if (!Open() || !engine::Get<LocalCloud>().Write({Database, {"players", userUUID}}, {})) return false;
    players_.erase(userUUID);
    std::erase_if(sessions_, [&](const Session& session) { return session.userUUID == userUUID; });
    return true;
}
void GameServer::Keep(Player& player, MPPostBoxData post) {
    int64_t last = player.posts.empty() ? 0 : player.posts.back().lockTime;
    if (post.lockTime == 0) post.lockTime = std::max(engine::Get<TimeServer>().Now().ticks, last + 1);
    player.posts.push_back(std::move(post));
}

// --- requests

void GameServer::Send(Session& session, ePACKETID packetType, const std::vector<uint8_t>& body) {
    session.connection->Send(PacketToBytes::Make(packetType, body));
}
void GameServer::Push(const std::string& userUUID, ePACKETID packetType, const std::vector<uint8_t>& body) {
    for (Session& session : sessions_)
        if (session.userUUID == userUUID) Send(session, packetType, body);
}

template <class Request>
GameServer::Player* GameServer::Read(const Session& session, const PacketData& packet, Request& request) {
    auto read = ReadPacket<Request>(packet.BodyData);
    if (!read || read->userUUID != session.userUUID) return nullptr;
    request = std::move(*read);
    auto player = players_.find(session.userUUID);
    return player == players_.end() ? nullptr : &player->second;
}

void GameServer::Answer(Session& session, const PacketData& packet) {
    auto packetType = static_cast<ePACKETID>(packet.PacketID);
    Received.push_back(packetType);
    if (auto withheld = std::ranges::find(withheld_, packetType); withheld != withheld_.end()) {
        withheld_.erase(withheld);
        return;
    }
    auto answer = [&](const auto& record) { Send(session, packetType, WritePacket(record)); };
    // What only a player who has logged in may ask.
    auto answerPlayer = [&]<class Request>(Request request, auto ask) {
        if (Player* player = Read(session, packet, request))
            answer(ask(*player, request));
        else
            answer(With(ERROR_CODE::INVALID_USER_INFO));
    };
    switch (packetType) {
        case ePACKETID::LOGIN:
            if (auto request = ReadPacket<PKReqLogin>(packet.BodyData); request && !request->userUUID.empty())
                answer(Login(session, *request));
            else
                answer(With(ERROR_CODE::INVALID_PACKET));
            break;
        case ePACKETID::USER_INFO:
            answerPlayer(PKReqGetUserInfo(),
                         [this](Player&, const auto& r) { return Find(r.targetUserUUID); });
            break;
        case ePACKETID::POST_BOX_RECEIVE:
            answerPlayer(PKReqPostBoxReceive(), [this](Player& player, const auto& request) {
                std::erase_if(player.posts,
                              [&](const auto& post) { return post.lockTime <= request.lockTime; });
                Save(player);
                return With(ERROR_CODE::SUCCESS);
            });
            break;
        case ePACKETID::RANKING_SCORE_UPDATE:
            answerPlayer(PKReqRankingUpdate(), [this](Player& p, const auto& r) { return TakeScore(p, r); });
            break;
        case ePACKETID::RANKING_RANKER_LIST_GET:
            answerPlayer(PKReqRankingRankerList(),
                         [this](Player& p, const auto& r) { return List(p, r.RankingType); });
            break;
        case ePACKETID::SYNC_ACCOUNT:
            answerPlayer(PKReqSyncAccount(), [this](Player& p, const auto& r) { return Sync(p, r); });
            break;
        case ePACKETID::NICK_NAME_DUPLICATE:
            answerPlayer(PKReqNickNameDuplicate(), [this](Player& p, const auto& r) {
                return With(IsTaken(r.requestNickName, p) ? ERROR_CODE::DUPLICATE_NICK_NAME
                                                          : ERROR_CODE::SUCCESS);
            });
            break;
        default: break;  // the heartbeat, and what nobody answers
    }
}

PKResLogin GameServer::Login(Session& session, const PKReqLogin& request) {
    session.userUUID = request.userUUID;
    Player& player = players_[request.userUUID];
    player.profile.userUUID = request.userUUID;
    player.profile.userNick = request.userNick;
    player.profile.portrait_key = request.portrait_tkey;
    player.profile.portrait_frame_key = request.portrait_frame_tkey;
    player.season.seasonIndex = season_.index;
    Save(player);
    auto answer = With<PKResLogin>(ERROR_CODE::SUCCESS);
    answer.chaserServerInfo = SeasonInfo();
    answer.listPostBoxData = player.posts;
    answer.chaserUserInfo = player.season;
    return answer;
}

PKResGetUserInfo GameServer::Find(const std::string& userUUID) {
    auto answer = With<PKResGetUserInfo>(ERROR_CODE::SUCCESS);
    if (auto player = players_.find(userUUID); player != players_.end()) {
        answer.pkUserInfo = player->second.profile;
        answer.pkUserInfo->isOnline = IsOnline(userUUID);
        return answer;
    }
    for (const Rival& rival : rivals_)
        if (rival.profile.userUUID == userUUID) answer.pkUserInfo = rival.profile;
    if (!answer.pkUserInfo) answer.errorCode = ERROR_CODE::INVALID_USER_INFO;
    return answer;
}

PKResBase GameServer::TakeScore(Player& player, const PKReqRankingUpdate& request) {
    if (request.RankingType == eRankingType::CHASER) {
        if (request.Season != season_.index) return With(ERROR_CODE::INVALID_SEASON_INDEX);
        player.season.bestScore = std::max(player.season.bestScore, request.Score);
    } else {
        player.stage = std::max(player.stage, Value(request.Score).AsInt());
    }
    Save(player);
    return With(ERROR_CODE::SUCCESS);
}

PKResBase GameServer::Sync(Player& player, const PKReqSyncAccount& request) {
    player.profile.userNick = request.userNick;
    player.profile.portrait_key = request.portrait_tkey;
    player.profile.portrait_frame_key = request.portrait_frame_tkey;
    player.profile.decks = request.decks;
    Save(player);
    return With(ERROR_CODE::SUCCESS);
}

bool GameServer::IsTaken(const std::string& nickName, const Player& by) const {
    return std::ranges::any_of(players_,
                               [&](const auto& entry) {
                                   return &entry.second != &by && entry.second.profile.userNick == nickName;
                               }) ||
           std::ranges::any_of(rivals_,
                               [&](const Rival& rival) { return rival.profile.userNick == nickName; });
}

// --- rankings

std::vector<GameServer::Ranked> GameServer::Ranking(eRankingType type, int64_t season) const {
    bool isTimeAttack = type == eRankingType::CHASER;
    std::vector<Ranked> ranking;
    for (const auto& [uid, player] : players_) {
        double score = !isTimeAttack ? player.stage : season == season_.index ? player.season.bestScore : 0;
        if (score > 0) ranking.push_back({&player.profile, score});
    }
    for (const Rival& rival : rivals_)
        ranking.push_back({&rival.profile, isTimeAttack ? rival.Damage(season) : rival.stage});
    std::ranges::stable_sort(ranking, std::greater(), &Ranked::score);
    return ranking;
}

PKResRankingRankerList GameServer::List(const Player& player, eRankingType type) {
    auto answer = With<PKResRankingRankerList>(ERROR_CODE::SUCCESS);
    answer.RankingType = type;
    answer.requesterRanking = -1;
    std::vector<Ranked> ranking = Ranking(type, season_.index);
    for (size_t i = 0; i < ranking.size(); ++i) {
        int place = static_cast<int>(i) + 1;
        const auto& [profile, score] = ranking[i];
        if (profile == &player.profile) {
            answer.requesterRanking = place;
            answer.requesterRankingPer = PerCentUpTo(place, ranking);
            answer.requesterScore = score;
        }
        if (i >= LongestList) continue;
        answer.listRanker.push_back(*profile);
        answer.listRanker.back().isOnline |= IsOnline(profile->userUUID);
        answer.listRankingData.push_back({profile->userUUID, type, score, place});
    }
    return answer;
}

}  // namespace Kazven
