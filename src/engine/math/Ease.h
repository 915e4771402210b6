#pragma once

#include "engine/data/Enum.h"

namespace engine {

// How a motion gathers speed and slows down. In: slow at first; Out: slow at the end; InOut: both.
ENGINE_ENUM(Ease, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InSine, OutSine,
            InOutSine, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InBack, OutBack, InOutBack,
            InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce);

// The share of the way that is done after that share of the time. Back and Elastic go beyond the ends.
float Eased(Ease ease, float share);

}  // namespace engine
