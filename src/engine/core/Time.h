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
    // Length of a fixed step in seconds, 0.02 at first. With 0 no fixed steps run.
    static float FixedStep();
    static void SetFixedStep(float seconds);
    static constexpr float DefaultFixedStep = 0.02f;
};

}  // namespace engine
