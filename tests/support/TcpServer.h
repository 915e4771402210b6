#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>
#include <span>

// A server at a free port of 127.0.0.1, for one client after the other. Everything here waits.
class TcpServer {
public:
    TcpServer() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        if (::bind(door_, plain, length) == 0 && ::listen(door_, 1) == 0 &&
            ::getsockname(door_, plain, &length) == 0)
            Port = ntohs(address.sin_port);
    }
    ~TcpServer() {
        Close();
        ::close(door_);
    }
    TcpServer(const TcpServer&) = delete;
    TcpServer& operator=(const TcpServer&) = delete;

    int Port = 0;

    void Accept() {
        Close();
        client_ = ::accept(door_, nullptr, nullptr);
    }
    // How many bytes came; 0 when the client has closed.
    size_t Read(std::span<uint8_t> into) {
        ssize_t count = ::recv(client_, into.data(), into.size(), 0);
        return count > 0 ? static_cast<size_t>(count) : 0;
    }
    void Write(std::span<const uint8_t> bytes) { ::send(client_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    void Close() {
        if (client_ >= 0) ::close(client_);
        client_ = -1;
    }

private:
    int door_ = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0), client_ = -1;
};
