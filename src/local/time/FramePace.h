#pragma once

#include <functional>

namespace Kazven {

// The frames of a game that a player watches: each lasts as long as he wants and as it truly lasts.
class FramePace {
public:
    FramePace() { Begin(); }

    void Begin();  // time before now is no frame's
    // Waits until the next frame is due, then runs it.
    void Step();

    // Seconds on the machine's clock, which goes on while the machine sleeps. Tests may have another one.
    std::function<double()> Now = MachineTime;

private:
    static double MachineTime();

    double last_ = 0;
};

}  // namespace Kazven
