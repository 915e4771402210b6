#pragma once

#include <optional>
#include <string>

#include "engine/core/App.h"
#include "engine/data/DateTime.h"
#include "engine/net/Http.h"

namespace Kazven {

// Tells the game's time, Korean wall-clock time, when "TIME" is put to its address. In a window it follows the
// machine's clock; where time is stepped, it goes with the steps.
class TimeServer final : public engine::Service {
public:
    TimeServer();

    static std::string Address() { return "http://127.0.0.1/time"; }
    engine::DateTime Now() const;

    // --- for tests

    void SetClock(engine::DateTime now);  // runs on from there
    void Answer(std::string text);        // instead of the time
    void BeSilent();                      // no answer at all

    void Quit() override;

private:
    std::optional<std::string> AnswerTo(const std::string& question) const;

    int64_t ahead_ = 0;  // ticks that the clock shows beyond the time that has passed
    std::optional<std::string> fixedAnswer_;
    bool silent_ = false;
    engine::Http::MemoryServer server_;
};

}  // namespace Kazven
