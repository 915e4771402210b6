/*
 * Runs TcpConnection against a server on this machine, with a second thread where one side would
 * otherwise block the other, and checks closing, large transfers and failed connects.
 */
#include <gtest/gtest.h>

#include <array>
#include <numeric>
#include <thread>
#include <vector>

#include "engine/net/TcpConnection.h"
#include "support/TcpServer.h"

using namespace engine;

TEST(TcpConnection, BlockedReadIsWokenByEitherSide) {
    TcpServer server;
    for (bool ownSide : {true, false}) {
        auto client = std::make_shared<TcpConnection>();
        ASSERT_TRUE(client->Connect("127.0.0.1", server.Port, 5)) << client->Error();
        server.Accept();
        std::array<uint8_t, 1> ready;
        size_t count = 1;
        std::thread reader([&] {
            // This byte tells the main thread that the reader is running and about to read, so the
            // closing below does not come too early.
            client->Write(std::array<uint8_t, 1>{});
            std::array<uint8_t, 16> buffer;
            count = client->Read(buffer);
        });
        server.Read(ready);
        if (ownSide)
            client->Close();
        else
            server.Close();
        reader.join();
        EXPECT_EQ(count, 0u);
        EXPECT_FALSE(client->IsOpen());
    }
}

TEST(TcpConnection, MoreThanTheSystemBuffersArrivesWhole) {
    TcpServer server;
    TcpConnection client;
    ASSERT_TRUE(client.Connect("127.0.0.1", server.Port, 5));
    server.Accept();
    std::vector<uint8_t> sent(8 << 20), received;
    std::iota(sent.begin(), sent.end(), uint8_t{0});
    // Write has to wait for the reading below once the system's buffers are full; on one thread
    // the two would wait for each other for ever. Close then ends the loop with a Read of 0.
    std::thread writer([&] {
        EXPECT_TRUE(client.Write(sent));
        client.Close();
    });
    std::array<uint8_t, 2048> buffer;
    while (size_t count = server.Read(buffer))
        received.insert(received.end(), buffer.begin(), buffer.begin() + count);
    writer.join();
    EXPECT_TRUE(received == sent);
}

TEST(TcpConnection, FailureToConnectSaysWhy) {
    // The temporary server is gone after this statement, which leaves a port where nothing
    // listens.
    int closedPort = TcpServer().Port;
    for (const char* ip : {"127.0.0.1", "somewhere", ""}) {
        TcpConnection client;
        EXPECT_FALSE(client.Connect(ip, closedPort, 5));
        EXPECT_NE(client.Error(), "") << ip;
    }
}
