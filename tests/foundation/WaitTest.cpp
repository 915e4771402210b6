#include <gtest/gtest.h>

#include "foundation/WaitForSecondsRealTimeOptimized.h"
#include "support/World.h"

namespace {

engine::Task<> CountSeconds(int& count) {
    Kazven::WaitForSecondsRealTimeOptimized second(1);
    while (true) {
        co_await second;
        ++count;
        second.RefreshTime();
    }
}

}  // namespace

TEST(WaitForSecondsRealTimeOptimized, IsWoundUpAgain) {
    World world;
    int count = 0;
    auto counting = CountSeconds(count).Start();
    for (int second = 0; second < 3; ++second) world.Frame(1);  // longer than engine time lets a frame be
    EXPECT_EQ(count, 3);
}
