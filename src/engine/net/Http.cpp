/*
 * Sends HTTP requests for routines without holding up a frame. Send first looks for a memory
 * server whose address begins the URL; otherwise it wraps the request in a Transfer, hands it to
 * Transfers and waits for its `done` flag. Transfers moves libcurl's multi handle on in BeginFrame
 * and fills in the status or the error of what has finished. Routine and service share ownership
 * of a Transfer, so when the routine ends early the service is left as sole owner and drops the
 * request in its next frame.
 */
#include "engine/net/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <cctype>
#include <map>
#include <memory>
#include <stdexcept>

#include "engine/core/App.h"
#include "engine/data/Numbers.h"
#include "engine/routines/Waits.h"

namespace engine {

namespace {

constexpr const char* TimedOut = "no answer in time";

// The characters are taken as unsigned because std::tolower is undefined for negative values,
// which plain char may hold.
bool SameName(std::string_view a, std::string_view b) {
    return std::ranges::equal(
        a, b, [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

// Is this "http" to the machine itself? Anything else must be "https".
bool IsLoopback(const std::string& url) {
    std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), curl_url_cleanup);
    auto part = [&](CURLUPart which) {
        char* text = nullptr;
        if (curl_url_get(parts.get(), which, &text, 0) != CURLUE_OK) return std::string();
        // The text belongs to curl, so it is copied before curl_free.
        std::string copy = text;
        curl_free(text);
        return copy;
    };
    if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return false;
    std::string host = part(CURLUPART_HOST);
    return part(CURLUPART_SCHEME) == "http" &&
           (host == "127.0.0.1" || host == "localhost" || host == "[::1]");
}

// Not copyable: curl keeps the address of this object and of the request body inside it.
struct Transfer {
    explicit Transfer(HttpRequest asked) : request(std::move(asked)) {}
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    ~Transfer() {
        // The handle goes first, as it still refers to the header list. Both calls accept null, so
        // a Transfer that was not prepared can be destroyed, too.
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }

    void Prepare() {
        handle = curl_easy_init();
        auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
        bool loopback = IsLoopback(request.url);
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, loopback ? "http" : "https");
        if (loopback) set(CURLOPT_PROXY, "");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 5L);
        set(CURLOPT_TIMEOUT_MS, static_cast<long>(std::max(request.timeout, 0.001) * 1000));
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        // curl does not copy the body, so `request` must stay unchanged until the transfer ends.
        // The size is given apart, so a body may contain zero bytes.
        if (request.method != "GET") {
            set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
            set(CURLOPT_POSTFIELDS, request.body.c_str());
        }
        for (const auto& [name, value] : request.headers)
            headers = curl_slist_append(headers, (name + ": " + value).c_str());
        // A name with nothing after the colon takes out a header that curl would add itself. With
        // Expect, curl could hold a larger body back until the server agrees to it.
        headers = curl_slist_append(headers, "Expect:");
        set(CURLOPT_HTTPHEADER, headers);
        set(CURLOPT_WRITEDATA, this);
        set(
            CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* self) {
                // Returning another number than came in would make curl abort the transfer.
                static_cast<Transfer*>(self)->answer.body.append(data, size * count);
                return size * count;
            });
        set(CURLOPT_HEADERDATA, this);
        set(
            CURLOPT_HEADERFUNCTION, +[](char* data, size_t size, size_t count, void* self) {
                std::string_view line(data, size * count);
                auto& found = static_cast<Transfer*>(self)->answer.headers;
                // curl hands over one header line per call. A status line starts a new response,
                // so headers gathered before it are dropped. Others are split at the first colon:
                // "Location: a:b" gives the name "Location", and the second colon stays in the
                // value.
                if (line.starts_with("HTTP/"))
                    found.clear();  // of a redirection
                else if (size_t colon = line.find(':'); colon != std::string_view::npos)
                    found.emplace_back(Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1)));
                return size * count;
            });
    }

    HttpRequest request;
    HttpAnswer answer;
    // Set by BeginFrame once the answer is complete; the routine in Send waits for it.
    bool done = false;
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
};

