#pragma once

#include "engine/core/Time.h"
#include "engine/routines/Waits.h"

namespace Kazven {

// A wait in real time that a loop keeps and winds up again:
//
//     WaitForSecondsRealTimeOptimized minute(60);
//     while (true) {
//         co_await minute;
//         …
//         minute.RefreshTime();
//     }
class WaitForSecondsRealTimeOptimized {
public:
    explicit WaitForSecondsRealTimeOptimized(float time) : offsetTime(time) { RefreshTime(); }

    bool keepWaiting() const { return engine::Time::RealSinceStart() < waitTime; }
    void RefreshTime() { RefreshTime(offsetTime); }
    void RefreshTime(float fTime) {
        waitTime = engine::Time::RealSinceStart() + static_cast<double>(fTime);  // this time only
    }
    float OFFSET_TIME() const { return offsetTime; }

    engine::Until operator co_await() const {
        return engine::Until([this] { return !keepWaiting(); });
    }

private:
    double waitTime = 0;
    float offsetTime;
};

}  // namespace Kazven
