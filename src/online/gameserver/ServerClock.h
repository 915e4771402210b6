#pragma once

#include <functional>

#include "engine/core/App.h"
#include "engine/data/DateTime.h"

namespace Kazven {

// The game's clock: server time, never the device's. Every reset, timer, offer and charge follows it.
class ServerClock final : public engine::Service {
public:
    engine::DateTime Now() const { return {ticks_}; }
    void Set(engine::DateTime now) { ticks_ = now.ticks; }

    // Runs on by the real length of a frame, once it has been set.
    void BeginFrame() override;

    // Asks the time server; -1 when it cannot be had.
    using Answer = std::function<void(int64_t ticks)>;
    std::function<void(Answer)> AskTimeServer = [](const Answer& answer) { answer(-1); };

private:
    int64_t ticks_ = 0;
};

}  // namespace Kazven
