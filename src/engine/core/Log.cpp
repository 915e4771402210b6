#include "engine/core/Log.h"

#include <cstdio>
#include <map>
#include <mutex>
#include <set>
#include <string>

namespace engine::Log {

namespace {

struct Listeners {
    std::mutex lock;
    std::map<int, Listener> all;
    int last = 0;
};
Listeners& GetListeners() {
    static Listeners listeners;
    return listeners;
}

void Write(LogLevel level, std::string_view source, std::string_view message) {
    static constexpr const char* Names[] = {"info", "warning", "error"};
    std::string line(message);
    for (char& letter : line)
        if (letter == '\n' || letter == '\r') letter = ' ';

    std::map<int, Listener> hearing;
    {
        std::lock_guard guard(GetListeners().lock);
        std::fprintf(stderr, "%-7s %.*s: %s\n", Names[static_cast<int>(level)],
                     static_cast<int>(source.size()), source.data(), line.c_str());
        hearing = GetListeners().all;
    }
    for (const auto& [id, listener] : hearing) listener(level, source, message);
}

}  // namespace

void Info(std::string_view source, std::string_view message) {
    Write(LogLevel::Information, source, message);
}
void Warn(std::string_view source, std::string_view message) { Write(LogLevel::Warning, source, message); }
void Error(std::string_view source, std::string_view message) { Write(LogLevel::Error, source, message); }

namespace {

std::mutex toldLock;
std::set<std::string> told;

bool IsNew(std::string_view source, std::string_view message) {
    std::lock_guard guard(toldLock);
    return told.insert(std::string(source).append(": ").append(message)).second;
}

}  // namespace

void WarnOnce(std::string_view source, std::string_view message) {
    if (IsNew(source, message)) Warn(source, message);
}
void ErrorOnce(std::string_view source, std::string_view message) {
    if (IsNew(source, message)) Error(source, message);
}
void BeginRun() {
    std::lock_guard guard(toldLock);
    told.clear();
}

Listening::Listening(Listener listener) {
    std::lock_guard guard(GetListeners().lock);
    id_ = ++GetListeners().last;
    GetListeners().all[id_] = std::move(listener);
}
Listening::~Listening() {
    std::lock_guard guard(GetListeners().lock);
    GetListeners().all.erase(id_);
}

}  // namespace engine::Log
