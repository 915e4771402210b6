#include "local/time/TimeServer.h"

#include <chrono>
#include <cmath>
#include <filesystem>

#include "engine/core/Files.h"
#include "engine/core/Time.h"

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

TimeServer::TimeServer()
    : server_(Address(), [this](const std::string& question) { return AnswerTo(question); }) {
    SetClock(FirstTime());
}

void TimeServer::Quit() {
    if (auto file = ClockFile(); !file.empty()) engine::WriteFileSafely(file, Now().ToText());
}

std::optional<std::string> TimeServer::AnswerTo(const std::string& question) const {
    if (silent_) return std::nullopt;
    if (fixedAnswer_) return fixedAnswer_;
    return question == "TIME" ? std::to_string(PassedTicks() + ahead_) : "";
}

DateTime TimeServer::Now() const { return {PassedTicks() + ahead_}; }

void TimeServer::SetClock(DateTime now) { ahead_ = now.ticks - PassedTicks(); }
void TimeServer::Answer(std::string text) {
    fixedAnswer_ = std::move(text);
    silent_ = false;
}
void TimeServer::BeSilent() { silent_ = true; }

}  // namespace Kazven
