#pragma once

namespace Kazven::Ingame {

constexpr float CriticalBase = 2;  // a critical hit does so many times the damage, and CriDmg more

// The share of a hit that goes through.
constexpr float PassesDefence(float defence) {
    constexpr float HalvingDefence = 1e13f;  // takes away half of a hit
    return 1 - defence / (defence + HalvingDefence);
}

}  // namespace Kazven::Ingame
