#pragma once

#include <functional>

#include "engine/core/App.h"
#include "engine/routines/Task.h"

namespace Kazven {

// The store's own question for a review. Where there is none, nobody is asked.
struct StoreReview final : engine::Service {
    std::function<engine::Task<bool>()> Launch;  // true when the player has seen it
};

}  // namespace Kazven
