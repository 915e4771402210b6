#pragma once

#include <array>

namespace Kazven::ConstProb {

// Weights of the pet ranks R, U, E, L.
inline constexpr std::array<float, 4> PET_RANK_PROB{0.5f, 0.4f, 0.08f, 0.02f};
// The same for the companions of a chosen pet.
inline constexpr std::array<float, 4> PET_RANK_N_R_PROB{0.79f, 0.21f, 0, 0};
inline constexpr int SELECT_MAX_COUNT = 10;

}  // namespace Kazven::ConstProb
