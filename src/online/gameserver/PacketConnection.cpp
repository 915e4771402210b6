#include "online/gameserver/PacketConnection.h"

#include <array>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/core/Log.h"
#include "engine/net/TcpConnection.h"

namespace Kazven {

namespace {

constexpr double ConnectTimeout = 10;  // seconds

// One thread connects and reads, the other writes. Both end when the connection closes.
class SocketConnection final : public PacketConnection {
public:
    SocketConnection(const std::string& ip, int port) : socket_(std::make_shared<engine::TcpConnection>()) {
        sender_ = std::thread([this] { SendFrames(); });
        reader_ = std::thread([this, ip, port] {
            if (!socket_->Connect(ip, port, ConnectTimeout)) return Enter(State::Closed);
            Enter(State::Open);
            ReadPackets();
        });
    }
    ~SocketConnection() override {
        SocketConnection::Close();
        reader_.join();
        sender_.join();
    }

    State GetState() const override {
        std::lock_guard guard(lock_);
        return state_;
    }
    void Send(Frame frame) override {
        std::lock_guard guard(lock_);
        toSend_.push_back(std::move(frame));
        changed_.notify_all();
    }
    bool Receive(PacketData& packet) override {
        std::lock_guard guard(lock_);
        if (received_.empty()) return false;
        packet = std::move(received_.front());
        received_.pop_front();
        return true;
    }
    void Close() override {
        socket_->Close();
        Enter(State::Closed);
    }

private:
    // A closed connection stays closed.
    void Enter(State state) {
        std::lock_guard guard(lock_);
        if (state_ != State::Closed) state_ = state;
        changed_.notify_all();
    }

    void ReadPackets() {
        PacketBufferManager buffer;
        std::array<uint8_t, PacketBufferManager::MaxPacketSize> read;
        while (size_t count = socket_->Read(read)) {
            bool hasRoom = buffer.Write(std::span(read).first(count));
            size_t waiting = 0;
            for (PacketData packet; buffer.Read(packet);) {
                std::lock_guard guard(lock_);
                received_.push_back(std::move(packet));
                waiting = received_.size();
            }
            if (hasRoom && !buffer.IsBroken() && waiting <= MostWaiting) continue;
            engine::Log::Warn("PacketConnection", "no frames, or a flood of them; the connection is closed");
            break;
        }
        Close();
    }

    void SendFrames() {
        std::unique_lock guard(lock_);
        while (true) {
            changed_.wait(guard, [this] {
                return state_ == State::Closed || (state_ == State::Open && !toSend_.empty());
            });
            if (state_ == State::Closed) return;
            Frame frame = std::move(toSend_.front());
            toSend_.pop_front();
            guard.unlock();
            bool sent = socket_->Write(frame);
            if (!sent) Close();
            guard.lock();
        }
    }

    std::shared_ptr<engine::TcpConnection> socket_;
    mutable std::mutex lock_;
    std::condition_variable changed_;
    State state_ = State::Connecting;
    std::deque<Frame> toSend_;
    std::deque<PacketData> received_;
    std::thread reader_, sender_;
};

class JoinedConnection final : public PacketConnection {
public:
    // One direction.
    struct Line {
        PacketBufferManager buffer;
        bool closed = false;
    };
    JoinedConnection(std::shared_ptr<Line> in, std::shared_ptr<Line> out)
        : in_(std::move(in)), out_(std::move(out)) {}
    ~JoinedConnection() override { JoinedConnection::Close(); }

    State GetState() const override { return in_->closed ? State::Closed : State::Open; }
    void Send(Frame frame) override {
        if (!out_->closed && !out_->buffer.Write(frame)) Close();
    }
    bool Receive(PacketData& packet) override {
        bool read = in_->buffer.Read(packet);
        if (in_->buffer.IsBroken()) Close();
        return read;
    }
    void Close() override { in_->closed = out_->closed = true; }

private:
    std::shared_ptr<Line> in_, out_;
};

}  // namespace

std::unique_ptr<PacketConnection> PacketConnection::Connect(const std::string& ip, int port) {
    return std::make_unique<SocketConnection>(ip, port);
}
std::pair<std::unique_ptr<PacketConnection>, std::unique_ptr<PacketConnection>> PacketConnection::Join() {
    auto there = std::make_shared<JoinedConnection::Line>(),
         back = std::make_shared<JoinedConnection::Line>();
    return {std::make_unique<JoinedConnection>(there, back), std::make_unique<JoinedConnection>(back, there)};
}

GameServerSettings& GetGameServerSettings() {
    static GameServerSettings settings;
    return settings;
}

}  // namespace Kazven
