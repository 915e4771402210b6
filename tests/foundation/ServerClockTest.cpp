#include <gtest/gtest.h>

#include "foundation/ServerClock.h"
#include "local/time/TimeServer.h"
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

// Set back over midnight, it would begin the day twice.
TEST_F(ClockTest, WaitsWhenAnAnswerWasLongOnItsWay) {
    server.SetClock(*DateTime::Of(2026, 1, 2));
    Begin();
    server.SetClock({server.Now().ticks - engine::TimeSpan::Of(0, 0, 0, 20).ticks});
    clock.AskNow();
    for (int frame = 0; frame < 300; ++frame) {
        DateTime before = clock.Now();
        world.Frame(0.1);
        ASSERT_GE(clock.Now().ticks, before.ticks);
    }
    EXPECT_NEAR((server.Now() - clock.Now()).TotalSeconds(), 0, 0.2);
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
