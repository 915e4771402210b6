#include <gtest/gtest.h>

#include <array>
#include <numeric>
#include <thread>
#include <vector>

#include "engine/net/TcpConnection.h"

using namespace engine;

TEST(TcpConnection, BlockedReadIsWokenByEitherSide) {
    TcpListener listener;
    for (bool ownSide : {true, false}) {
        auto client = std::make_shared<TcpConnection>();
        ASSERT_TRUE(client->Connect("127.0.0.1", listener.Port(), 5)) << client->Error();
        auto server = listener.Accept();
        std::array<uint8_t, 1> ready;
        size_t count = 1;
        std::thread reader([&] {
            client->Write(std::array<uint8_t, 1>{});
            std::array<uint8_t, 16> buffer;
            count = client->Read(buffer);
        });
        server->Read(ready);
        (ownSide ? client : server)->Close();
        reader.join();
        EXPECT_EQ(count, 0u);
        EXPECT_FALSE(client->IsOpen());
    }
}

TEST(TcpConnection, MoreThanTheSystemBuffersArrivesWhole) {
    TcpListener listener;
    TcpConnection client;
    ASSERT_TRUE(client.Connect("127.0.0.1", listener.Port(), 5));
    auto server = listener.Accept();
    std::vector<uint8_t> sent(8 << 20), received;
    std::iota(sent.begin(), sent.end(), uint8_t{0});
    std::thread writer([&] {
        EXPECT_TRUE(client.Write(sent));
        client.Close();
    });
    std::array<uint8_t, 2048> buffer;
    while (size_t count = server->Read(buffer))
        received.insert(received.end(), buffer.begin(), buffer.begin() + count);
    writer.join();
    EXPECT_TRUE(received == sent);
}

TEST(TcpConnection, FailureToConnectSaysWhy) {
    int closedPort = TcpListener().Port();
    for (const char* ip : {"127.0.0.1", "somewhere", ""}) {
        TcpConnection client;
        EXPECT_FALSE(client.Connect(ip, closedPort, 5));
        EXPECT_NE(client.Error(), "") << ip;
    }
}
