#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "online/gameserver/PacketFrames.h"

namespace Kazven {

// One end of a connection that carries packets; for the main thread, which never waits here. It is made once:
// when it has closed, a new one takes its place.
class PacketConnection {
public:
    // Packets. Taking more in one frame would stop the game; where more wait, nobody keeps up: it is closed.
    static constexpr int MostAFrame = 200, MostWaiting = 5000;

    enum class State { Connecting, Open, Closed };

    virtual ~PacketConnection() = default;
    virtual State GetState() const = 0;
    bool IsOpen() const { return GetState() == State::Open; }
    virtual void Send(Frame frame) = 0;
    // Takes the next packet that has arrived; false when there is none. Those that arrived before the end can
    // still be taken.
    virtual bool Receive(PacketData& packet) = 0;
    virtual void Close() = 0;

    // To a server, over TCP, with threads of its own that end with it.
    static std::unique_ptr<PacketConnection> Connect(const std::string& ip, int port);
    // Two ends that are joined in memory. What one sends, the other can receive at once.
    static std::pair<std::unique_ptr<PacketConnection>, std::unique_ptr<PacketConnection>> Join();
};

// How the game reaches its server.
struct GameServerSettings {
    int m_serverPort = 25999;
    std::string CouponAddress;  // where coupons are redeemed; empty: nowhere
    std::function<std::unique_ptr<PacketConnection>(const std::string& ip, int port)> Connect =
        PacketConnection::Connect;
};

GameServerSettings& GetGameServerSettings();

}  // namespace Kazven
