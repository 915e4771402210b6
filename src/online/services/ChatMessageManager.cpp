#include "online/services/ChatMessageManager.h"

#include <algorithm>
#include <charconv>

#include "data/framework/SavedFields.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "foundation/KZUtils.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/RankingSystemManager.h"

namespace Kazven {

ENGINE_COMPONENT(ChatMessageManager);

using engine::Value;
using engine::ValueList;
using engine::ValueMap;

namespace {

constexpr float BeforeNextVisit = 5;  // seconds

// Empty until the database is open.
CloudNode Channel() {
    const CloudNode& community = KazvenFirebase::Instance()->_root_community;
    return community ? community.Child("COMMUNITY").Child("CHAT").Child("NORMAL") : CloudNode();
}
CloudNode BanRecord() {
    const CloudNode& shard = KazvenFirebase::Instance()->Root;
    const std::string& userUid = PlayerIds::Instance()->UserUid;
    return shard && !userUid.empty() ? shard.Child("CHAT_BAN_LIST").Child(userUid) : CloudNode();
}

auto OfUser(const std::string& uid) {
    return [&uid](const ChatBanUser& user) { return user.uid == uid; };
}

bool ReadTicks(const std::string& key, int64_t& ticks) {
    const char* end = key.data() + key.size();
    auto read = std::from_chars(key.data(), end, ticks);
    return read.ec == std::errc() && read.ptr == end;
}

}  // namespace

ValueMap ChatBanUser::ToDictionary() const {
    return {{"portrait", portraitID}, {"portraitFrameID", portraitFrameID}, {"uid", uid}, {"nick", nick}};
}
ChatBanUser ChatBanUser::Parse(const Value& stored) {
    return {stored["uid"].GetText(), stored["nick"].GetText(), stored["portrait"].AsInt(),
            stored["portraitFrameID"].AsInt()};
}

void ChatMessageManager::Initialize() {
    RefreshChat();
    LoadBanList();
}

// --- messages

void ChatMessageManager::RefreshChat() {
    RealeaseListener();
    CloudNode channel = Channel();
    if (!channel) return;
    listener_ = CloudDatabase::Current().ListenLastChildren(
        channel, m_MaxCount, [this](const std::string& key, const Value& record) { Add(key, record); },
        [this](const std::string& key, const Value&) {
            int64_t ticks = 0;
            if (!ReadTicks(key, ticks)) return;
            auto removed = std::ranges::find(m_listMessageData, ticks, &stChatMessageData::TICKS);
            if (removed != m_listMessageData.end())
                Remove(static_cast<size_t>(removed - m_listMessageData.begin()));
        });
}
void ChatMessageManager::RealeaseListener() {
    if (int listener = std::exchange(listener_, 0)) CloudDatabase::Current().StopListening(listener);
}

void ChatMessageManager::Add(const std::string& key, const Value& record) {
    stChatMessageData message;
    if (!record.IsMap() || !ReadTicks(key, message.TICKS) || IsBanned(record["USER_ID"].GetText())) return;
    // It is heard again after a new start of the listener.
    if (std::ranges::find(m_listMessageData, message.TICKS, &stChatMessageData::TICKS) !=
        m_listMessageData.end())
        return;
    message.SENDER = record["SENDER"].GetText();
    message.MESSAGE = record["MESSAGE"].GetText();
    message.GUILD_NAME = record["GUILD_NAME"].GetText();
    message.USER_ID = record["USER_ID"].GetText();
    message.PORTRAIT = KZUtils::GetIntFromObject(record["PORTRAIT"], 200001);
    message.PORTRAIT_FRAME = KZUtils::GetIntFromObject(record["PORTRAIT_FRAME"], 210001);
    message.PORTRAIT_TITLE = KZUtils::GetIntFromObject(record["PORTRAIT_TITLE"], 220001);
    message.SCORE = record["SCORE"].AsLong();
    // An older one comes back into the last ones when a later one is removed.
    m_listMessageData.insert(
        std::ranges::upper_bound(m_listMessageData, message.TICKS, {}, &stChatMessageData::TICKS), message);
    ACTION_ADD(message);
    while (m_listMessageData.size() > m_MaxCount) Remove(0);
}
void ChatMessageManager::Remove(size_t index) {
    stChatMessageData message = m_listMessageData[index];
    m_listMessageData.erase(m_listMessageData.begin() + static_cast<std::ptrdiff_t>(index));
    ACTION_REMOVE(message);
}
void ChatMessageManager::RemoveChatMessageDataByNickName(const std::string& strNickName) {
    for (size_t i = 0; i < m_listMessageData.size();)
        m_listMessageData[i].SENDER == strNickName ? Remove(i) : void(++i);
}

void ChatMessageManager::SendMessage(const std::string& message) {
    const Data::User& user = *Data::UserData::Instance()->ThisUser;
    CloudNode channel = Channel();
    if (!channel || user.Name.empty() || user.ChangeNickNameCount == 0) return;
    std::string filtered;
    Data::SettingData::Instance()->GetStringFilter(message, filtered);
    CloudDatabase::Current().Set(
        channel.Child(std::to_string(VirtualServerManager::CURRENT_TICKS())),
        ValueMap{{"SENDER", user.Name},
                 {"USER_ID", user.Uid},
                 {"MESSAGE", filtered},
                 {"PORTRAIT", user.PortraitID},
                 {"PORTRAIT_FRAME", user.PortraitFrameID},
                 {"PORTRAIT_TITLE", user.PortraitTitleID},
                 {"SCORE", static_cast<int64_t>(RankingSystemManager::Instance()->MyRankingStage())}});
}

// --- blocked senders

bool ChatMessageManager::IsBanned(const std::string& uid) const {
    return std::ranges::any_of(mBanUserList, OfUser(uid));
}

void ChatMessageManager::AddBanUser(const stChatMessageData& banuserMessage) {
    const std::string& uid = banuserMessage.USER_ID;
    if (uid.empty() || IsBanned(uid)) return;
    std::erase(unbanned_, uid);
    mBanUserList.push_back(
        {uid, banuserMessage.SENDER, banuserMessage.PORTRAIT, banuserMessage.PORTRAIT_FRAME});
    SaveBanList();
}
void ChatMessageManager::RemoveBanUser(const std::string& uid) {
    const std::string removed = uid;  // may lie in the list
    if (std::erase_if(mBanUserList, OfUser(removed)) == 0) return;
    if (!isBanListLoaded_) unbanned_.push_back(removed);
    SaveBanList();
}

void ChatMessageManager::LoadBanList() {
    CloudNode record = BanRecord();
    if (!record) return;
    CloudDatabase::Current().Read(record, [self = engine::Ref(this), record](bool read, const Value& value) {
        if (!self || record != BanRecord()) return;
        if (read) return self->JoinBanList(value["BAN_USER_ID"]);
        KZUtils::ExecuteAfterTime(
            [self] {
                if (self) self->LoadBanList();
            },
            BeforeNextVisit)
            .Detach();
    });
}
// What the player has changed meanwhile counts, too.
void ChatMessageManager::JoinBanList(const Value& stored) {
    std::vector<ChatBanUser> changed = std::exchange(mBanUserList, {});
    for (const Value& entry : Data::SavedList(stored)) {
        ChatBanUser user = ChatBanUser::Parse(entry);
        if (std::ranges::find(unbanned_, user.uid) == unbanned_.end()) mBanUserList.push_back(user);
    }
    for (const ChatBanUser& user : changed)
        if (!IsBanned(user.uid)) mBanUserList.push_back(user);
    isBanListLoaded_ = true;
    if (!changed.empty() || !unbanned_.empty()) SaveBanList();
}
void ChatMessageManager::SaveBanList() {
    CloudNode record = BanRecord();
    if (!record || !isBanListLoaded_) return;
    ValueList users;
    for (const ChatBanUser& user : mBanUserList) users.emplace_back(user.ToDictionary());
    CloudDatabase::Current().Set(record, ValueMap{{"BAN_USER_ID", users}});
}

}  // namespace Kazven
