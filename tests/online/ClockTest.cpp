#include <gtest/gtest.h>

#include "local/time/TimeServer.h"
#include "online/gameserver/ServerClock.h"
#include "support/World.h"

using namespace Kazven;
using engine::DateTime;

namespace {

struct ClockTest : testing::Test {
    World world;
    TimeServer& server = engine::Get<TimeServer>();
    ServerClock& clock = engine::Get<ServerClock>();

    void Begin() {
        clock.InitData(server.Address());
        world.Run(1);
    }
};

}  // namespace

TEST_F(ClockTest, TakesOnlyTimes) {
    for (auto [answer, taken] : {std::pair{"639028224000000000", true},
                                 {"-1", false},
                                 {"", false},
                                 {"soon", false},
                                 {"639028224000000000x", false},
                                 {"863999999999", false},
                                 {"9223372036854775807", false}}) {
        server.Answer(answer);
        Begin();
        EXPECT_EQ(clock.INIT_TIME, taken) << answer;
    }
}

TEST_F(ClockTest, GoesWithTheFramesAndAsksAfterLongOnes) {
    server.SetClock(*DateTime::Of(2026, 1, 1));
    Begin();
    auto behind = [&] { return (server.Now() - clock.Now()).TotalSeconds(); };
    EXPECT_NEAR(behind(), 0, 0.1);

    server.SetClock(server.Now() + engine::TimeSpan::Of(0, 1, 0, 0));  // the clock cannot know yet
    struct Step {
        double frame;
        bool asks;
    };
    for (auto [frame, asks] :
         {Step{9, false}, Step{9, false}, Step{9, false}, Step{4, true}, Step{9, false}, Step{11, true}}) {
        server.SetClock(clock.Now() + engine::TimeSpan::Of(0, 1, 0, 0));
        world.Frame(frame);
        world.Run(0.1);
        EXPECT_EQ(behind() < 60, asks) << frame;
    }
}
