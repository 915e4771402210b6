#include <gmock/gmock.h>

#include <set>

#include "items/inventory/DropEventManager.h"
#include "items/inventory/ItemsData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

TEST(DropEvents, TakeTheBonusItemOnlyWhenItIsOfNoMoreUse) {
    const int Over = 600010, OverAndToCome = 600007, OverAndRunning = 600008, ToCome = 600005;
    std::string table =
        "id,type,dropItemId,dropItemImg,dropRate,startTime,endTime,minCount,maxCount,plus_item\n";
    int id = 0;
    auto add = [&](const char* when, int bonus) {
        table += std::to_string(++id) + ",0,670001,x,0," + when + ",1,1," + std::to_string(bonus) + "\n";
    };
    const char* const past = "2026-12-01 00:00:00,2026-12-22 00:00:00";
    const char* const now = "2026-12-22 00:00:00,2026-12-24 00:00:00";
    const char* const future = "2026-12-25 00:00:00,2026-12-26 00:00:00";
    add(past, Over), add(past, OverAndToCome), add(future, OverAndToCome), add(past, OverAndRunning);
    add(now, OverAndRunning), add(future, ToCome), add(now, 0);
    Player player(Tables{{"DropEventTable", table}});
    ItemsData& items = *ItemsData::Instance();
    for (int item : {Over, OverAndToCome, OverAndRunning, ToCome})
        items.AcquireReward(item, 5, eItemLogResult::UNKNOWN, false, Caps::Ignore, true);
    auto left = [&] {
        std::set<int> held;
        for (int item : {Over, OverAndToCome, OverAndRunning, ToCome})
            if (items.HasItem(item)) held.insert(item);
        return held;
    };
    DropEventManager& drops = *DropEventManager::Instance();
    drops.Initialize();
    ASSERT_EQ(drops.mCurrentDropEvent.size(), 2u);
    EXPECT_EQ(drops.mCurrentDropEvent[0].id, 5);
    EXPECT_EQ(left(), (std::set{OverAndToCome, OverAndRunning, ToCome}));
    player.SetClock("2026-12-27 00:00:00");
    drops.GetCurrentDropEvent();
    EXPECT_THAT(drops.mCurrentDropEvent, testing::IsEmpty());
    EXPECT_THAT(left(), testing::IsEmpty());
}
