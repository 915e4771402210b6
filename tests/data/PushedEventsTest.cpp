#include <gmock/gmock.h>

#include "data/profile/EventSystemManager.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/PostData.h"
#include "foundation/ServerClock.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

engine::Value Pushed(const char* startDate, const char* startTime, const char* endDate, const char* endTime,
                     int type = 2) {
    return engine::ValueMap{{"START_DATE", startDate}, {"START_TIME", startTime}, {"END_DATE", endDate},
                            {"END_TIME", endTime},     {"EVENT_TYPE", type},      {"ITEM_TKEY", "600003"},
                            {"ITEM_COUNT", 100},       {"POSTBOX_TITLE", "Gift"}, {"POSTBOX_DESC", ""}};
}

}  // namespace

TEST(PushedEvents, ComeOnceOrOnceADay) {
    Player player;
    EventSystemManager& events = *EventSystemManager::Instance();
    PlayerIds::Instance()->Fuid = "luna";
    auto forUsers = [](const char* users) {
        engine::ValueMap event = Pushed("", "00:00", "", "23:59").GetMap();
        event.Set("USER_LIST", users);
        return engine::Value(event);
    };
    events.ReadData("from noon", Pushed("", "12:00", "2026-12-30", "13:00"));
    events.ReadData("lunch", Pushed("", "12:00", "", "13:00", 7));
    events.ReadData("dated", Pushed("2026-12-22", "10:00", "2026-12-23", "18:00", 3));
    events.ReadData("unending", Pushed("2026-12-22", "10:00", "", "18:00"));  // never due
    events.ReadData("had", Pushed("2026-12-22", "00:00", "2026-12-30", "00:00"));
    events.ReadCompleteEvent("had", 1);
    events.ReadData("others", forUsers("sol;stella"));
    events.ReadData("nobody", forUsers(";"));
    EXPECT_ANY_THROW(events.ReadData("empty", engine::ValueMap{{"START_DATE", ""}}));

    struct Moment {
        const char* now;
        std::vector<std::string> due;
    };
    for (const Moment& moment : {
             Moment{"2026-12-22 09:59:59", {}},
             Moment{"2026-12-22 10:00:00", {"dated"}},
             Moment{"2026-12-22 13:00:59", {"from noon", "lunch"}},
             Moment{"2026-12-22 13:00:59", {}},
             Moment{"2026-12-23 11:59:59", {}},
             Moment{"2026-12-23 13:01:00", {"from noon"}},
         }) {
        player.SetClock(moment.now);
        std::vector<std::string> due;
        for (const Push& event : events.GetCurrentValidEvent(ServerClock::CURRENT_TICKS()))
            due.push_back(event.Key);
        events.DeliverDueEvents();
        EXPECT_EQ(due, moment.due) << moment.now;
    }
    std::vector<ePostRewardType> posts;
    for (const auto& post : PostData::Instance()->GetListPostBox()) posts.push_back(post->RewardType);
    using enum ePostRewardType;
    EXPECT_THAT(posts, testing::UnorderedElementsAre(Shop, Present, Present, Present));
}
