#include <gmock/gmock.h>

#include "data/profile/PostData.h"
#include "engine/input/InputGates.h"
#include "local/attribution/LocalAttribution.h"
#include "local/store/LocalStore.h"
#include "progress/events/EventKinds.h"
#include "progress/events/TotalEventsData.h"
#include "support/Game.h"
#include "support/Holdings.h"

using namespace Kazven;
using Data::ItemsData;
using engine::Gate;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Diamonds = 810001;

struct Store : testing::Test {
    Game game;

    Store() {
        game.SignIn();
        game.Enter();
    }
    static LocalStore& Service() { return engine::Get<LocalStore>(); }
    static void Buy() { Items().Purchase(*Items().GetItemShopProduct(Diamonds), {}, false, 0); }
    static size_t Posts() {
        return static_cast<size_t>(std::ranges::count(PostKeys(), std::to_string(Diamonds)));
    }
    static std::vector<std::string> PostKeys() {
        std::vector<std::string> keys;
        for (const auto& post : Data::PostData::Instance()->GetListPostBox()) keys.push_back(post->RewardKey);
        return keys;
    }
    // Purchases that the store will report again.
    size_t Open() { return game.Cloud().Stored({"store", {"open"}}).GetMap().Size(); }
    size_t Receipts() { return game.Shard()["_purchase"][game.UserUid].GetMap().Size(); }
    static bool MayTouch() { return engine::Get<engine::InputGates>().IsOpen(Gate::Touches); }
};

}  // namespace

TEST_F(Store, APurchaseIsDeliveredStoredToldAndConfirmed) {
    Buy();
    EXPECT_FALSE(MayTouch());
    game.Run(1);
    EXPECT_TRUE(MayTouch());
    EXPECT_EQ(Posts(), 1u);
    EXPECT_EQ(Open(), 0u);
    const engine::ValueMap receipts = game.Shard()["_purchase"][game.UserUid].GetMap();
    ASSERT_EQ(receipts.Size(), 1u);
    EXPECT_EQ(receipts.begin()->second["ProductId"].GetText(), "810001");
    std::vector<std::string> told;
    for (const auto& event : engine::Get<LocalAttribution>().Events) told.push_back(event.token);
    EXPECT_THAT(told, ElementsAre("r3mqz8", "xk7hwe"));
}

TEST_F(Store, APassOpensTheSpecialRewardsOfItsEvent) {
    constexpr int MoonPass = 810017;
    auto isOpen = [](int step) {
        const auto& event = Data::TotalEventsData::Instance()->ingameEventDic.At("moon_pass");
        return dynamic_cast<const Data::kzIngameEvent_Pass&>(*event).IsBuySpecial(step);
    };
    EXPECT_FALSE(isOpen(1));
    Items().Purchase(*Items().GetItemShopProduct(MoonPass), {}, false, 0);
    game.Run(1);
    for (bool isAgain : {false, true}) {
        if (isAgain) {
            game.Restart();
            game.Enter();
        }
        EXPECT_TRUE(isOpen(1));
        EXPECT_FALSE(isOpen(2));
    }
}

TEST_F(Store, EveryEndLetsThePlayerGoOn) {
    for (EStoreEnd end : {EStoreEnd::Cancelled, EStoreEnd::Failed, EStoreEnd::PaidLater}) {
        SCOPED_TRACE(engine::EnumName(end));
        Service().End = end;
        Buy();
        game.Run(1);
        EXPECT_TRUE(MayTouch());
        EXPECT_EQ(game.Shows("PopupMessage"), end != EStoreEnd::PaidLater);
        EXPECT_EQ(Posts(), 0u);
        if (end != EStoreEnd::PaidLater) game.Tap("PopupMessage/Ok");
    }
    Service().PayDeferred();
    game.Run(1);
    EXPECT_EQ(Posts(), 1u);
    EXPECT_EQ(Open(), 0u);
}

TEST_F(Store, IsToldWhenTheReceiptIsStored) {
    game.ExpectErrors();
    game.Cloud().Fail({"shard0", {"_purchase"}});
    Buy();
    game.Run(0.5);
    EXPECT_EQ(Posts(), 1u);
    EXPECT_EQ(Open(), 1u);
    game.Run(2);
    EXPECT_EQ(Receipts(), 1u);
    EXPECT_EQ(Open(), 0u);
}

TEST_F(Store, WhatCouldNotBeStoredIsDeliveredOnceAfterAll) {
    game.ExpectErrors();
    game.Cloud().SetConnected(false);
    Buy();
    game.Run(2);
    EXPECT_EQ(Open(), 1u) << "the store may not forget it yet";
    game.Cloud().SetConnected(true);
    game.Run(10);
    EXPECT_EQ(Open(), 0u);
    EXPECT_EQ(Posts(), 1u);
    EXPECT_EQ(Receipts(), 1u);
}

// Nothing of the purchase was stored when the game was killed, or all but the confirmation.
TEST_F(Store, ReportsAgainWhatWasNotConfirmed) {
    for (bool isDelivered : {false, true}) {
        const char* transaction = isDelivered ? "T1" : "T2";
        game.Cloud().Write(
            {"store", {"open", transaction}},
            engine::ValueMap{
                {"sku", Items().GetItemShopProduct(Diamonds)->sku}, {"date", "2026-12-22"}, {"paid", true}});
        if (isDelivered) Items().purchaseresult(*Items().GetItemShopProduct(Diamonds), transaction, {});
        game.Run(1);
        size_t before = Posts();
        game.Restart();
        game.Enter();
        game.Run(10);
        EXPECT_EQ(Posts(), before + (isDelivered ? 0 : 1));
        EXPECT_EQ(Open(), 0u);
        EXPECT_EQ(Receipts(), isDelivered ? 2u : 1u);
    }
    // Killed between its receipt and the confirmation.
    game.Cloud().Write({"store", {"open", "T1", "sku"}}, Items().GetItemShopProduct(Diamonds)->sku);
    Service().PayDeferred();
    game.Run(2);
    EXPECT_EQ(Open(), 0u);
    EXPECT_EQ(Receipts(), 2u);
}

TEST_F(Store, TellsWhyNothingCanBeBought) {
    const Data::ItemShopProductInfo& product = *Items().GetItemShopProduct(Diamonds);
    Data::ItemShopProductInfo unknown = product;
    unknown.sku = "unknown";
    Items().Purchase(unknown, {}, false, 0);
    EXPECT_TRUE(MayTouch());
    EXPECT_TRUE(game.Shows("PopupMessage"));
}

// The windows of the services are touched while the game has blocked everything.
TEST_F(Store, AsksThePlayerInAWindowAboveTheGame) {
    engine::Get<DialogAudience>().IsThere = true;
    for (bool buys : {false, true}) {
        Buy();
        game.Run(0.5);
        EXPECT_FALSE(MayTouch());
        game.Tap(buys ? "StoreDialog/Buy" : "StoreDialog/Cancel");
        game.Run(1);
        EXPECT_EQ(Posts(), buys ? 1u : 0u);
        EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Back));
        if (!buys) game.Tap("PopupMessage/Ok");
    }
}
