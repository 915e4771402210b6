#include <gmock/gmock.h>

#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "engine/core/Files.h"
#include "engine/ui/Finger.h"
#include "engine/ui/Text.h"
#include "items/lab/LabsData.h"
#include "online/cloud/KazvenFirebase.h"
#include "support/Game.h"

using namespace Kazven;
using engine::ValueMap;

TEST(Start, APlayerComesBackToWhatWasLeft) {
    Game game;
    game.SignIn();
    game.Enter();
    game.Run(95);  // the first periodic save
    EXPECT_EQ(game.StoredTickets(), game.HeldTickets());

    game.Earn(1234);
    double tickets = game.HeldTickets();
    auto first = engine::Value(Data::UserData::Instance()->ThisUser->UserUid);

    game.Restart();
    for (int step = 0; step < 600 && !game.Shows("TouchStart"); ++step) {
        game.Run(0.1);
        ASSERT_FALSE(game.Shows("UITermsAgreePopup") || game.Shows("UILogin")) << "it knows the player";
    }
    game.Enter();
    EXPECT_EQ(game.HeldTickets(), tickets);
    EXPECT_EQ(game.UserUid, first.GetText());
}

TEST(Start, TextsShowInThePlayersLanguage) {
    Game game;
    Data::SettingData::SetLanguage(ESelectLanguage::ENG);
    game.Restart();
    game.SignIn();
    game.Enter();
    EXPECT_EQ(engine::Finger::Find("UIGame/Menu/Witch/Label")->GetComponent<engine::Text>()->GetText(),
              "Witch");
}

TEST(Start, ACancelledSignInAsksAgain) {
    Game game;
    game.Cloud().GoogleAccount.reset();
    game.WaitFor("UITermsAgreePopup");
    game.Tap("UITermsAgreePopup/Terms");
    game.Tap("UITermsAgreePopup/Start");
    game.Run(1);
    EXPECT_TRUE(game.Shows("UITermsAgreePopup")) << "only one of two is agreed to";
    game.Tap("UITermsAgreePopup/Privacy");
    game.Tap("UITermsAgreePopup/Start");
    game.WaitFor("UILogin");
    game.Tap("UILogin/Google");
    game.Run(0.1);
    EXPECT_FALSE(game.Shows("UILogin"));
    game.WaitFor("UILogin");
    game.Cloud().GoogleAccount = "luna";
    game.Tap("UILogin/Google");
    game.Enter();
}

TEST(Start, ALinkedGuestStaysLinked) {
    Game game;
    game.SignIn();
    game.Enter();
    KazvenFirebase::Instance()->LinkGoogle();
    game.Run(0.5);
    game.Restart();
    game.Enter();
    EXPECT_EQ(KazvenFirebase::Instance()->loginType, ELoginType::Google);
}

TEST(Start, ALostSessionIsToldBeforePlayGoesOn) {
    Game game;
    game.SignIn();
    game.Enter();
    const std::string first = game.UserUid;
    game.Restart();
    engine::AppOptions options = game.app->Options();
    game.app.reset();
    std::filesystem::resize_file(game.Folder / "cloud.db", 20000);
    game.ExpectErrors();
    game.app = std::make_unique<engine::App>(options);
    game.Open();
    game.WaitFor("PopupMessage");
    game.Run(60);
    game.Tap("PopupMessage/Ok");
    game.Enter();
    EXPECT_EQ(game.UserUid, first);
}

