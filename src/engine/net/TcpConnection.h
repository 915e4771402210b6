#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace engine {

// A TCP connection for use by threads of its own: its operations block, and Close, from any thread, wakes
// them all. Each thread holds it by shared pointer. A connection is made once: after an error or Close a new
// object takes its place.
class TcpConnection {
public:
    TcpConnection();
    ~TcpConnection();
    TcpConnection(const TcpConnection&) = delete;
    TcpConnection& operator=(const TcpConnection&) = delete;

    // Numeric IPv4 address, no name look-up. False when it fails; Error says why.
    bool Connect(const std::string& ip, int port, double timeoutSeconds);
    // Waits for bytes and gives how many came; 0 when either side has closed or the connection failed.
    size_t Read(std::span<uint8_t> into);
    // Sends all of it. False when either side has closed or the connection failed.
    bool Write(std::span<const uint8_t> bytes);
    void Close();
    bool IsOpen() const;
    std::string Error() const;  // of the last failure; empty when there was none

private:
    struct Socket;
    std::unique_ptr<Socket> socket_;
};

}  // namespace engine
