#pragma once

#include "foundation/enums/EContents.h"

namespace Kazven {

// What makes the party stronger right now: told to who has lost.
struct GrowthAdvice {
    EContents Way = EContents::None;  // the way to grow that it belongs to; none: there is nothing to do yet
    EContents Place = EContents::None;  // where it is done
    const char* Term = "";

    // What brings most for least comes first. Gold for training is always on its way, so that is the last.
    static GrowthAdvice Best();
};

}  // namespace Kazven
