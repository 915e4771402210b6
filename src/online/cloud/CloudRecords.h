#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "engine/data/Value.h"
#include "foundation/enums/ESelectLanguage.h"

// The records that are no player's own: who is on which shard, where the servers are, and the operator's
// switches.
namespace Kazven {

struct kzFirebase_LoginInfo {
    int DB_INDEX = 0;
    std::string UID;      // of the sign-in that the record belongs to
    std::string UserUid;  // of the game

    engine::ValueMap ToDictionary() const {
        return {{"DB_INDEX", DB_INDEX}, {"UID", UID}, {"UserUid", UserUid}};
    }
    void Parse(const engine::Value& record);
};

struct kzFirebase_DBInfo {
    int db_Index = 0, userCount = 0;
    std::string db_address;
};

// The first text of a language counts; a name that is no language is Korean.
using LanguageTexts = engine::OrderedMap<ESelectLanguage, std::string>;

// Switches that an operator turns. A check acts and gives true when it concerns this player and this version;
// players on the test list pass all of them.
struct kzFirebase_UserKickInfo {
    std::string uid, message;
    void Parse(const engine::Value& record);
    bool CheckUserKick() const;
};
struct kzFirebase_DisConnectInfo {
    bool isDisconnect = false;
    LanguageTexts messageDic;
    void Parse(const engine::Value& record);
    bool CheckDisconnect() const;
};
struct kzFirebase_VersionInfo {
    std::string mainVersion;
    std::vector<std::string> subVersions;
    void Parse(const engine::Value& record);
    bool IsOutdated(const std::string& running) const;
    bool CheckVersion() const;
};
struct kzFirebase_IngameMessageInfo {
    bool isShow = false;
    LanguageTexts messageDic;
    void Parse(const engine::Value& record);
    void CheckIngameMessage() const;
};

struct kzFirebase_ConnectInfo {
    std::vector<std::string> test_users;
    kzFirebase_UserKickInfo userKickInfo;
    kzFirebase_DisConnectInfo disconnectInfo;
    kzFirebase_VersionInfo versionInfo;
    kzFirebase_IngameMessageInfo ingamemessageInfo;

    void Parce(const engine::Value& record);
};

struct kzFirebase_GatewayInfo {
    std::string timeServer, contentsServer, couponServer, communityDB;
    std::vector<kzFirebase_DBInfo> dbList;
    std::optional<kzFirebase_ConnectInfo> connectInfo;

    void Parse(const engine::Value& record);
    // The shard with the fewest players, the first of equal ones; nothing without shards.
    std::optional<int> GetCreateUserDBIndex() const;
    std::string GetDbAddress(int dbIndex) const;  // empty for an unknown shard
};

}  // namespace Kazven
