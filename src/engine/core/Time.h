#pragma once

#include <cstdint>

namespace engine {

// The clock of the running program. Never scaled: the battle multiplies by its own speed.
class Time {
public:
    static float Delta();            // length of this frame in seconds, at most 0.25
    static float UnscaledDelta();    // the same without the limit
    static double SinceStart();      // sum of the frames' lengths
    static double RealSinceStart();  // sum of their unlimited lengths
    static uint64_t FrameCount();
    static constexpr float FixedStep() { return 0.02f; }  // length of a fixed step in seconds
};

}  // namespace engine
