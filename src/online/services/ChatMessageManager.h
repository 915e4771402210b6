#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Value.h"
#include "engine/routines/Event.h"
#include "foundation/MonoSingleton.h"

namespace Kazven {

// A message as it lies in the community's database.
struct stChatMessageData {
    std::string SENDER, MESSAGE;
    int PORTRAIT = 0, PORTRAIT_FRAME = 0, PORTRAIT_TITLE = 0;
    std::string GUILD_NAME;
    std::string USER_ID;  // the sender's at the cloud's sign-in
    int64_t TICKS = 0;    // when it was sent: its key
    int64_t SCORE = 0;    // the sender's place among the stages then
};

// A sender whose messages the player does not want to see.
struct ChatBanUser {
    std::string uid, nick;
    int portraitID = 0, portraitFrameID = 0;

    engine::ValueMap ToDictionary() const;
    static ChatBanUser Parse(const engine::Value& stored);
};

// The one public channel, and whom the player has blocked in it.
class ChatMessageManager : public MonoSingleton<ChatMessageManager> {
public:
    static constexpr int m_MaxCount = 30;  // messages that are kept

    void Initialize();
    // Hears the channel from now on, also after a change of the database.
    void RefreshChat();
    void RealeaseListener();

    const std::vector<stChatMessageData>& LIST_MESSAGE_DATA() const {
        return m_listMessageData;
    }  // oldest first
    // Raised for each one that comes into the list or leaves it.
    engine::Event<const stChatMessageData&> ACTION_ADD, ACTION_REMOVE;

    // Through the word filter. Players without a name cannot chat.
    void SendMessage(const std::string& message);
    void RemoveChatMessageDataByNickName(const std::string& strNickName);

    // Messages that a blocked sender writes from now on do not come; screens hide the older ones.
    const std::vector<ChatBanUser>& BanUserList() const { return mBanUserList; }
    bool IsBanned(const std::string& uid) const;
    void AddBanUser(const stChatMessageData& banuserMessage);
    void RemoveBanUser(const std::string& uid);

private:
    void Add(const std::string& key, const engine::Value& record);
    void Remove(size_t index);

    void LoadBanList();
    void JoinBanList(const engine::Value& stored);
    void SaveBanList();

    std::vector<stChatMessageData> m_listMessageData;
    int listener_ = 0;

    std::vector<ChatBanUser> mBanUserList;
    bool isBanListLoaded_ = false;       // before that nothing is written
    std::vector<std::string> unbanned_;  // before that
};

}  // namespace Kazven
