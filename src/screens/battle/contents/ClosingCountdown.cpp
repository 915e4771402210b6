#include "screens/battle/contents/ClosingCountdown.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"

namespace Kazven::UI {

namespace {

constexpr float UntilClosed = 5;  // seconds

}  // namespace

engine::Task<> CloseAfterSeconds(engine::Ref<engine::Slider> sliderTimer,
                                 engine::Ref<engine::Text> textRemainClose, std::function<void()> close) {
    if (sliderTimer) sliderTimer->Max = UntilClosed;
    for (float left = UntilClosed; left >= 0; left -= engine::Time::Delta()) {
        if (sliderTimer) sliderTimer->SetValueSilently(left);
        if (textRemainClose)
            textRemainClose->SetText(
                KZLocalization::ConstFormat("Close_After_Second", static_cast<int>(std::ceil(left))));
        co_await engine::NextFrame();
    }
    close();
}

}  // namespace Kazven::UI
