/*
 * Sends requests through Http and checks what comes back from a TCP server on this machine, from a
 * server held in memory, or from none at all. Ask drives every request by running frames until its
 * task is done. A request that got no HTTP answer shows as status 0 with a reason in error.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/core/Time.h"
#include "engine/net/Http.h"
#include "support/TcpServer.h"
#include "support/World.h"

using namespace engine;

namespace {

HttpAnswer Ask(World& world, HttpRequest request) {
    auto task = Http::Send(std::move(request));
    task.Start();
    while (!task.IsDone()) world.Frame();
    return task.Result();
}

}  // namespace

TEST(Http, AsksAServerOnThisMachine) {
    World world;
    TcpServer server;
    std::string heard;
    std::thread answering([&] {
        server.Accept();
        std::array<uint8_t, 4096> buffer;
        // One Read may bring only part of the request, so this gathers until the body, which comes
        // last, is there; a count of 0 means that nothing more will come.
        while (!heard.ends_with("TIME")) {
            size_t count = server.Read(buffer);
            if (!count) break;
            heard.append(buffer.begin(), buffer.begin() + count);
        }
        std::string_view answer =
            "HTTP/1.1 404 Not Found\r\nDate: Thu, 01 Jan 2026 00:00:00 GMT\r\nContent-Length: 4\r\n\r\ngone";
        server.Write({reinterpret_cast<const uint8_t*>(answer.data()), answer.size()});
    });
    HttpRequest request{"PUT",
                        "http://127.0.0.1:" + std::to_string(server.Port) + "/time",
                        "TIME",
                        {{"Content-Type", "application/text"}}};
    HttpAnswer answer = Ask(world, request);
    // The answering thread writes to heard until it ends, so the checks on it have to wait for
    // this join.
    answering.join();
    EXPECT_TRUE(heard.starts_with("PUT /time HTTP/1.1\r\n")) << heard;
    EXPECT_NE(heard.find("Content-Type: application/text\r\n"), std::string::npos) << heard;
    EXPECT_EQ(answer.status, 404) << answer.error;
    EXPECT_EQ(answer.body, "gone");
    // Header names match whatever their case: the server wrote Date.
    EXPECT_EQ(answer.Header("date"), "Thu, 01 Jan 2026 00:00:00 GMT");
}

TEST(Http, SilentServerEndsInTheTimeout) {
    World world;
    TcpServer server;  // takes the connection and says nothing
    HttpAnswer answer = Ask(world, {"GET", "http://127.0.0.1:" + std::to_string(server.Port), "", {}, 0.05});
    EXPECT_EQ(answer.status, 0);
    EXPECT_EQ(answer.error, "no answer in time");
}

TEST(Http, PlainHttpStaysOnThisMachine) {
    World world;
    // A host that only begins with the loopback address, or an address that carries it before an
    // @, still means another machine. The error must not be the timeout's, so the refusal has to
    // come from somewhere other than a vain wait.
    for (const char* url : {"http://192.0.2.1/", "http://127.0.0.1.example/", "http://127.0.0.1@192.0.2.1/",
                            "file:///etc/hostname", ""}) {
        HttpAnswer answer = Ask(world, {"GET", url, "", {}, 0.5});
        EXPECT_EQ(answer.status, 0) << url;
        EXPECT_NE(answer.error, "no answer in time") << url;
    }
}

TEST(Http, MemoryServerAnswersInTheNextFrame) {
    World world;
    bool silent = false;
    Http::MemoryServer server("http://127.0.0.1:1/", [&](const std::string& question) {
        return silent ? std::nullopt : std::optional(question);
    });
    HttpRequest request{"PUT", "http://127.0.0.1:1/", "echo", {}, 10};
    uint64_t frame = Time::FrameCount();
    EXPECT_EQ(Ask(world, request).body, "echo");
    EXPECT_EQ(Time::FrameCount(), frame + 1);

    silent = true;
    double start = Time::RealSinceStart();
    EXPECT_EQ(Ask(world, request).error, "no answer in time");
    EXPECT_NEAR(Time::RealSinceStart() - start, 10, 0.1);
}
