#pragma once

#include <functional>

#include "engine/routines/Task.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

// Results and failures close by themselves after some seconds, and say so.
engine::Task<> CloseAfterSeconds(engine::Ref<engine::Slider> sliderTimer,
                                 engine::Ref<engine::Text> textRemainClose, std::function<void()> close);

}  // namespace Kazven::UI
