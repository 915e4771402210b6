#pragma once

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/math/Vec.h"

namespace Kazven::Action {

// One frame of a motion that slows down on its way: `rate` times the frame's seconds is the share of the rest
// that it covers.
inline engine::Vec3 Approach(engine::Vec3 value, engine::Vec3 target, float rate) {
    return engine::Lerp(value, target, std::clamp(engine::Time::Delta() * rate, 0.0f, 1.0f));
}

}  // namespace Kazven::Action
