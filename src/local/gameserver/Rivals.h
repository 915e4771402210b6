#pragma once

#include <vector>

#include "online/gameserver/Packets.h"

namespace Kazven {

// Made-up players who fill the rankings of a game on one machine. They are the same in every run.
struct Rival {
    uint64_t number = 0;
    PKUserInfoBase profile;
    int stage = 0;

    // The damage of their best run: as much as their stage takes. Every season mixes them anew.
    double Damage(int64_t season) const;
};

std::vector<Rival> MakeRivals();

}  // namespace Kazven
