#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Information, Warning, Error };

// One line a message, with its source. Secrets and ids of accounts stay out.
namespace Log {

void Info(std::string_view source, std::string_view message);
void Warn(std::string_view source, std::string_view message);
void Error(std::string_view source, std::string_view message);

using Listener = std::function<void(LogLevel level, std::string_view source, std::string_view message)>;
// Hears every line until the returned guard ends.
class [[nodiscard]] Listening {
public:
    explicit Listening(Listener listener);
    ~Listening();
    Listening(const Listening&) = delete;
    Listening& operator=(const Listening&) = delete;

private:
    int id_;
};

}  // namespace Log

}  // namespace engine
