#pragma once

#include <algorithm>
#include <cstddef>

namespace engine {

// Where an animation is, and which of its moments have been told in this pass.
struct Playhead {
    float Time = 0;
    size_t NextMoment = 0;

    // Goes on, at most to the end, and takes the time for it from `left`. True at the end.
    bool Advance(float& left, float length) {
        float rest = std::max(length - Time, 0.0f);
        bool ends = left >= rest;
        Time = ends ? std::max(length, Time) : Time + left;
        left -= rest;
        return ends;
    }

    // The next moment whose time has come; nothing when there is none.
    template <class Moments>
    const auto* Pass(const Moments& moments) {
        bool due = NextMoment < moments.size() && moments[NextMoment].Time <= Time;
        return due ? &moments[NextMoment++] : nullptr;
    }
};

}  // namespace engine
