#pragma once

#include <mutex>
#include <optional>
#include <string>

#include "engine/core/App.h"
#include "engine/data/DateTime.h"
#include "local/time/LocalDoor.h"

namespace Kazven {

// Tells the game's time, Korean wall-clock time, to whoever puts "TIME": an HTTP server on this machine at a
// free port. Where time is stepped, the same server answers in memory, and its clock goes with the steps.
class TimeServer final : public engine::Service {
public:
    TimeServer();

    const std::string& Address() const { return door_->Address(); }
    engine::DateTime Now() const;

    // --- for tests

    void SetClock(engine::DateTime now);  // runs on from there
    void Answer(std::string text);        // instead of the time
    void BeSilent();                      // no answer at all, where time is stepped

    void Quit() override;

private:
    std::optional<std::string> AnswerTo(const std::string& question) const;

    mutable std::mutex lock_;
    int64_t ahead_ = 0;  // ticks that the clock shows beyond the time that has passed
    std::optional<std::string> fixedAnswer_;
    bool silent_ = false;
    std::optional<LocalDoor> door_;  // ends before what it asks
};

}  // namespace Kazven
