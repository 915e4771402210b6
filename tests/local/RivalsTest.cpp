#include <gtest/gtest.h>

#include <algorithm>

#include "local/gameserver/Rivals.h"
#include "support/Player.h"

using namespace Kazven;

TEST(Rivals, ThereIsSomebodyToBeatOnEveryDay) {
    Player player;
    const std::vector<Rival> rivals = MakeRivals();
    // Of a run on the days 4, 10 and 30, half an hour a day.
    for (double damage : {3.5e9, 1.2e11, 1e16})
        for (int64_t season : {1, 2}) {
            auto isAhead = [&](const Rival& rival) { return rival.Damage(season) > damage; };
            auto ahead = std::ranges::count_if(rivals, isAhead);
            EXPECT_GT(ahead, 10) << damage;
            EXPECT_GT(static_cast<std::ptrdiff_t>(rivals.size()) - ahead, 10) << damage;
        }
}
