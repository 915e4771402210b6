/*
 * Plays the client's login, ranking, season and post code against a game server and checks what
 * arrives in the player's data. Most tests share a fixture that sets clock and user, connects, and
 * runs frames until the login has brought the season; after that, requests are sent and frames are
 * run to let the answers in. Two tests go without it: one reads the stored state after a run was
 * killed, the other plays the server's part itself over a TCP socket.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "data/profile/PostData.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "local/cloud/CloudTree.h"
#include "local/cloud/LocalCloud.h"
#include "local/gameserver/GameServer.h"
#include "local/time/TimeServer.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/PacketFields.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/RankingSystemManager.h"
#include "support/KilledProcess.h"
#include "support/Player.h"
#include "support/TcpServer.h"

using namespace Kazven;
using namespace Kazven::Data;
using engine::DateTime;

namespace {

const std::string Uid = "1a2b";
constexpr double Unbeaten = 1e60;  // damage that no rival does

// Hands the client the server address, the connected flag and the clock, then starts the
// VirtualServerManager. The connection comes only in later frames, so callers must run some before
// they send, and may still change the connection settings after this call.
void Connect() {
    engine::Get<LocalCloud>();
    KazvenFirebase::Instance()->_gatewayInfo.emplace().contentsServer = GameServer::Address;
    KazvenFirebase::Instance()->DB_Connect = true;
    engine::Get<ServerClock>().InitData(engine::Get<TimeServer>().Address());
    VirtualServerManager::Instance()->Initialize();
}

// A player with a name, connected and logged in on a Wednesday.
struct GameServerTest : testing::Test {
    Player game;
    GameServer* server = nullptr;
    RankingSystemManager& ranking = *RankingSystemManager::Instance();

    // The user's id and name are set before Connect, since the login goes out during the frames
    // that follow. Season data arrives with the login's answer, so the last assertion shows that
    // the login went through.
    void SetUp() override {
        engine::Get<TimeServer>().SetClock(*DateTime::Of(2026, 1, 7));
        UserData::Instance()->ThisUser->UserUid = Uid;
        UserData::Instance()->ThisUser->Name = "Nari";
        Connect();
        server = &engine::Get<GameServer>();
        game.Run(2.5);
        ASSERT_TRUE(VirtualServerManager::Instance()->TCP_SERVER_CONNECT());
        ASSERT_TRUE(ranking.TimeAttackServerData);
    }
    // Read afresh on each call, because the number rises when a season ends. It needs
    // TimeAttackServerData to be filled, which SetUp asserts.
    int64_t Season() const { return ranking.TimeAttackServerData->seasonIndex; }

    // Notes the answers of requests by name, "-" for one without an answer.
    std::vector<std::string> Answers;
    // The name is copied into the callback, which runs in a later frame, and the error code is
    // appended: "season " with code 1 becomes "season 1". In the tests below, 0 stands for a
    // request whose answer never came.
    VirtualServerManager::OnTCPPacketComplete Note(std::string name) {
        return [this, name](int, const PacketData& packet) {
            Answers.push_back(name + std::to_string(static_cast<int>(VirtualServerManager::ErrorOf(packet))));
        };
    }
};

}  // namespace

TEST_F(GameServerTest, EveryRequestIsAnsweredOnceAndInItsOrder) {
    auto askAll = [this] {
        VirtualServerManager::SendRankingScoreUpdate(eRankingType::MAX_STAGE, 12, 0, {});
        // Season 1 is long over, so this score is refused with 1101, while the same score for the
        // current season gets 1.
        VirtualServerManager::SendRankingScoreUpdate(eRankingType::CHASER, 5e6, 1, Note("old season "));
        VirtualServerManager::SendRankingScoreUpdate(eRankingType::CHASER, 5e6, static_cast<int>(Season()),
                                                     Note("season "));
        RankingSystemManager::GetTimeAttackRankingData([this] { Answers.push_back("time attack"); }, true);
        VirtualServerManager::SendGetRankingList(eRankingType::MAX_STAGE, Note("stages "));
        EXPECT_TRUE(Answers.empty()) << "never inside the call";
    };
    askAll();
    game.Frame();
    game.Frame();
    EXPECT_THAT(Answers, testing::ElementsAre("old season 1101", "season 1", "time attack", "stages 1"));
    ASSERT_TRUE(ranking.TimeAttackRankingData);
    EXPECT_EQ(ranking.TimeAttackRankingData->requesterScore, 5e6);
    float percentile = ranking.TimeAttackRankingData->requesterRankingPer;
    EXPECT_EQ(percentile, std::round(percentile)) << "there is no room for 89.256195%";
    EXPECT_EQ(server->HighestStage(Uid), 12);

    Answers.clear();
    // The connections are cut while the requests are still open. Each callback must run all the
    // same, in whatever order, and the time attack list fetched before is dropped rather than kept
    // as if it were current.
    askAll();
    server->CutConnections();
    game.Run(1);
    EXPECT_THAT(Answers,
                testing::UnorderedElementsAre("old season 0", "season 0", "time attack", "stages 0"));
    EXPECT_FALSE(ranking.TimeAttackRankingData);
    VirtualServerManager::SendGetRankingList(eRankingType::MAX_STAGE, Note("offline "));
    game.Frame();
    EXPECT_EQ(Answers.back(), "offline 0");

    game.Run(2);  // connects again
    Answers.clear();
    // Two requests of the same kind wait and only one answer comes. It goes to the request that
    // has waited longest, so "withheld" gets the code 1 and "answered" is left over, to be given
    // up with 0 between 14 and 15.5 seconds after it was sent.
    server->Withhold(ePACKETID::USER_INFO);
    VirtualServerManager::SendGetUserInfo(Uid, Note("withheld "));
    VirtualServerManager::SendGetUserInfo(Uid, Note("answered "));
    game.Run(14);
    EXPECT_THAT(Answers, testing::ElementsAre("withheld 1")) << "the next answer counts as its own";
    game.Run(1.5);
    EXPECT_THAT(Answers, testing::ElementsAre("withheld 1", "answered 0"));
    game.Run(2.5);
    EXPECT_TRUE(VirtualServerManager::Instance()->TCP_SERVER_CONNECT());
}

TEST_F(GameServerTest, ATimeAttackShowsInTheListThatWasJustFetched) {
    RankingSystemManager::GetTimeAttackRankingData({});
    game.Run(0.1);
    ASSERT_EQ(ranking.TimeAttackRankingData->requesterScore, 0);
    RankingSystemManager::SendTimeAttackScore(5e6, Season(), [](ScoreAnswer) {});
    game.Run(0.1);
    // Only about 0.2 seconds after the first fetch, and without the `true` that askAll passes. A
    // list kept merely for its age would still show 0 here.
    RankingSystemManager::GetTimeAttackRankingData({});
    game.Run(0.1);
    EXPECT_EQ(ranking.TimeAttackRankingData->requesterScore, 5e6);
}

TEST_F(GameServerTest, RanksPlayersWhoHaveChosenAName) {
    UserData& user = *UserData::Instance();
    // ChangeNickNameCount has not been set yet, so stage 3 is not ranked even though the user has
    // a name.
    user.SetHighestStage(3);
    game.Run(0.1);
    EXPECT_EQ(server->HighestStage(Uid), 0);
    EXPECT_EQ(ranking.MyRankingStage(), -1);

    user.ThisUser->ChangeNickNameCount = 1;
    user.SetHighestStage(30);
    game.Run(0.1);
    EXPECT_EQ(server->HighestStage(Uid), 30);
    // The first score brings the list, which is fresh for five minutes.
    int place = ranking.MyRankingStage();
    ASSERT_GT(place, 1);
    const PKResRankingRankerList& list = *ranking.StageRankingData;
    EXPECT_EQ(list.listRankingData.size(), 100u);
    EXPECT_GE(list.listRankingData[0].score, list.listRankingData[1].score);
    // The two lists run in parallel: the same index means the same player in both.
    EXPECT_EQ(list.listRanker[7].userUUID, list.listRankingData[7].userUUID);

    user.SetHighestStage(399);
    auto asked = [this] { return std::ranges::count(server->Received, ePACKETID::RANKING_RANKER_LIST_GET); };
    auto before = asked();
    // A fresh list is served inside the call and sends no packet, unlike a request that has to go
    // to the server.
    bool called = false;
    RankingSystemManager::GetStageRankingData([&] { called = true; });
    EXPECT_TRUE(called);
    // The list came within the 0.1 seconds run above, so it is at most 299.1 seconds old here,
    // just under the limit of 300. Two more seconds take it past the limit, and the next call asks
    // the server once.
    game.Run(299);
    RankingSystemManager::GetStageRankingData({});
    EXPECT_EQ(asked(), before);
    game.Run(2);
    RankingSystemManager::GetStageRankingData({});
    game.Run(0.1);
    EXPECT_EQ(asked(), before + 1);
    EXPECT_EQ(ranking.MyRankingStage(), 1);
}

TEST_F(GameServerTest, KnowsPlayersAndTheirNames) {
    RankingSystemManager::SendSyncAccount();
    RankingSystemManager::GetRankerUserInfo(Uid, {});
    game.Run(0.1);
    ASSERT_TRUE(ranking.RankerUserData && ranking.RankerUserData->pkUserInfo);
    EXPECT_EQ(ranking.RankerUserData->pkUserInfo->userNick, "Nari");
    EXPECT_EQ(ranking.RankerUserData->pkUserInfo->decks.size(), 5u);

    bool called = false;
    // An unknown id still runs the callback but clears the data of the ranker before, so a
    // callback has to check RankerUserData before using it.
    RankingSystemManager::GetRankerUserInfo("nobody", [&] { called = true; });
    game.Run(0.1);
    EXPECT_TRUE(called);
    EXPECT_FALSE(ranking.RankerUserData);

    // A player's own name is not counted as a duplicate: "Nari" gets 1, as the unused "Somebody"
    // does, and only "MistyWitch" is turned down.
    for (const char* name : {"Nari", "MistyWitch", "Somebody"})
        VirtualServerManager::SendNickNameDuplicateCheck(name, Note(std::string(name) + " "));
    game.Run(0.1);
    EXPECT_THAT(Answers, testing::ElementsAre("Nari 1", "MistyWitch 1009", "Somebody 1"));
}

TEST_F(GameServerTest, ASeasonEndsWithPlacesRewardsAndANewShop) {
    VirtualServerManager::SendRankingScoreUpdate(eRankingType::CHASER, Unbeaten, static_cast<int>(Season()),
                                                 {});
    game.Run(0.1);
    int64_t ended = Season();
    // Bought before the season ends, so that the count of 0 below shows a reset shop.
    StagesData::Instance()->timeAttackSaveData->BuyShopItem("ticket");
    int updates = 0;
    ranking.TimeAttackUpdateCb = [&] { ++updates; };
    // From Wednesday the 7th to Monday the 12th exactly one season ends.
    engine::Get<TimeServer>().SetClock(*DateTime::Of(2026, 1, 12));
    game.Run(0.1);

    EXPECT_EQ(updates, 2);
    EXPECT_EQ(Season(), ended + 1);
    EXPECT_EQ(StagesData::Instance()->timeAttackSaveData->GetBuyCount("ticket"), 0);
    EXPECT_EQ(ranking.TimeAttackServerData->prevSeasonChampion->userUUID, Uid);
    const MPChaserUserInfo& own = *ranking.TimeAttackCurrUserPrevSeasonData;
    // The score has moved from the running season to the previous one: bestScore starts again at 0
    // and prevBestScore holds the 1e60.
    EXPECT_EQ(own.bestScore, 0);
    EXPECT_EQ(own.prevBestScore, Unbeaten);
    EXPECT_EQ(own.prevRanking, 1);
    std::vector<std::string> rewards;
    for (const auto& post : PostData::Instance()->GetListPostBox()) {
        rewards.push_back(post->RewardKey + " " + engine::Value(post->RewardCount).AsText());
        EXPECT_TRUE(post->Title.starts_with("Script/")) << "else the player reads the key itself";
    }
    EXPECT_THAT(rewards, testing::ElementsAre("600003 3000", "600015 30"));
}

TEST_F(GameServerTest, AFloodOfPacketsLeavesTimeForTheGame) {
    // One frame takes in at most MostAFrame packets, so 50 are left for the second frame. None may
    // be lost.
    constexpr int Flood = PacketConnection::MostAFrame + 50;
    MPPostBoxData post;
    post.itemKey = 600003;
    for (int i = 0; i < Flood; ++i) server->SendPost(Uid, post);
    auto held = [] { return std::ssize(PostData::Instance()->GetListPostBox()); };
    game.Frame();
    EXPECT_EQ(held(), PacketConnection::MostAFrame);
    game.Frame();
    EXPECT_EQ(held(), Flood);
}

// Each season brings the first two posts; many other players make the settling long.
TEST(GameServer, SettlesASeasonWholeOrNotAtAll) {
    // The season that runs on the date set below. Scores are sent with this number, so it has to
    // match the clock.
    constexpr int64_t FirstSeason = 106;
    constexpr int Others = 50;
    auto folder = std::filesystem::temp_directory_path() / ("seasons-" + std::to_string(getpid()));
    // Each round lets the run get one step further before it is killed.
    for (int kill = 1; kill <= 4; ++kill) {
        std::filesystem::create_directories(folder);
        KillAfterSteps(kill, [&](const auto& stepDone) {
            // Set before Player is created, so that its folder becomes the one entry in `folder`,
            // where the check after the kill looks for it.
            setenv("TMPDIR", folder.c_str(), 1);  // where the player's own folder comes to lie
            Player game;
            engine::Get<TimeServer>().SetClock(*DateTime::Of(2026, 1, 7));
            UserData::Instance()->ThisUser->UserUid = Uid;
            Connect();
            game.Run(2.5);
            // Holds the connections so that these players stay logged in through all seasons.
            std::vector<std::unique_ptr<PacketConnection>> others;
            for (int i = 0; i < Others; ++i) {
                PKReqLogin login;
                login.userUUID = std::to_string(i);
                others.push_back(GetGameServerSettings().Connect("", 0));
                others.back()->Send(PacketToBytes::Make(ePACKETID::LOGIN, WritePacket(login)));
            }
            game.Frame();
            // Has no end of its own; the kill stops it. One frame takes in the score, the clock
            // jumps a week, and the next frame settles the season, so `season` and the clock
            // advance together.
            for (int season = FirstSeason;; ++season) {
                VirtualServerManager::SendRankingScoreUpdate(eRankingType::CHASER, Unbeaten, season, {});
                game.Frame();
                engine::Get<TimeServer>().SetClock(engine::Get<TimeServer>().Now().AddDays(7));
                game.Frame();
                stepDone();
            }
        });
        CloudTree stored(std::filesystem::directory_iterator(folder)->path() / "cloud.db");
        auto read = [&stored](const CloudPath& path) {
            return *engine::ParseJson(stored.Read("gameserver", path).GetText());
        };
        int64_t season = read({"season"})[0].AsLong();
        const engine::Value own = read({"players", Uid});
        // At least, not exactly: the run may have settled further seasons before the kill took
        // hold.
        EXPECT_GE(season, FirstSeason + kill);
        // Two entries for each settled season: a stored season of 108 calls for exactly 4. Any
        // other number would mean that season and posts were not stored together.
        EXPECT_EQ(std::ssize(own[3].GetList()), 2 * (season - FirstSeason));
        // The other players' records must carry the same season as the server's own, or the
        // settling was stored for some of them only.
        for (int i = 0; i < Others; ++i)
            EXPECT_EQ(read({"players", std::to_string(i)})[2][0].AsLong(), season);
        std::filesystem::remove_all(folder);
    }
}

namespace {

// Sockets need real time as well as game time, so each frame advances the game by 0.05 seconds and
// sleeps a millisecond. It gives up after 5000 frames, which is 250 seconds of game time.
void StepUntil(World& world, const std::function<bool()>& done) {
    for (int frame = 0; frame < 5000 && !done(); ++frame) {
        world.Frame(0.05);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(done());
}

}  // namespace

TEST(GameServer, IsReachedOverTcpWhereItRunsElsewhere) {
    Player game;
    Connect();
    TcpServer server;
    GetGameServerSettings().m_serverPort = server.Port;
    GetGameServerSettings().Connect = PacketConnection::Connect;
    auto isConnected = [] { return VirtualServerManager::Instance()->TCP_SERVER_CONNECT(); };
    auto& season = RankingSystemManager::Instance()->TimeAttackServerData;
    // The first round ends with the server closing the connection, the second with bytes that form
    // no packet. After both, the client has to drop the connection and open a new one.
    for (bool isSound : {true, false}) {
        StepUntil(game, isConnected);
        server.Accept();
        game.Frame();  // sends the login
        PacketBufferManager received;
        PacketData packet;
        // TCP delivers a stream, so the login may come in pieces; they are gathered until a whole
        // packet can be read. A count of 0 means the client has hung up.
        for (std::array<uint8_t, 2048> bytes; !received.Read(packet);) {
            size_t count = server.Read(bytes);
            ASSERT_GT(count, 0u);
            received.Write(std::span(bytes).first(count));
        }
        EXPECT_EQ(packet.PacketID, static_cast<int>(ePACKETID::LOGIN));

        // Emptied so that a value seen below can only come from this round's answer.
        season.reset();
        PKResLogin answer;
        answer.errorCode = ERROR_CODE::SUCCESS;
        answer.chaserServerInfo.emplace();
        server.Write(PacketToBytes::Make(ePACKETID::LOGIN, WritePacket(answer)));
        StepUntil(game, [&] { return season.has_value(); });
        // Lost, or given up because no frames come: the game connects again.
        if (isSound)
            server.Close();
        else
            server.Write(std::vector<uint8_t>(100, 0xFF));
        StepUntil(game, [&] { return !isConnected(); });
    }
    // Needs no Accept: the system completes the connection for a listening socket.
    StepUntil(game, isConnected);
    // Done by hand because `server` is declared after `game` and would otherwise be destroyed
    // first.
    game.app.reset();  // while a read is blocked
}
