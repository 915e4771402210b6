#include <gmock/gmock.h>

#include "data/profile/UserData.h"
#include "engine/input/Input.h"
#include "online/services/ChatMessageManager.h"
#include "screens/ShortcutManager.h"
#include "screens/menus/social/UIChat.h"
#include "support/Game.h"
#include "ui/UIManager.h"

using namespace Kazven;
using engine::ValueMap;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

struct Chat : testing::Test {
    Game game;
    std::vector<std::string> added, removed;

    Chat() {
        game.SignIn();
        game.Enter();
        Manager().ACTION_ADD.Add(
            [this](const stChatMessageData& message) { added.push_back(message.MESSAGE); });
        Manager().ACTION_REMOVE.Add(
            [this](const stChatMessageData& message) { removed.push_back(message.MESSAGE); });
    }
    static ChatMessageManager& Manager() { return *ChatMessageManager::Instance(); }
    static CloudNode Channel() { return {"community", {"COMMUNITY", "CHAT", "NORMAL"}}; }
    CloudNode BanList() const { return {"shard0", {"CHAT_BAN_LIST", game.UserUid}}; }
    // Somebody else writes.
    void Write(int number, const std::string& user = "u1") {
        game.Cloud().Write(
            Channel().Child(std::to_string(639'000'000'000'000'000 + number)),
            ValueMap{{"SENDER", "Nari"}, {"USER_ID", user}, {"MESSAGE", std::to_string(number)}});
    }
    std::vector<std::string> Blocked() {
        std::vector<std::string> uids;
        const engine::Value list = game.Cloud().Stored(BanList())["BAN_USER_ID"];
        for (const auto& [place, user] : list.GetMap()) uids.push_back(user["uid"].GetText());
        return uids;
    }
};

}  // namespace

TEST_F(Chat, KeepsTheLastThirtyMessages) {
    for (int number = 1; number <= 31; ++number) Write(number);
    game.Run(0.1);
    EXPECT_EQ(added.size(), 31u);
    EXPECT_THAT(removed, ElementsAre("1"));
    EXPECT_EQ(Manager().LIST_MESSAGE_DATA().size(), 30u);
    EXPECT_EQ(Manager().LIST_MESSAGE_DATA().front().PORTRAIT, 200001);

    game.Cloud().Write(Channel().Child("639000000000000020"), {});
    game.Run(0.1);
    EXPECT_THAT(removed, ElementsAre("1", "20"));
    EXPECT_EQ(Manager().LIST_MESSAGE_DATA().front().MESSAGE, "1") << "it is among the last thirty again";
    Manager().RefreshChat();
    game.Run(0.1);
    EXPECT_EQ(added.size(), 32u) << "a new listener brings no message twice";
}

TEST_F(Chat, SendsFilteredMessagesOfPlayersWithAName) {
    Data::User& user = *Data::UserData::Instance()->ThisUser;
    user.ChangeNickNameCount = 0;
    Manager().SendMessage("hello");
    game.Run(0.1);
    EXPECT_THAT(added, IsEmpty());
    user.ChangeNickNameCount = 1;
    Manager().SendMessage("hello, 바보");
    game.Run(0.1);
    ASSERT_THAT(added, ElementsAre("hello, ♡♡"));
    EXPECT_EQ(Manager().LIST_MESSAGE_DATA()[0].SENDER, "Luna");
    EXPECT_EQ(Manager().LIST_MESSAGE_DATA()[0].USER_ID, user.Uid);
}

TEST_F(Chat, EnterSendsALineAndLeavesTheFieldForTheNext) {
    ShortcutManager::GotoChat();
    game.Run(0.5);
    auto& input = engine::Get<engine::Input>();
    for (const char* line : {"hello", " \u3000 ", "again"}) {
        input.Type(line);
        input.Type(engine::EditKey::Enter);
        game.Run(0.1);
    }
    EXPECT_THAT(added, ElementsAre("hello", "again"));
}

TEST_F(Chat, BlockedSendersAreNotHeardAnyMore) {
    Write(1, "loud");
    game.Run(0.1);
    for (int times = 0; times < 2; ++times) Manager().AddBanUser(Manager().LIST_MESSAGE_DATA()[0]);
    Write(2, "loud");
    game.Run(0.1);
    EXPECT_THAT(added, ElementsAre("1"));
    EXPECT_THAT(Blocked(), ElementsAre("loud"));
    Manager().RemoveBanUser("loud");
    Write(3, "loud");
    game.Run(0.1);
    EXPECT_THAT(added, ElementsAre("1", "3"));
    EXPECT_THAT(Blocked(), IsEmpty());
}

TEST_F(Chat, ABlockAfterAFailedReadKeepsTheStoredOnes) {
    auto entry = [](const char* uid) { return engine::Value(ValueMap{{"uid", uid}, {"nick", uid}}); };
    game.Cloud().Write(BanList(), ValueMap{{"BAN_USER_ID", engine::ValueList{entry("a"), entry("b")}}});
    game.Restart();
    game.Cloud().Fail(BanList());
    game.Enter();
    stChatMessageData message;
    message.USER_ID = "c";
    Manager().AddBanUser(message);
    game.Run(0.1);
    EXPECT_THAT(Blocked(), ElementsAre("a", "b")) << "what is stored is not known yet";
    game.Run(6);
    EXPECT_THAT(Blocked(), ElementsAre("a", "b", "c"));
}

TEST_F(Chat, ShowsWordsAsTypedAndNothingOfBlockedSenders) {
    game.Cloud().Write(
        Channel().Child("639000000000000001"),
        ValueMap{{"SENDER", "Nari"}, {"USER_ID", "u1"}, {"MESSAGE", "<color=red>red</color>"}});
    Write(2, "u2");
    ShortcutManager::GotoChat();
    game.Run(0.5);
    auto shown = [] {
        std::vector<std::string> texts;
        for (auto* row : UIManager::GetUI("UIChat")->GetComponentsInChildren<UI::UIChatItem>()) {
            const engine::Text& text = *row->Other.tmpMessage;
            EXPECT_FALSE(text.Tags);
            texts.push_back(text.GetText());
        }
        return texts;
    };
    EXPECT_THAT(shown(), UnorderedElementsAre("<color=red>red</color>", "2"));
    game.Tap("UIChat/Block");
    game.Run(0.5);
    game.Tap("UIChat/Theirs/Block");
    game.Run(0.5);
    EXPECT_EQ(shown().size(), 1u);
    game.Tap("UIChat/Free");
    game.Run(0.5);
    EXPECT_EQ(shown().size(), 2u);
}
