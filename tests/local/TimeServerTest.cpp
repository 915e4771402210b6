#include <gtest/gtest.h>

#include <ctime>

#include "engine/core/Time.h"
#include "engine/net/Http.h"
#include "local/time/TimeServer.h"
#include "support/World.h"

using namespace Kazven;
using engine::DateTime;

namespace {

engine::HttpAnswer Ask(World& world) {
    engine::HttpRequest request{"PUT", engine::Get<TimeServer>().Address(), "TIME", {}, 10};
    auto task = engine::Http::Send(request);
    task.Start();
    while (!task.IsDone()) world.Frame(0.5);
    return task.Result();
}

}  // namespace

TEST(TimeServer, ClockGoesWithTheStepsAndOverRuns) {
    World world;
    engine::Get<TimeServer>().SetClock(*DateTime::Of(2026, 1, 1));
    world.Run(60);
    uint64_t frame = engine::Time::FrameCount();
    EXPECT_EQ(Ask(world).body, "639028224600000000");
    EXPECT_EQ(engine::Time::FrameCount(), frame + 1);

    engine::AppOptions options = world.app->Options();
    world.app.reset();
    world.app = std::make_unique<engine::App>(options);
    EXPECT_EQ(engine::Get<TimeServer>().Now().ToText(), "2026-01-01 00:01:00");

    engine::Get<TimeServer>().Answer("-1");
    EXPECT_EQ(Ask(world).body, "-1");
    engine::Get<TimeServer>().BeSilent();
    EXPECT_EQ(Ask(world).status, 0);
}

TEST(TimeServer, FollowsTheMachinesClockInAWindow) {
    World world;
    engine::AppOptions options = world.app->Options();
    options.mode = engine::ShowMode::Window;
    world.app.reset();
    world.app = std::make_unique<engine::App>(options);

    // 621355968000000000 ticks lie before 1970; Korea is 9 hours ahead.
    int64_t expected = 621355968000000000 + std::time(nullptr) * 10'000'000 + 324'000'000'000;
    EXPECT_NEAR(static_cast<double>(std::atoll(Ask(world).body.c_str()) - expected), 0, 10 * 10'000'000.0);
}