// No service could bring what is missing: only the player can.
TEST(Start, AMissingFileIsNoDownload) {
    Game game;
    game.ExpectErrors();
    engine::AppOptions options = game.app->Options();
    std::filesystem::path built = std::filesystem::absolute(options.content);
    options.content = game.Folder / "content";
    engine::Value manifest = *engine::ParseJson(*engine::ReadFile(built / "manifest.json"));
    manifest.MakeMap().At("assets").MakeMap().Set("Lost",
                                                  ValueMap{{"file", "lost"}, {"label", "csv"}, {"size", 5}});
    std::filesystem::create_directories(options.content);
    for (const auto& entry : std::filesystem::directory_iterator(built))
        if (entry.path().filename() != "manifest.json")
            std::filesystem::create_symlink(entry.path(), options.content / entry.path().filename());
    engine::WriteFileSafely(options.content / "manifest.json", engine::WriteJson(manifest));
    game.app.reset();
    game.app = std::make_unique<engine::App>(options);
    game.Open();

    game.WaitFor("PopupRetry");
    engine::WriteFileSafely(options.content / "lost", "found");
    game.Tap("PopupRetry/Ok");
    game.WaitFor("UITermsAgreePopup");
}

// Whatever cannot be read, the road stops there, what is stored stays whole, and another try loads it whole.
class UnreadStart : public testing::TestWithParam<std::tuple<const char*, bool>> {};

TEST_P(UnreadStart, StopsAndTriesAgain) {
    auto [node, answers] = GetParam();
    Game game;
    game.SignIn();
    game.Enter();
    game.Earn(500);
    double tickets = game.HeldTickets();
    game.Restart();
    game.ExpectErrors();

    CloudNode unread{"shard0", {}};
    std::stringstream names{std::string(node)};
    for (std::string name; std::getline(names, name, '/');) unread.path.push_back(name);
    engine::Value before = game.Shard();
    if (answers)
        game.Cloud().Fail(unread);
    else
        game.Cloud().NeverAnswer(unread);
    game.WaitFor("PopupRetry");
    game.Run(200);
    EXPECT_FALSE(game.Shows("TouchStart"));
    EXPECT_EQ(engine::WriteJson(game.Shard()), engine::WriteJson(before));

    game.Tap("PopupRetry/Ok");
    game.Enter();
    EXPECT_EQ(game.HeldTickets(), tickets);
}
INSTANTIATE_TEST_SUITE_P(Reads, UnreadStart,
                         testing::Values(std::tuple{"userdatas", true}, std::tuple{"Item", true},
                                         std::tuple{"Item", false}, std::tuple{"PostsData", true},
                                         std::tuple{"PUSH/EVENT_RECEIVED_DATA", true}));

// Between two tries the player may have gone on elsewhere: what the first has read must not come back.
TEST(Start, AnotherTryForgetsWhatTheFirstHasRead) {
    Game game;
    game.SignIn();
    game.Enter();
    auto store = [&game](int level) {
        game.Cloud().Write({"shard0", {"Lab_Research", game.UserUid, "1"}},
                           ValueMap{{"id", 1}, {"lv", level}});
    };
    store(1);
    game.Restart();
    game.ExpectErrors();
    game.Cloud().Fail({"shard0", {"PUSH", "EVENT_RECEIVED_DATA"}});  // read last
    game.WaitFor("PopupRetry");
    store(2);
    game.Tap("PopupRetry/Ok");
    game.Enter();
    EXPECT_EQ(Data::LabsData::Instance()->LabResearchDic.Get(1)->lv, 2);
    BehaviourTracker::Append(EBehaviour::watch_adv, 1, 0);
    EXPECT_EQ(BehaviourTracker::Get(EBehaviour::watch_adv), 1)
        << "the new managers hear of it, the old ones don't";
}

TEST(Start, ANewLoginRecordThatIsNotStoredIsNoLogin) {
    Game game;
    game.ExpectErrors();
    game.Cloud().Fail({"login", {"LOGIN"}}, 2);  // the first is the search for it
    game.SignIn();
    game.WaitFor("PopupRetry");
    EXPECT_TRUE(game.Cloud().Stored({"login", {"LOGIN"}}).IsNothing());
    EXPECT_EQ(game.Cloud().Stored({"login", {"GATE_WAY", "db_list", "0", "userCount"}}).AsInt(), 0);
    game.Tap("PopupRetry/Ok");
    game.Enter();
    EXPECT_EQ(game.Cloud().Stored({"login", {"GATE_WAY", "db_list", "0", "userCount"}}).AsInt(), 1);
}
