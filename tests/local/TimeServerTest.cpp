#include <sys/socket.h>

#include <thread>

#include "engine/core/Time.h"
#include "engine/net/Http.h"
#include "engine/net/TcpConnection.h"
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

namespace {

void OpenWindow(World& world) {
    engine::AppOptions options = world.app->Options();
    options.mode = engine::ShowMode::Window;
    world.app.reset();
    world.app = std::make_unique<engine::App>(options);
}

}  // namespace

TEST(TimeServer, LetsTheGameEndWhateverIsConnected) {
    World world;
    OpenWindow(world);
    const std::string& address = engine::Get<TimeServer>().Address();
    engine::TcpConnection slow;
    ASSERT_TRUE(slow.Connect("127.0.0.1", std::stoi(address.substr(address.rfind(':') + 1)), 5));
    EXPECT_EQ(Ask(world).status, 200) << "by now both are connected";
    bool cut = false;
    std::thread sender([&] {
        const uint8_t letter = 'a';
        for (int sent = 0; sent < 200 && !cut; ++sent) {
            cut = !slow.Write({&letter, 1});
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        slow.Close();
    });
    world.app.reset();
    sender.join();
    EXPECT_TRUE(cut);
}

TEST(TimeServer, LetsTheGameEndAfterAFailedAccept) {
    World world;
    OpenWindow(world);
    engine::Get<TimeServer>();
    auto wait = [] { std::this_thread::sleep_for(std::chrono::milliseconds(100)); };
    wait();  // until it accepts
    for (int socket = 3; socket < 256; ++socket) {
        int accepts = 0;
        socklen_t size = sizeof accepts;
        if (getsockopt(socket, SOL_SOCKET, SO_ACCEPTCONN, &accepts, &size) == 0 && accepts)
            shutdown(socket, SHUT_RDWR);
    }
    wait();  // until its thread has ended
    world.app.reset();
}

TEST(TimeServer, AnswersOverASocketInAWindow) {
    World world;
    OpenWindow(world);

    // 621355968000000000 ticks lie before 1970; Korea is 9 hours ahead.
    int64_t expected = 621355968000000000 + std::time(nullptr) * 10'000'000 + 324'000'000'000;
    engine::HttpAnswer answer = Ask(world);
    EXPECT_EQ(answer.status, 200) << answer.error;
    EXPECT_NEAR(static_cast<double>(std::atoll(answer.body.c_str()) - expected), 0, 10 * 10'000'000.0);
}
