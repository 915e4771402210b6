#include "foundation/ServerClock.h"

#include <algorithm>
#include <array>
#include <cstdio>

#include "engine/core/Time.h"
#include "engine/data/Numbers.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"

namespace Kazven {

using engine::TimeSpan;

namespace {

constexpr float LongFrame = 10;  // seconds; after such a frame the server is asked instead of adding it
constexpr double BetweenQuestions = 30;              // seconds
constexpr auto Trusted = TimeSpan::Of(0, 0, 2, 0);   // after the last answer
constexpr auto OnItsWay = TimeSpan::Of(0, 0, 1, 0);  // an answer may take less than that
constexpr int KoreanHours = 9;                       // the server tells Korean time

// "Tue, 22 Dec 2026 13:37:00 GMT"; nothing for anything else.
std::optional<engine::DateTime> ReadHttpDate(const std::string& text) {
    static constexpr std::array<std::string_view, 12> Months{"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                                             "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    int day = 0, year = 0, hour = 0, minute = 0, second = 0;
    char month[4] = "";
    if (std::sscanf(text.c_str(), "%*3s, %2d %3s %4d %2d:%2d:%2d", &day, month, &year, &hour, &minute,
                    &second) != 6)
        return {};
    auto found = std::ranges::find(Months, std::string_view(month));
    return engine::DateTime::Of(year, static_cast<int>(found - Months.begin()) + 1, day, hour, minute,
                                second);
}

}  // namespace

ServerClock::ServerClock() {
    AskTimeServer = [this](Answer answer) { Ask(*this, std::move(answer)).Detach(); };
}

engine::Task<> ServerClock::Ask(const ServerClock& clock, Answer answer) {
    int64_t ticks = co_await clock.Fetch();
    answer(ticks);
}

engine::Task<int64_t> ServerClock::Fetch() const {
    if (!_time_address.empty()) {
        engine::HttpRequest request{"PUT", _time_address, "TIME", {{"Content-Type", "application/text"}}, 10};
        engine::HttpAnswer answer = co_await engine::Http::Send(request);
        if (auto ticks = engine::ParseNumber<int64_t>(answer.body)) co_return *ticks;
    }
    if (FallbackAddress.empty()) co_return -1;
    engine::HttpRequest request;
    request.url = FallbackAddress;
    engine::HttpAnswer answer = co_await engine::Http::Send(request);
    auto date = answer.Succeeded() ? ReadHttpDate(answer.Header("Date")) : std::nullopt;
    co_return date ? date->ticks + KoreanHours* TimeSpan::TicksPerHour : -1;
}

void ServerClock::InitData(std::string timeServerAddress) {
    _time_address = std::move(timeServerAddress);
    INIT_TIME = false;
    bStartUpdate = true;
    AskNow();
}

void ServerClock::AskNow() {
    askAgain_ = asking_;
    Refresh();
}

void ServerClock::Refresh() {
    m_fElapsedTime = 0;
    if (asking_) return;
    asking_ = true;
    AskTimeServer([this](int64_t ticks) {
        asking_ = false;
        _RefreshTime(ticks);
        if (std::exchange(askAgain_, false)) Refresh();
    });
}

void ServerClock::_RefreshTime(int64_t ticks) {
    if (ticks == -1) m_bRefreshError = true;
    // Below a day it is no time, and beyond the calendar's end neither.
    int64_t shift = m_nAddHour * TimeSpan::TicksPerHour;
    if (ticks < TimeSpan::TicksPerDay || ticks > engine::DateTime::MaxValue().ticks - shift) return;
    m_bRefreshError = false;
    INIT_TIME = true;
    LAST_REQUEST_TICKS = ticks + shift;
    // Going back over midnight, the clock would begin the same day again: it rather waits until it is right.
    ahead_ = ticks_ - LAST_REQUEST_TICKS;
    if (ahead_ > 0 && ahead_ < OnItsWay.ticks) return;
    ahead_ = 0;
    ticks_ = LAST_REQUEST_TICKS;
}

void ServerClock::Advance(double seconds) {
    int64_t passed = TimeSpan::FromSeconds(seconds).ticks, waits = std::min(passed, ahead_);
    ahead_ -= waits;
    ticks_ += passed - waits;
}

void ServerClock::AddHour(int nHour) {
    if (nHour <= 0) return;
    m_nAddHour += nHour;
    ticks_ += nHour * TimeSpan::TicksPerHour;
}

bool ServerClock::IsValidTime() const {
    return engine::Get<engine::Device>().NetworkReachable && !m_bRefreshError && LAST_REQUEST_TICKS != 0 &&
           LAST_REQUEST_TICKS + Trusted.ticks >= ticks_;
}

// No frame tells how long the player was away.
void ServerClock::Pause(bool paused) {
    if (!paused && bStartUpdate) AskNow();
}

void ServerClock::BeginFrame() {
    float length = engine::Time::UnscaledDelta();
    if (!bStartUpdate) {
        if (ticks_ > 0) Advance(length);
        return;
    }
    if (length < LongFrame) {
        Advance(length);
        m_fElapsedTime += length;
        if (m_fElapsedTime < BetweenQuestions) return;
    }
    Refresh();
}

}  // namespace Kazven
