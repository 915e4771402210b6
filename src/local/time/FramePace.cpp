#include "local/time/FramePace.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <thread>

#include "engine/core/App.h"
#include "engine/device/Device.h"

namespace Kazven {

namespace {

constexpr double LongestFrame = 10;  // seconds; what lasts longer was a pause

}  // namespace

double FramePace::MachineTime() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

void FramePace::Begin() { last_ = Now(); }

void FramePace::Step() {
    engine::App& app = engine::App::Current();
    double frame = 1.0 / std::max(engine::Get<engine::Device>().FrameRate, 1);
    // The display itself keeps the pace at 60; the tenth leaves that to it.
    std::this_thread::sleep_for(std::chrono::duration<double>(last_ + 0.9 * frame - Now()));
    double now = Now(), length = now - last_;
    last_ = now;
    if (length > LongestFrame) {
        // The machine slept. The player left before that: no clock of the game has moved since.
        app.Pause(true);
        app.Pause(false);
        length = frame;
    }
    app.Step(length);
}

}  // namespace Kazven