// All requests under way, moved on once a frame.
class Transfers final : public Service {
public:
    Transfers() {
        // The static makes the global set-up run once, even if the service is made again.
        static const CURLcode Ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        if (Ready != CURLE_OK) throw std::runtime_error(curl_easy_strerror(Ready));
        multi_ = curl_multi_init();
    }
    // Easy handles must leave the multi handle before they are cleaned up, which clearing the map
    // may do; the multi handle goes last.
    ~Transfers() override {
        for (const auto& [handle, transfer] : running_) curl_multi_remove_handle(multi_, handle);
        running_.clear();
        curl_multi_cleanup(multi_);
    }

    // Prepare comes first, because it makes the handle that serves as key.
    void Start(const std::shared_ptr<Transfer>& transfer) {
        transfer->Prepare();
        running_[transfer->handle] = transfer;
        curl_multi_add_handle(multi_, transfer->handle);
    }

    void BeginFrame() override {
        if (running_.empty()) return;
        // Nobody waits any more.
        std::erase_if(running_, [this](const auto& entry) {
            // One owner left means the map itself: the routine has gone and taken its pointer
            // along.
            if (entry.second.use_count() > 1) return false;
            curl_multi_remove_handle(multi_, entry.first);
            return true;
        });
        int count = 0;
        curl_multi_perform(multi_, &count);
        while (CURLMsg* message = curl_multi_info_read(multi_, &count)) {
            if (message->msg != CURLMSG_DONE) continue;
            // Handle and result are copied out now, as the message is no longer valid once the
            // handle is removed.
            CURL* handle = message->easy_handle;
            CURLcode result = message->data.result;
            // This copy of the pointer keeps the transfer, and `answer` with it, alive past the
            // erase below.
            auto transfer = running_.at(handle);
            HttpAnswer& answer = transfer->answer;
            // An HTTP error is a completed exchange for curl: a 404 gives status 404 with an empty
            // error.
            if (result == CURLE_OK) {
                long status = 0;
                curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
                answer.status = static_cast<int>(status);
            } else {
                // Throws away a body or headers that came in part, so that a failure has status 0.
                answer = {};
                answer.error = result == CURLE_OPERATION_TIMEDOUT ? TimedOut : curl_easy_strerror(result);
            }
            transfer->done = true;
            curl_multi_remove_handle(multi_, handle);
            running_.erase(handle);
        }
    }

private:
    CURLM* multi_;
    std::map<CURL*, std::shared_ptr<Transfer>> running_;
};

struct Server {
    std::string address;
    Http::MemoryServer::Handler answer;
};
std::map<int, Server> memoryServers;
int lastServer = 0;

// When several addresses fit, the server made first wins, as the map is ordered by rising id.
const Server* FindMemoryServer(const std::string& url) {
    for (const auto& [id, server] : memoryServers)
        if (url.starts_with(server.address)) return &server;
    return nullptr;
}

}  // namespace

// Of several headers with the same name the first is given; the others can be read from `headers`.
std::string HttpAnswer::Header(std::string_view name) const {
    for (const auto& [key, value] : headers)
        if (SameName(key, name)) return value;
    return {};
}

namespace Http {

Task<HttpAnswer> Send(HttpRequest request) {
    if (const Server* server = FindMemoryServer(request.url)) {
        // `server` is not used after the waits below, so the MemoryServer may end meanwhile. An
        // empty string still counts as an answer; only nullopt leads to the time-out.
        if (std::optional<std::string> answer = server->answer(request.body)) {
            co_await NextFrame();
            co_return HttpAnswer{200, "", std::move(*answer), {}};
        }
        co_await RealSeconds(request.timeout);
        co_return HttpAnswer{0, TimedOut, "", {}};
    }
    auto transfer = std::make_shared<Transfer>(std::move(request));
    Get<Transfers>().Start(transfer);
    // The plain pointer adds no owner; the routine's own `transfer` keeps the object alive during
    // the wait.
    const Transfer* waited = transfer.get();
    co_await Until([waited] { return waited->done; });
    co_return transfer->answer;
}

MemoryServer::MemoryServer(std::string address, Handler handler) : id_(++lastServer) {
    memoryServers[id_] = {std::move(address), std::move(handler)};
}
MemoryServer::~MemoryServer() { memoryServers.erase(id_); }

}  // namespace Http

}  // namespace engine
