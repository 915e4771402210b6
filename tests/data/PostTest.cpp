#include <gmock/gmock.h>

#include "data/profile/AutoCoupon.h"
#include "data/profile/PostData.h"
#include "support/Holdings.h"
#include "support/Player.h"
#include "support/World.h"

using namespace Kazven;
using namespace Kazven::Data;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PostTest : testing::Test {
    World w;
    PostData* data = nullptr;

    void SetUp() override {
        w.SetClock("2026-01-05 09:00:00");
        data = PostData::Instance();
        w.Await(data->InitializeAsync());
    }
    static Value Record(const char* uid, const char* until = "2026-01-20", Value count = 1) {
        engine::ValueMap record{{"RewardCount", count},
                                {"DateToDelete", engine::DateTime::Parse(until)->ticks}};
        if (uid) record.Set("Uid", uid);
        return record;
    }
    void Load(const char* node, const Value& record) {
        data->LoadDataFromServer(EDataType::PostsData, node, record);
    }
    std::vector<std::string> Held() const {
        std::vector<std::string> held;
        for (const auto& post : data->GetListPostBox()) held.push_back(post->Uid);
        return held;
    }
    // Nodes that the next save deletes.
    std::vector<std::string> Deleted() const {
        std::vector<std::string> nodes;
        if (const auto* records = data->Remove_Dic.Find(EDataType::PostsData))
            for (const auto& post : *records) nodes.push_back(post->UID());
        return nodes;
    }
};

}  // namespace

TEST_F(PostTest, IsDeletedAtItsOwnNodeAfterTheClaim) {
    for (auto [node, uid, held] :
         {std::tuple{"7", "7", "7"}, {"typed-by-hand", "8", "8"}, {"9", nullptr, "9"}}) {
        Load(node, Record(uid));
        EXPECT_THAT(Held(), ElementsAre(held));
        data->RemovePost(*data->GetListPostBox().front());
        EXPECT_THAT(Deleted(), ElementsAre(node));
        data->ClearFresh();
    }
    data->RemovePost("unknown");
    data->RemovePost("9");
    EXPECT_THAT(data->HASH_DELETE_DB_DELIVERY, ElementsAre("7", "8", "9", "unknown"));
}

TEST_F(PostTest, ARepeatedOrExpiredPostGoesAndTheHeldOneStays) {
    Load("a", Record("7"));
    Load("b", Record("7"));
    Load("c", Record("8", "2026-01-05"));
    Load("d", Record("9", "2026-01-20", -5));
    Load("e", Record("10", "2026-01-20", std::numeric_limits<double>::infinity()));
    Load("f", "no record");
    data->PushPostBox("Title", "Text", ePostRewardType::Present, "600003", std::nan(""), false);
    EXPECT_THAT(Held(), ElementsAre("7"));
    EXPECT_THAT(Deleted(), ElementsAre("b", "c"));

    data->ClearFresh();
    Load("a", Record("7"));  // told again by a listener
    data->PushPostBox(Post::Read("a", Record("7")));
    EXPECT_THAT(Deleted(), IsEmpty());
    EXPECT_TRUE(data->Modifiyer_Dic.Empty());
    data->PushPostBox(Post::Read("f", Record("7")));
    EXPECT_THAT(Deleted(), ElementsAre("f"));
}

TEST_F(PostTest, ListsWhatExpiresFirstAndThrowsAwayWhatHas) {
    Load("1", Record("late", "2026-01-20"));
    Load("2", Record("soon", "2026-01-06"));
    data->PushPostBox("Title", "Text", ePostRewardType::Present, "600003", 10, false);
    auto posts = data->GetListPostBox();
    ASSERT_EQ(posts.size(), 3u);
    EXPECT_EQ(posts[0]->Uid, "soon");
    EXPECT_EQ(engine::DateTime{posts[1]->DateToDelete}.Date().ToText(), "2026-01-19 00:00:00");

    w.SetClock("2026-01-06");
    EXPECT_EQ(Held().size(), 3u);  // until this very moment
    EXPECT_TRUE(data->RefreshPost());
    EXPECT_FALSE(data->RefreshPost());
    EXPECT_EQ(Held().size(), 2u);
}

// Each post pays once, or stays with what it holds.
TEST(Posts, PayByTheirKind) {
    Player player;
    PostData& posts = *PostData::Instance();
    constexpr int Diamond = ItemsData::ITEM_ID_DIAMOND, Box = 640002;
    using enum ePostRewardType;
    struct Case {
        ePostRewardType type;
        int key;
        const char* until;
        bool single, all;  // what claims it
        int diamonds;
    };
    for (const Case& c : {Case{Present, Diamond, "2027-01-01", true, true, 5},
                          Case{TimeEvent, Diamond, "2027-01-01", true, true, 5},
                          Case{Attend, Diamond, "2027-01-01", true, true, 5},
                          Case{Present, Diamond, "2026-12-22", false, false, 5},
                          Case{Present, 999999, "2027-01-01", false, false, 0},
                          Case{RelicRankBox, Box, "2027-01-01", true, false, 0},
                          Case{PurchaseReward, 810001, "2027-01-01", true, false, 300},
                          Case{Shop, 810001, "2027-01-01", true, false, 300},
                          Case{PurchaseReward, 999999, "2027-01-01", false, false, 0}})
        for (bool all : {false, true}) {
            SCOPED_TRACE(engine::EnumName(c.type) + " " + std::to_string(c.key) +
                         (all ? " with all" : " alone"));
            posts.m_dicPostInstance.Clear();
            Have(Diamond, 0);
            auto post = std::make_shared<Post>();
            post->Uid = "1";
            post->RewardType = c.type;
            post->RewardKey = std::to_string(c.key);
            post->RewardCount = 5;
            post->DateToDelete = engine::DateTime::Parse(c.until)->ticks;
            posts.m_dicPostInstance.Add(post->Uid, post);
            all ? posts.ClaimAll() : posts.Claim(*post);
            bool isPaid = all ? c.all : c.single;
            EXPECT_EQ(posts.m_dicPostInstance.Empty(), isPaid);
            EXPECT_EQ(Count(Diamond), isPaid ? c.diamonds : 0);
            EXPECT_EQ(Count(Box), 0) << "boxes come open";
        }
}

TEST(AutoCoupon, WithoutAUserItCannotBeUsed) {
    AutoCoupon coupon;
    coupon.Parse({{"USER_UUID", ""}});
    EXPECT_FALSE(coupon.IsUsedCoupon());
    coupon.Parse({{"COUPON_NUMBER", "A"}});
    EXPECT_TRUE(coupon.IsUsedCoupon());
}
