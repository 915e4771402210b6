#include "online/cloud/CloudRecords.h"

#include <algorithm>
#include <cctype>

#include "data/goals/MiscellaneousData.h"
#include "data/profile/SettingData.h"
#include "engine/data/Numbers.h"
#include "engine/device/Device.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "online/cloud/EndOfGame.h"
#include "online/cloud/KazvenFirebase.h"

namespace Kazven {

using engine::Value;

namespace {

// An operator may write only what changes: what a record does not name stays as it was.
void TakeText(const Value& from, std::string& field) {
    if (!from.IsNothing()) field = from.AsText();
}
// "true" or "false" in any letter case; all else means `otherwise`.
void TakeSwitch(const Value& from, bool& field, bool otherwise) {
    if (from.IsNothing()) return;
    std::string text = from.AsText();
    for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    field = text == "true" || (text != "false" && otherwise);
}
void TakeTexts(const Value& messages, LanguageTexts& texts) {
    if (messages.IsNothing()) return;
    texts = {};
    for (const auto& [language, text] : messages.GetMap())
        texts.Add(EnumHelper::ConvertStringToEnum<ESelectLanguage>(language), text.AsText());
}
// The player's language, or the first one that there is.
std::string ForPlayer(const LanguageTexts& texts) {
    if (const std::string* text = texts.Find(Data::SettingData::Language())) return *text;
    return texts.Empty() ? "" : texts.begin()->second;
}

}  // namespace

void kzFirebase_LoginInfo::Parse(const Value& record) {
    DB_INDEX = KZUtils::GetIntFromObject(record["DB_INDEX"]);
    UID = record["UID"].AsText();
    UserUid = record["UserUid"].AsText();
}

void kzFirebase_UserKickInfo::Parse(const Value& record) {
    TakeText(record["uid"], uid);
    TakeText(record["message"], message);
}
bool kzFirebase_UserKickInfo::CheckUserKick() const {
    const KazvenFirebase& cloud = *KazvenFirebase::Instance();
    if (cloud.IsTestUser || uid.empty() || uid != cloud.Fuid()) return false;
    UI::EndOfGame::Tell(message);
    return true;
}

void kzFirebase_DisConnectInfo::Parse(const Value& record) {
    TakeSwitch(record["disconnect"], isDisconnect, true);
    TakeTexts(record["messages"], messageDic);
}
bool kzFirebase_DisConnectInfo::CheckDisconnect() const {
    if (KazvenFirebase::Instance()->IsTestUser || !isDisconnect) return false;
    std::string message = ForPlayer(messageDic);
    if (message.empty()) message = KZLocalization::GetConstString("SERVER_MAINTENANCE");
    UI::EndOfGame::Tell(message);
    return true;
}

void kzFirebase_VersionInfo::Parse(const Value& record) {
    TakeText(record["main_version"], mainVersion);
    if (const Value& versions = record["sub_versions"]; !versions.IsNothing())
        subVersions = engine::Split(versions.AsText(), ';');
}
bool kzFirebase_VersionInfo::IsOutdated(const std::string& running) const {
    return mainVersion != running && std::ranges::find(subVersions, running) == subVersions.end();
}
bool kzFirebase_VersionInfo::CheckVersion() const {
    if (KazvenFirebase::Instance()->IsTestUser || !IsOutdated(engine::Get<engine::Device>().AppVersion))
        return false;
    UI::EndOfGame::AskForUpdate(mainVersion);
    return true;
}

void kzFirebase_IngameMessageInfo::Parse(const Value& record) {
    TakeSwitch(record["show"], isShow, false);
    TakeTexts(record["messages"], messageDic);
}
void kzFirebase_IngameMessageInfo::CheckIngameMessage() const {
    auto& banner = Data::MiscellaneousData::Instance()->InGameMessage;
    banner.IsShow = isShow;
    // Unlike the end of the game, it can do without words that the player may not understand.
    banner.Message = messageDic.Get(Data::SettingData::Language());
}

void kzFirebase_ConnectInfo::Parce(const Value& record) {
    test_users = engine::Split(record["test_users"].AsText(), ';');
    versionInfo = {};
    if (const Value& kick = record["user_kick_info"]; !kick.IsNothing()) userKickInfo.Parse(kick);
    if (const Value& disconnect = record["disconnect_info"]; !disconnect.IsNothing())
        disconnectInfo.Parse(disconnect);
    if (const Value& version = record["version_info"]; !version.IsNothing()) versionInfo.Parse(version);
    if (const Value& message = record["ingame_message_info"]; !message.IsNothing())
        ingamemessageInfo.Parse(message);
}

void kzFirebase_GatewayInfo::Parse(const Value& record) {
    timeServer = record["_timeServer"].AsText();
    contentsServer = record["_contentsServer"].AsText();
    couponServer = record["_couponServer"].AsText();
    communityDB = record["_communityDB"].AsText();
    dbList.clear();
    for (const auto& [position, shard] : record["db_list"].GetMap())
        dbList.push_back({KZUtils::GetIntFromObject(shard["db_index"]),
                          KZUtils::GetIntFromObject(shard["userCount"]), shard["db_address"].AsText()});
    if (const Value& switches = record["__connect_info"]; !switches.IsNothing())
        connectInfo.emplace().Parce(switches);
}
std::optional<int> kzFirebase_GatewayInfo::GetCreateUserDBIndex() const {
    auto emptiest = std::ranges::min_element(dbList, {}, &kzFirebase_DBInfo::userCount);
    return emptiest == dbList.end() ? std::nullopt : std::optional(emptiest->db_Index);
}
std::string kzFirebase_GatewayInfo::GetDbAddress(int dbIndex) const {
    auto shard = std::ranges::find(dbList, dbIndex, &kzFirebase_DBInfo::db_Index);
    return shard == dbList.end() ? std::string() : shard->db_address;
}

}  // namespace Kazven
