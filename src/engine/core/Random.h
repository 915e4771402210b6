#pragma once

#include <cstdint>
#include <initializer_list>

namespace engine {

// The one source of chance. Tests seed it or write down what comes next.
class Random {
public:
    static float Value();                      // 0 to 1, both included
    static double DoubleValue();               // 0 up to 1, 1 excluded
    static int Range(int from, int before);    // `before` excluded; `from` when the range is empty
    static float Range(float from, float to);  // both included
    static uint64_t Bits();
    // For looks only: the game's own chance does not depend on what is drawn, and tests cannot script it.
    static float Look(float from, float to);

    static void Seed(uint64_t seed);
    // The next draws take these values of 0 to 1, then chance goes on.
    static void Script(std::initializer_list<double> values);
};

}  // namespace engine
