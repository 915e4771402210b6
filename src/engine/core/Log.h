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

// For what may go wrong anew in every frame: a run tells the same line once.
void WarnOnce(std::string_view source, std::string_view message);
void ErrorOnce(std::string_view source, std::string_view message);
void BeginRun();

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
