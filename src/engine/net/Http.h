#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/routines/Task.h"

namespace engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
    std::string method = "GET";
    std::string url;
    std::string body;
    HttpHeaders headers;
    double timeout = 30;  // seconds for the whole exchange
};

struct HttpAnswer {
    int status = 0;     // 0: no answer came
    std::string error;  // then: why
    std::string body;
    HttpHeaders headers;

    bool Succeeded() const { return status >= 200 && status < 300; }
    std::string Header(std::string_view name) const;  // in any letter case; empty when absent
};

namespace Http {

// Asks a server. Certificates are checked; plain http goes to this machine only. It never throws: what goes
// wrong stands in the answer.
Task<HttpAnswer> Send(HttpRequest request);

// A server within this program, while it exists: requests whose address begins with `address` open no
// connection. It answers their bodies in the next frame, whatever the machine's speed. Nothing lets the request
// run into its time-out.
class [[nodiscard]] MemoryServer {
public:
    using Handler = std::function<std::optional<std::string>(const std::string& question)>;
    MemoryServer(std::string address, Handler handler);
    ~MemoryServer();
    MemoryServer(const MemoryServer&) = delete;
    MemoryServer& operator=(const MemoryServer&) = delete;

private:
    int id_;
};

}  // namespace Http

}  // namespace engine
