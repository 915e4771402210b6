/*
 * Answers PUT requests on the loopback address, in one of two ways. Outside window mode a server
 * in memory takes them; in window mode an httplib server listens on a free port in a thread of its
 * own. Doors holds either one, and its destructor returns only when that thread has ended, because
 * the thread uses the server inside it.
 */
#include "local/time/LocalDoor.h"

#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <filesystem>
#include <future>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/net/Http.h"

namespace Kazven {

struct LocalDoor::Doors {
    std::optional<engine::Http::MemoryServer> memory;
    httplib::Server http;
    int port = 0;
    std::future<bool> serving;  // ends with the server

    ~Doors();
    void CloseConnections() const;
};

// The server waits for whoever is connected, however long that takes, and keeps its sockets to itself.
void LocalDoor::Doors::CloseConnections() const {
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd", ignored)) {
        int socket = std::atoi(entry.path().filename().c_str());
        sockaddr_in own{};
        socklen_t size = sizeof own;
        // Accepted connections share the listening port as their own, while a client's end in this
        // process has it only as its peer and is left alone. Descriptors that are not sockets fail
        // in getsockname.
        bool isOurs = getsockname(socket, reinterpret_cast<sockaddr*>(&own), &size) == 0 &&
                      own.sin_family == AF_INET && ntohs(own.sin_port) == port;
        // Only shut down, not closed: the descriptor still belongs to the server.
        if (isOurs) shutdown(socket, SHUT_RDWR);
    }
}

LocalDoor::Doors::~Doors() {
    // No thread was started: the server is in memory, or no port was found.
    if (!serving.valid()) return;
    // A server that has just begun can't be stopped yet, and one may have ended by itself.
    for (bool stopped = false; serving.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready;) {
        if (!stopped && http.is_running()) {
            http.stop();
            stopped = true;
        }
        // Repeated in each pass, since another connection may have been accepted after the last
        // one.
        CloseConnections();
    }
}

LocalDoor::LocalDoor(const std::string& path, size_t longestQuestion, Answer answer)
    : doors_(std::make_unique<Doors>()) {
    if (engine::App::Current().Options().mode != engine::ShowMode::Window) {
        address_ = "http://127.0.0.1" + path;
        doors_->memory.emplace(address_, [answer = std::move(answer)](const engine::HttpRequest& request) {
            std::optional<engine::HttpAnswer> told;
            if (auto text = answer(request.body)) {
                told.emplace().status = 200;
                told->body = *text;
            }
            return told;
        });
        return;
    }
    httplib::Server& http = doors_->http;
    http.set_payload_max_length(longestQuestion);
    http.Put(path,
             [answer = std::move(answer)](const httplib::Request& request, httplib::Response& response) {
                 response.set_content(answer(request.body).value_or(""), "text/plain");
             });
    // Bound before the thread starts, because the address needs the port.
    int port = doors_->port = http.bind_to_any_port("127.0.0.1");
    if (port <= 0) {
        engine::Log::Error("LocalDoor", "there is no free port for " + path);
        return;
    }
    address_ = "http://127.0.0.1:" + std::to_string(port) + path;
    // The async policy matters: a deferred task would never become ready in the destructor's
    // wait_for, and its loop would not end.
    doors_->serving = std::async(std::launch::async, [&http] { return http.listen_after_bind(); });
}
// Defined here, where Doors is a complete type, as unique_ptr needs to delete it.
LocalDoor::~LocalDoor() = default;

}  // namespace Kazven
