#pragma once

#include <algorithm>

#include "battle/core/GameManager.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"

namespace Kazven::Ingame {

// A wait of so many seconds on the clock. It stands still while the fight is paused.
class FightSeconds final : public engine::routines::Wait {
public:
    explicit FightSeconds(float seconds)
        : until_(engine::Time::SinceStart() + static_cast<double>(seconds)) {}

private:
    bool IsDue() override {
        if (GameManager::Instance()->GameSpeed == 0) until_ += static_cast<double>(engine::Time::Delta());
        return engine::Time::SinceStart() >= until_;
    }

    double until_;
};

// When the next shot leaves after one that was due then and leaves now. Long frames delay a shot, not those after it.
inline double NextShot(double due, float gap) {
    double lastFrame = engine::Time::SinceStart() - static_cast<double>(engine::Time::Delta());
    return std::max(due, lastFrame) + static_cast<double>(gap);
}

}  // namespace Kazven::Ingame
