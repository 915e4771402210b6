#include "local/time/TimeServer.h"

#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <chrono>
#include <cmath>
#include <filesystem>
#include <future>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/net/Http.h"

namespace Kazven {

using engine::DateTime;
using engine::TimeSpan;

namespace {

constexpr TimeSpan Korea = TimeSpan::Of(0, 9, 0, 0);  // ahead of UTC

bool InRealTime() { return engine::App::Current().Options().mode == engine::ShowMode::Window; }

DateTime MachineTime() {
    using namespace std::chrono;
    auto now = duration_cast<duration<int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>>(
        system_clock::now().time_since_epoch());
    return DateTime::FromUnixSeconds(0) + TimeSpan{now.count()} + Korea;
}

// What drives the clock: the machine's time, or the steps of the run.
int64_t PassedTicks() {
    if (InRealTime()) return MachineTime().ticks;
    return std::llround(engine::Time::RealSinceStart() * static_cast<double>(TimeSpan::TicksPerSecond));
}

// Where runs with a seed keep the time at their end, so that the next one in the same data folder goes on
// from there.
std::filesystem::path ClockFile() {
    const auto& options = engine::App::Current().Options();
    return InRealTime() || !options.seed || options.data.empty() ? "" : options.data / "time-server";
}

DateTime FirstTime() {
    if (InRealTime() || !engine::App::Current().Options().seed) return MachineTime();
    if (auto last = engine::ReadFile(ClockFile()))
        if (auto time = DateTime::Parse(*last)) return *time;
    return *DateTime::Of(2026, 1, 5, 9);
}

}  // namespace

struct TimeServer::Doors {
    std::optional<engine::Http::MemoryServer> memory;
    httplib::Server http;
    int port = 0;
    std::future<bool> serving;  // ends with the server

    ~Doors();
    void CloseConnections() const;
};

// The server waits for whoever is connected, however long that takes, and keeps its sockets to itself.
void TimeServer::Doors::CloseConnections() const {
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd", ignored)) {
        int socket = std::atoi(entry.path().filename().c_str());
        sockaddr_in own{};
        socklen_t size = sizeof own;
        bool isOurs = getsockname(socket, reinterpret_cast<sockaddr*>(&own), &size) == 0 &&
                      own.sin_family == AF_INET && ntohs(own.sin_port) == port;
        if (isOurs) shutdown(socket, SHUT_RDWR);
    }
}

TimeServer::Doors::~Doors() {
    if (!serving.valid()) return;
    // A server that has just begun can't be stopped yet, and one may have ended by itself.
    for (bool stopped = false; serving.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready;) {
        if (!stopped && http.is_running()) {
            http.stop();
            stopped = true;
        }
        CloseConnections();
    }
}

TimeServer::TimeServer() : doors_(std::make_unique<Doors>()) {
    SetClock(FirstTime());
    if (!InRealTime()) {
        address_ = "http://127.0.0.1/time";
        doors_->memory.emplace(address_, [this](const engine::HttpRequest& request) {
            std::optional<engine::HttpAnswer> answer;
            if (auto text = AnswerTo(request.body)) {
                answer.emplace().status = 200;
                answer->body = *text;
            }
            return answer;
        });
        return;
    }
    httplib::Server& http = doors_->http;
    http.set_payload_max_length(64);
    http.Put("/time", [this](const httplib::Request& request, httplib::Response& response) {
        response.set_content(AnswerTo(request.body).value_or(""), "text/plain");
    });
    int port = doors_->port = http.bind_to_any_port("127.0.0.1");
    if (port <= 0) {
        engine::Log::Error("TimeServer", "there is no free port");
        return;
    }
    address_ = "http://127.0.0.1:" + std::to_string(port) + "/time";
    doors_->serving = std::async(std::launch::async, [&http] { return http.listen_after_bind(); });
}
TimeServer::~TimeServer() = default;

void TimeServer::Quit() {
    if (auto file = ClockFile(); !file.empty()) engine::WriteFileSafely(file, Now().ToText());
}

std::optional<std::string> TimeServer::AnswerTo(const std::string& question) const {
    std::lock_guard guard(lock_);
    if (silent_) return std::nullopt;
    if (fixedAnswer_) return fixedAnswer_;
    return question == "TIME" ? std::to_string(PassedTicks() + ahead_) : "";
}

DateTime TimeServer::Now() const {
    std::lock_guard guard(lock_);
    return {PassedTicks() + ahead_};
}

void TimeServer::SetClock(DateTime now) {
    std::lock_guard guard(lock_);
    ahead_ = now.ticks - PassedTicks();
}
void TimeServer::Answer(std::string text) {
    std::lock_guard guard(lock_);
    fixedAnswer_ = std::move(text);
    silent_ = false;
}
void TimeServer::BeSilent() {
    std::lock_guard guard(lock_);
    silent_ = true;
}

}  // namespace Kazven
