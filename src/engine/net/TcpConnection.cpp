/*
 * Builds blocking operations from a non-blocking socket, poll and an eventfd. Connect, Read and
 * Write try the system call first and go to WaitFor when it cannot finish at once. Close clears
 * `open` and signals the eventfd; since nobody reads that signal back, it ends present and later
 * waits alike. The loops then see `open` cleared and leave.
 */
#include "engine/net/TcpConnection.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cmath>
#include <cstring>
#include <mutex>

namespace engine {

// The socket never blocks by itself: who waits also waits for the signal that Close gives. The descriptor
// lives until the last thread has let go of the connection, so that no other file can take its number
// meanwhile.
struct TcpConnection::Socket {
    int file = -1;
    int closing = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    // True from a successful Connect until a failure, the end of the stream or Close.
    std::atomic<bool> open = false;
    std::mutex lock;
    std::string error;

    ~Socket() {
        if (file >= 0) ::close(file);
        if (closing >= 0) ::close(closing);
    }

    void Fail(const std::string& why) {
        open = false;
        std::lock_guard guard(lock);
        error = why;
    }

    // False when the connection is being closed, or the time is over.
    bool WaitFor(short events, int milliseconds = -1) {
        pollfd waits[]{{file, events, 0}, {closing, POLLIN, 0}};
        int ready;
        // A signal may interrupt poll before anything has happened, so it is asked again.
        do ready = ::poll(waits, 2, milliseconds);
        while (ready < 0 && errno == EINTR);
        // Closing wins even when the socket is ready as well.
        return ready > 0 && !waits[1].revents;
    }

    void Close() {
        // Cleared before the signal, so that a thread woken by it finds its loop condition false.
        open = false;
        ::eventfd_write(closing, 1);
        // The other side learns of it now.
        if (file >= 0) ::shutdown(file, SHUT_RDWR);
    }
};

TcpConnection::TcpConnection() : socket_(std::make_unique<Socket>()) {
    socket_->file = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
}
TcpConnection::~TcpConnection() = default;

bool TcpConnection::Connect(const std::string& ip, int port, double timeoutSeconds) {
    Socket& socket = *socket_;
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    // The range is checked on the int, because the cast above wraps: 65537 would have become port
    // 1.
    if (port <= 0 || port > 65535 || inet_pton(AF_INET, ip.c_str(), &address.sin_addr) != 1) {
        socket.Fail("not an address: " + ip + ":" + std::to_string(port));
        return false;
    }
    int error = 0;
    if (::connect(socket.file, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) error = errno;
    if (error == EINPROGRESS) {
        // Rounded up, so that 0.0004 seconds become 1 millisecond and not 0, which would not wait.
        if (!socket.WaitFor(POLLOUT, static_cast<int>(std::ceil(timeoutSeconds * 1000)))) {
            socket.Fail("no connection in time");
            return false;
        }
        // Writable means only that the attempt is over; SO_ERROR tells how, with 0 for success.
        socklen_t length = sizeof error;
        ::getsockopt(socket.file, SOL_SOCKET, SO_ERROR, &error, &length);
    }
    if (error) {
        socket.Fail(std::strerror(error));
        return false;
    }
    int sendAtOnce = 1;
    ::setsockopt(socket.file, IPPROTO_TCP, TCP_NODELAY, &sendAtOnce, sizeof sendAtOnce);
    socket.open = true;
    return true;
}

// `into` must have room: receiving into an empty span gives 0, which counts as the end of the
// stream here.
size_t TcpConnection::Read(std::span<uint8_t> into) {
    while (socket_->open) {
        ssize_t count = ::recv(socket_->file, into.data(), into.size(), 0);
        if (count > 0) return static_cast<size_t>(count);
        if (count == 0) break;
        // The result of WaitFor can be ignored, as the loop asks `open` again.
        if (errno == EAGAIN || errno == EINTR) {
            socket_->WaitFor(POLLIN);
            continue;
        }
        socket_->Fail(std::strerror(errno));
    }
    socket_->open = false;
    return 0;
}

bool TcpConnection::Write(std::span<const uint8_t> bytes) {
    while (socket_->open && !bytes.empty()) {
        // The kernel may take a part: of 1000 bytes with 600 taken, the next turn sends the other
        // 400. MSG_NOSIGNAL turns a broken connection into an error instead of a SIGPIPE.
        ssize_t count = ::send(socket_->file, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count >= 0)
            bytes = bytes.subspan(static_cast<size_t>(count));
        else if (errno == EAGAIN || errno == EINTR)
            socket_->WaitFor(POLLOUT);
        else
            socket_->Fail(std::strerror(errno));
    }
    // True means that the kernel has taken the bytes, not that the other side has them.
    return bytes.empty() && socket_->open;
}

void TcpConnection::Close() { socket_->Close(); }
bool TcpConnection::IsOpen() const { return socket_->open; }
std::string TcpConnection::Error() const {
    std::lock_guard guard(socket_->lock);
    return socket_->error;
}

}  // namespace engine
