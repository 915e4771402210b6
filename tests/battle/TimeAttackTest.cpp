#include <gtest/gtest.h>

#include "battle/directors/kzGameDirector_TimeAttack.h"
#include "data/stages/StagesData.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Finger.h"
#include "items/inventory/ItemsData.h"
#include "local/cloud/LocalCloud.h"
#include "local/time/TimeServer.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/PacketConnection.h"
#include "online/gameserver/PacketFields.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/RankingSystemManager.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;
using Data::ItemsData;

namespace {

class TimeAttack : public testing::Test {
protected:
    void Start() {
        ASSERT_TRUE(battle.game->StartStage(EStageType::TimeAttack, {.info = &row}));
        for (int frame = 0; frame < 1200 && !battle.game->CheckStartStage(); ++frame) battle.Frame();
        ASSERT_FALSE(battle.monsters->Empty());
        battle.game->SetDragonFiringAll(false);
        battle.Run(1);
    }

    Battle battle;
    const Data::TimeAttackStageInfo& row = *Data::StagesData::Instance()->timeAttackStageList.front();
};

// However hard it is hit, the boss stands, and every point counts until the time is over.
TEST_F(TimeAttack, CountsWhatItsBossTakes) {
    Start();
    auto& director = dynamic_cast<kzGameDirector_TimeAttack&>(*battle.game->RefCurrentDirector);
    CharacterBehaviour& boss = *battle.monsters->MonsterBhList.front();
    double before = director.TotalDamage();
    for (int i = 0; i < 3; ++i)
        boss.RefDamageable->TakeDamageFromBuff(boss.Hp() * 2, battle.party->CurrentWitch.get(), 0, false);
    EXPECT_NEAR((director.TotalDamage() - before) / static_cast<double>(boss.Hp()), 6, 0.001);
    EXPECT_FALSE(boss.Dead);
    EXPECT_EQ(boss.RefDamageable->HpRatio(), 1);

    director.LapTime = row.LIMIT_TIME() + 1;
    battle.Frame();
    double score = director.TotalDamage();
    boss.RefDamageable->TakeDamageFromBuff(boss.Hp(), battle.party->CurrentWitch.get(), 0, false);
    EXPECT_EQ(director.TotalDamage(), score);
}

// Only a score that the server has taken costs a ticket and is rewarded, and the player can always go on.
TEST_F(TimeAttack, PaysForAcceptedScores) {
    using Body = std::vector<uint8_t>;
    std::unique_ptr<PacketConnection> server;
    KazvenFirebase::Instance()->_gatewayInfo.emplace().contentsServer = "server";
    KazvenFirebase::Instance()->DB_Connect = true;
    engine::Get<LocalCloud>();
    engine::Get<ServerClock>().InitData(engine::Get<TimeServer>().Address());
    GetGameServerSettings().Connect = [&server](const std::string&, int) {
        auto [ours, theirs] = PacketConnection::Join();
        server = std::move(theirs);
        return std::move(ours);
    };
    VirtualServerManager::Instance()->Initialize();
    battle.Run(3);  // until it is connected

    auto code = [](ERROR_CODE error) { return WritePacket(PKResBase{0, error}); };
    auto& season = RankingSystemManager::Instance()->TimeAttackServerData;
    ItemsData& items = *ItemsData::Instance();
    items.AddItem(ItemsData::ITEM_ID_TIMEATTACK_TICKET, 99, eItemLogResult::UNKNOWN, false);
    struct Case {
        const char* name;
        std::optional<Body> answer;
        std::function<void()> meanwhile;  // during the fight
        bool isPaid;
    } cases[] = {
        {"accepted", code(ERROR_CODE::SUCCESS), [] {}, true},
        {"of another season", code(ERROR_CODE::INVALID_SEASON_INDEX), [] {}, false},
        {"of nobody", code(ERROR_CODE::INVALID_USER_INFO), [] {}, false},
        {"a new kind of refusal", code(static_cast<ERROR_CODE>(9999)), [] {}, false},
        {"unreadable", Body{0xc1, 0}, [] {}, false},
        {"no answer", {}, [] {}, false},
        {"the season has ended", code(ERROR_CODE::SUCCESS), [&] { season->chaserState = EChaserState::NONE; },
         false},
        {"a new season has begun", code(ERROR_CODE::SUCCESS), [&] { ++season->seasonIndex; }, false},
        {"the season is not known any more", code(ERROR_CODE::SUCCESS), [&] { season.reset(); }, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        season.emplace().chaserState = EChaserState::ING;
        season->seasonIndex = 7;
        Start();
        double tickets = items.GetItemCount(ItemsData::ITEM_ID_TIMEATTACK_TICKET);
        double held = items.GetItemCount(row.ClearRewardArray.front().id);
        each.meanwhile();
        battle.game->RefCurrentDirector->LapTime = row.LIMIT_TIME() + 1;
        const char* screen = each.isPaid ? "UIContentsResult_TimeAttack" : "UIContentsFail_TimeAttackError";
        for (int frame = 0; frame < 20 * 60 && !engine::Finger::Find(screen); ++frame) {
            battle.Frame();
            for (PacketData request; server && server->Receive(request);) {
                auto kind = static_cast<ePACKETID>(request.PacketID);
                const auto& answer = kind == ePACKETID::RANKING_SCORE_UPDATE ? each.answer : Body{};
                if (answer) server->Send(PacketToBytes::Make(kind, *answer));
            }
        }
        EXPECT_TRUE(engine::Finger::Find(screen));
        EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches));
        EXPECT_EQ(tickets - items.GetItemCount(ItemsData::ITEM_ID_TIMEATTACK_TICKET), each.isPaid);
        EXPECT_EQ(items.GetItemCount(row.ClearRewardArray.front().id) > held, each.isPaid);
    }
}

}  // namespace
