#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace engine {

// A TCP connection for use by threads of its own: every operation may block, and Close, from any thread,
// wakes them all. Hold it by shared pointer in each thread. An error is a failure of the connection; there is
// nothing left to do with it but to close it and make a new one.
class TcpConnection {
public:
    // Numeric IPv4 address, no name look-up. Nothing when it fails; `error` says why.
    static std::shared_ptr<TcpConnection> Connect(const std::string& ip, int port, double timeoutSeconds,
                                                  std::string* error = nullptr);
    ~TcpConnection();
    TcpConnection(const TcpConnection&) = delete;
    TcpConnection& operator=(const TcpConnection&) = delete;

    // Waits for bytes and gives how many came; 0 when either side has closed or the connection failed.
    size_t Read(std::span<uint8_t> into);
    // Sends all of it. False when either side has closed or the connection failed.
    bool Write(std::span<const uint8_t> bytes);
    void Close();
    bool IsOpen() const;

private:
    friend class TcpListener;
    struct Socket;
    explicit TcpConnection(std::unique_ptr<Socket> socket);
    std::unique_ptr<Socket> socket_;
};

// Accepts connections on 127.0.0.1: for services that run on this machine.
class TcpListener {
public:
    explicit TcpListener(int port = 0);  // 0: any free one
    ~TcpListener();

    int Port() const { return port_; }        // 0 when it could not be opened
    std::shared_ptr<TcpConnection> Accept();  // waits; nothing after Close
    void Close();

private:
    std::unique_ptr<TcpConnection::Socket> socket_;
    int port_ = 0;
};

}  // namespace engine
