#include <gtest/gtest.h>

#include "data/profile/PostData.h"
#include "data/profile/UserData.h"
#include "engine/crypto/Crypto.h"
#include "engine/input/InputGates.h"
#include "local/cloud/LocalCloud.h"
#include "local/gameserver/CouponServer.h"
#include "online/gameserver/VirtualServerManager.h"
#include "support/Game.h"
#include "support/Player.h"
#include "ui/UIManager.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

std::string Pack(const std::string& json) { return engine::ToBase64(engine::Deflate(engine::AsBytes(json))); }

// The result of one code, and what it has put into the post box: "600003 100".
struct Redeemed {
    ePacketResult result;
    std::vector<std::string> posts;
};

Redeemed Redeem(World& game, const std::string& code, double seconds = 1) {
    std::optional<ePacketResult> result;
    VirtualServerManager::SendUseCoupon(code, [&](int, const engine::Value& data, ePacketResult told) {
        result = told;
        EXPECT_EQ(data["PACKET_RESULT"]["RESULT"], engine::Value(static_cast<int>(told)));
        EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches));
    });
    EXPECT_FALSE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches));
    game.Run(seconds);
    EXPECT_TRUE(result) << code;
    Redeemed redeemed{result.value_or(ePacketResult::INVALID_PACKET), {}};
    for (const auto& post : PostData::Instance()->GetListPostBox()) {
        redeemed.posts.push_back(post->RewardKey + " " + engine::Value(post->RewardCount).AsText());
        PostData::Instance()->RemovePost(*post);
    }
    return redeemed;
}

}  // namespace

TEST(Coupons, ReportWhateverComes) {
    Player game;
    engine::Get<LocalCloud>();
    CouponServer& server = engine::Get<CouponServer>();
    using enum ePacketResult;
    int number = 0;
    struct Case {
        std::optional<std::string> answer;
        ePacketResult result;
        std::vector<std::string> posts;
    };
    for (const Case& c : {
             Case{"eNqrVgpyDQ71CVGyMtABMsMdg1yUrKqVzAyAwFjJytDAoLYWAKy4CSU=", SUCCESS, {"600003 100"}},
             Case{"eNqrVgpyDQ71CVGyMqwFABdTA4c=", ALREADY_COUPON, {}},
             Case{"eNqrVgpyDQ71CVGyMqoFABdVA4g=", INVALID_COUPON, {}},
             Case{Pack(R"({"RESULT":5,"REWARD":{"600004":2.9,"600003":1}})"),
                  SUCCESS,
                  {"600004 2", "600003 1"}},
             Case{Pack(R"({"RESULT":0,"REWARD":{}})"), INVALID_COUPON, {}},
             Case{Pack("no JSON"), INVALID_COUPON, {}},
             Case{engine::ToBase64(engine::AsBytes("no zlib")), INVALID_COUPON, {}},
             Case{"no Base64!", INVALID_COUPON, {}},
             Case{"", INVALID_COUPON, {}},
             Case{std::nullopt, INVALID_COUPON, {}},
         }) {
        server.Answer(c.answer);
        Redeemed redeemed = Redeem(game, "CODE" + std::to_string(++number), c.answer ? 1 : 31);
        EXPECT_EQ(redeemed.result, c.result) << c.answer.value_or("silence");
        EXPECT_EQ(redeemed.posts, c.posts) << c.answer.value_or("silence");
    }
}

TEST(Coupons, PayOnceHoweverTheGameEnds) {
    Game game;
    game.SignIn();
    game.Enter();
    auto bells = [] {  // of the coupon
        return std::ranges::count(PostData::Instance()->GetListPostBox(), "600006", &Post::RewardKey);
    };
    auto redeem = [&game](const std::string& code) {
        std::optional<ePacketResult> result;
        VirtualServerManager::SendUseCoupon(
            code, [&result](int, const engine::Value&, ePacketResult told) { result = told; });
        game.Run(1);
        return result;
    };
    EXPECT_EQ(redeem("SUNRING"), ePacketResult::INVALID_COUPON);
    for (bool isStored : {false, true}) {
        if (!isStored) game.Cloud().SetConnected(false);
        EXPECT_EQ(redeem("MOONRING"), ePacketResult::SUCCESS);
        EXPECT_EQ(bells(), 1);
        game.Kill();
        game.Enter();
        EXPECT_EQ(bells(), isStored);
    }
    EXPECT_EQ(redeem("MOONRING"), ePacketResult::ALREADY_COUPON);
}

TEST(Coupons, MayBeTypedInSmallLettersBetweenBlanks) {
    Player game({}, "build/content");
    engine::Get<LocalCloud>();
    UserData::Instance()->ThisUser->UserUid = "first";
    UIManager::OpenCouponUI({});
    game.Run(0.5);
    game.Type("UICouponPopup/Code", " moonring\u3000");
    game.Tap("UICouponPopup/Ok");
    game.Run(1);
    EXPECT_EQ(PostData::Instance()->GetListPostBox().size(), 2u);
    EXPECT_FALSE(UIManager::ExistStackUI());
}
