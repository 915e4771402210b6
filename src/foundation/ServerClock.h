#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/App.h"
#include "engine/data/DateTime.h"
#include "engine/routines/Callback.h"
#include "engine/routines/Task.h"

namespace Kazven {

// The game's clock: server time, never the device's. Every reset, timer, offer and charge follows it. It runs
// on by the real length of the frames and asks the time server every half minute, and at once after a long
// frame.
class ServerClock final : public engine::Service {
public:
    bool INIT_TIME = false;          // an answer has been taken
    bool m_bRefreshError = false;    // the last question failed
    int64_t LAST_REQUEST_TICKS = 0;  // what the clock was set to
    // Asked when the time server gives nothing: its "Date" header counts. Empty: nobody.
    std::string FallbackAddress;

    static engine::DateTime NOW() { return engine::Get<ServerClock>().Now(); }
    static int64_t CURRENT_TICKS() { return NOW().ticks; }
    static int64_t TODAY_DATE_TICKS() { return NOW().Date().ticks; }  // midnight of today

    engine::DateTime Now() const { return {ticks_}; }
    void Set(engine::DateTime now) {
        ticks_ = now.ticks;
        ahead_ = 0;
    }

    void InitData(std::string timeServerAddress);
    void AskNow();  // sets the clock anew; an answer that is still under way may be too old
    // The time server can be reached, and has set the clock lately.
    bool IsValidTime() const;
    void AddHour(int nHour);  // a developer's shift

    using Answer = std::function<void(int64_t ticks)>;
    // The time server's own answer, whatever the clock says; -1 when it cannot be had. Tests may answer
    // instead.
    engine::Callback<void(Answer)> AskTimeServer;

    ServerClock();
    void BeginFrame() override;
    void Pause(bool paused) override;

private:
    engine::Task<int64_t> Fetch() const;
    static engine::Task<> Ask(const ServerClock& clock, Answer answer);
    void Refresh();
    void _RefreshTime(int64_t ticks);
    void Advance(double seconds);

    int64_t ticks_ = 0;
    int64_t ahead_ = 0;  // of the server; the clock stands still until that has passed
    int m_nAddHour = 0;
    bool bStartUpdate = false;
    bool asking_ = false, askAgain_ = false;
    double m_fElapsedTime = 0;  // seconds since the last question
    std::string _time_address;
};

}  // namespace Kazven
