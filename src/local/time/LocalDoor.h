#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace Kazven {

// Where a service of this machine is asked over HTTP: each question is the body of a PUT. In a window it is a
// server at a free port of 127.0.0.1, which calls `answer` on a thread of its own; where time is stepped, the
// answer comes in memory with the next frame, and none at all for nothing.
class LocalDoor {
public:
    using Answer = std::function<std::optional<std::string>(const std::string& question)>;
    // `path` is that of the address: "/time". Longer questions are refused.
    LocalDoor(const std::string& path, size_t longestQuestion, Answer answer);
    ~LocalDoor();

    const std::string& Address() const { return address_; }  // empty when there was no free port

private:
    struct Doors;
    std::unique_ptr<Doors> doors_;
    std::string address_;
};

}  // namespace Kazven
