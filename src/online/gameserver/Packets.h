#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Enum.h"

// What the game and its server tell each other. A record is sent as the list of its fields: `Describe` names
// them in their order, once for writing and reading. New fields go to the end: who does not know them skips
// them, and one that does not come keeps the value it has here.
namespace Kazven {

// Ids below 5000 are answered under the same id, but for the three that the server sends unasked.
enum class ePACKETID : int {
    SESSION_START = 1,
    LOGIN = 2,
    USER_INFO = 3,
    POST_BOX_RECEIVE = 4,
    POST_BOX_UPDATE = 5,  // unasked
    RANKING_SCORE_UPDATE = 100,
    RANKING_RANKER_LIST_GET = 101,
    CHASER_UPDATE = 102,       // unasked
    CHASER_USER_UPDATE = 103,  // unasked
    SYNC_ACCOUNT = 200,
    NICK_NAME_DUPLICATE = 201,
    END_CLIENT_PACKET = 202,
    NTF_IN_CONNECT_CLIENT = 5000,
    NTF_IN_DISCONNECT_CLIENT = 5001,
    HEART_BEAT = 6000,  // without a body and an answer
    MONITORING = 10000,
};

enum class ERROR_CODE : int16_t {
    NONE = 0,
    SUCCESS = 1,
    REDIS_INIT_FAIL = 2,
    LOGIN_INVALID_AUTHTOKEN = 1001,
    ADD_USER_DUPLICATION,
    LOGIN_FULL_USER_COUNT,
    REMOVE_USER_SEARCH_FAILURE_USER_ID,
    LOGIN_ALREADY_WORKING,
    INVALID_PACKET,
    NOT_LOGIN_USER,
    INVALID_NET_USER,
    DUPLICATE_NICK_NAME,
    INVALID_USER_INFO = 1100,
    INVALID_SEASON_INDEX,
    INVALID_GUILD_MEMEBER = 1500,
    ALREADY_GUILD_GUILD_MEMBER,
    ALREADY_GUILD_REQUEST,
    NOT_GUILD_REJOIN_TIME,
    DUPLICATE_GUILD_NAME,
    INVALID_GUILD,
    FULL_GUILD_MEMBER,
    NOT_REQUEST_STATUS,
    MASTER_LEAVE_FAILED,
    NOT_ENOUGH_RANK,
    NOT_ENOUGH_LEVEL,
    NOT_EXIST_GUILD_GACHA_POOL,
    GUILD_SUB_MASTER_EXEED,
    GUILD_GACHA_PACK_LACK,
    GUILD_IS_BREAK,
    CRYSTAL_GACHA_COUNT_EXCEED,
    COIN_GACHA_COUNT_EXCEED,
    COIN_GACHA_LACK,
    BANISHMENT_EXCEED,
    GUILD_REQUEST_FULL,
    GUILD_GACHA_TIME_LIMIT,
    GUILD_INVALID_QUEST,
    GUILD_LEADER_RESIGN_INVALID_CONDITION,
    NOT_ENOUGH_PLAY_COUNT,
    BOSS_BATTLE_STATE_NOT_ING,
    BOSS_BATTLE_INFO_NOT_EXIST,
    BOSS_BATTLE_REWARD_ALREADY_GET,
    BOSS_BATTLE_REWARD_NOT_EXIST,
    BOSS_BATTLE_NOT_MATCHNG_SEASON,
    GUILD_LAB_INVALID_TEMPLATE,
};

// `MAX_STAGE` ranks the highest main stage, `CHASER` the damage of the best run in the season's time attack.
ENGINE_ENUM(eRankingType, MAX_STAGE = 0, CHASER = 100, PVP = 500, MAX_STAGE_WHOLE = 1000)
// Runs start and count only in `ING`.
ENGINE_ENUM(EChaserState, NONE = 0, ING, STOP, CALC, END_CALC)

// --- parts of other records. Times are ticks of the game's clock

struct MPDeckInfo {  // a free slot is all 0
    int templateKey = 0, level = 0, evolution = 0, enhance = 0;
    void Describe(auto& f) { f(templateKey, level, evolution, enhance); }
};

struct MPPostBoxData {
    int itemKey = 0;
    double itemCount = 0;
    int64_t endTicks = 0;
    std::string title, desc;
    int64_t lockTime = 0;  // told back to the server when the post has been taken in
    void Describe(auto& f) { f(itemKey, itemCount, endTicks, title, desc, lockTime); }
};

struct MPRankingData {
    std::string userUUID;
    eRankingType rankingType = eRankingType::MAX_STAGE;
    double score = 0;
    int ranking = 0;  // from 1
    void Describe(auto& f) { f(userUUID, rankingType, score, ranking); }
};

struct PKUserInfoBase {
    std::string userUUID, userNick;
    int portrait_key = 0;
    bool isOnline = false;
    int64_t accountLevel = 0;
    std::string guildName;
    std::vector<MPDeckInfo> decks;
    int portrait_frame_key = 0;  // 0: none
    void Describe(auto& f) {
        f(userUUID, userNick, portrait_key, isOnline, accountLevel, guildName, decks, portrait_frame_key);
    }
};

struct MPChaserChampionInfo {
    std::string userUUID, userNick;
    int portrait_key = 0;
    bool isOnline = false;
    int64_t accountLevel = 0;
    std::string guildName;
    std::vector<MPDeckInfo> decks;
    double score = 0;
    int portrait_frame_key = 0;
    void Describe(auto& f) {
        f(userUUID, userNick, portrait_key, isOnline, accountLevel, guildName, decks, score,
          portrait_frame_key);
    }
};

struct MPChaserEffect {
    int effectId = 0, effectType = 0;
    void Describe(auto& f) { f(effectId, effectType); }
};

// A season of the time attack.
struct MPChaserServerInfo {
    EChaserState chaserState = EChaserState::NONE;
    int64_t seasonIndex = 0, seasonStartTicks = 0, seasonEndTicks = 0, nextSeasonStartTicks = 0;
    std::optional<MPChaserChampionInfo> prevSeasonChampion = MPChaserChampionInfo();
    std::vector<MPChaserEffect> chaserEffectList;
    void Describe(auto& f) {
        f(chaserState, seasonIndex, seasonStartTicks, seasonEndTicks, nextSeasonStartTicks,
          prevSeasonChampion, chaserEffectList);
    }
};

// How a player does in this season, and did in the one before.
struct MPChaserUserInfo {
    int64_t seasonIndex = 0, prevSeasonIndex = 0;
    double bestScore = 0, prevBestScore = 0;
    int64_t prevRanking = 0;
    float prevPer = 0;  // percentage of the players up to that place
    void Describe(auto& f) {
        f(seasonIndex, prevSeasonIndex, bestScore, prevBestScore, prevRanking, prevPer);
    }
};

// --- requests

struct PKReqBase {
    std::string userUUID, userNick;  // who asks
    void Describe(auto& f) { f(userUUID, userNick); }
};

struct PKReqLogin : PKReqBase {
    int portrait_tkey = 0;
    int64_t play_time = 0;  // ticks
    int portrait_frame_tkey = 0;
    void Describe(auto& f) {
        PKReqBase::Describe(f);
        f(portrait_tkey, play_time, portrait_frame_tkey);
    }
};
struct PKReqGetUserInfo : PKReqBase {
    std::string targetUserUUID;
    void Describe(auto& f) {
        PKReqBase::Describe(f);
        f(targetUserUUID);
    }
};
struct PKReqPostBoxReceive : PKReqBase {
    int64_t lockTime = 0;  // of the last post that was taken in
    void Describe(auto& f) {
        PKReqBase::Describe(f);
        f(lockTime);
    }
};
struct PKReqRankingUpdate : PKReqBase {
    eRankingType RankingType = eRankingType::MAX_STAGE;
    double Score = 0;
    bool bSweep = false;
    int Season = 0;  // of a run in the time attack
    void Describe(auto& f) {
        PKReqBase::Describe(f);
        f(RankingType, Score, bSweep, Season);
    }
};
struct PKReqRankingRankerList : PKReqBase {
    eRankingType RankingType = eRankingType::MAX_STAGE;
    void Describe(auto& f) {
        PKReqBase::Describe(f);
        f(RankingType);
    }
};
struct PKReqSyncAccount : PKReqBase {
    int portrait_tkey = 0;
    int64_t accountLevel = 0;
    std::vector<MPDeckInfo> decks;  // one entry for each slot
    int portrait_frame_tkey = 0;
    void Describe(auto& f) {
        PKReqBase::Describe(f);
        f(portrait_tkey, accountLevel, decks, portrait_frame_tkey);
    }
};
struct PKReqNickNameDuplicate : PKReqBase {
    std::string requestNickName;
    void Describe(auto& f) {
        PKReqBase::Describe(f);
        f(requestNickName);
    }
};

// --- answers, and what the server sends unasked

struct PKResBase {
    int Id = 0;
    ERROR_CODE errorCode = ERROR_CODE::NONE;
    void Describe(auto& f) { f(Id, errorCode); }
};

struct PKResLogin : PKResBase {
    std::optional<MPChaserServerInfo> chaserServerInfo = MPChaserServerInfo();
    std::vector<MPPostBoxData> listPostBoxData;
    std::optional<MPChaserUserInfo> chaserUserInfo = MPChaserUserInfo();
    void Describe(auto& f) {
        PKResBase::Describe(f);
        f(chaserServerInfo, listPostBoxData, chaserUserInfo);
    }
};
struct PKResGetUserInfo : PKResBase {
    std::optional<PKUserInfoBase> pkUserInfo;
    void Describe(auto& f) {
        PKResBase::Describe(f);
        f(pkUserInfo);
    }
};
struct PKResPostBoxReceive : PKResBase {};
struct PKResPostBoxUpdate : PKResBase {
    std::vector<MPPostBoxData> listPostBox;
    void Describe(auto& f) {
        PKResBase::Describe(f);
        f(listPostBox);
    }
};
struct PKResRankingScoreUpdate : PKResBase {};
struct PKResRankingRankerList : PKResBase {
    std::vector<PKUserInfoBase> listRanker;  // the players of `listRankingData`, in the same order
    eRankingType RankingType = eRankingType::MAX_STAGE;
    int requesterRanking = 0;  // the own place; -1 without a score
    std::vector<MPRankingData> listRankingData;
    float requesterRankingPer = 0;  // percentage of the players up to that place
    double requesterScore = 0;
    void Describe(auto& f) {
        PKResBase::Describe(f);
        f(listRanker, RankingType, requesterRanking, listRankingData, requesterRankingPer, requesterScore);
    }
};
struct PKResUpdateChaser : PKResBase {
    std::optional<MPChaserServerInfo> chaserServerInfo = MPChaserServerInfo();
    void Describe(auto& f) {
        PKResBase::Describe(f);
        f(chaserServerInfo);
    }
};
struct PKResUpdateChaserUser : PKResBase {
    std::optional<MPChaserUserInfo> chaserUserInfo = MPChaserUserInfo();
    void Describe(auto& f) {
        PKResBase::Describe(f);
        f(chaserUserInfo);
    }
};
struct PKResDuplicateNickName : PKResBase {};  // `SUCCESS`: nobody has the name

}  // namespace Kazven
