#include "battle/presentation/TouchVFXController.h"

#include <algorithm>

#include "engine/draw/ParticleSystem.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(TouchVFXController);

void TouchVFXController::Describe(engine::Fields& f) { f("TouchVFXArray", TouchVFXArray); }
void TouchVFXController::OnEnable() { StartRoutine(FlushEverySecond()); }

engine::Task<> TouchVFXController::FlushEverySecond() {
    for (;;) {
        co_await engine::Seconds(1);
        Plushing();
    }
}
void TouchVFXController::Plushing() { next_ = std::min<size_t>(next_, 1); }

void TouchVFXController::OnTouchBegan() {
    if (next_ >= TouchVFXArray.size()) return Plushing();
    const auto& burst = TouchVFXArray[next_++];
    if (!burst) return;
    burst->GetTransform().SetPosition(mStartTouchPos);
    burst->Play();
}

}  // namespace Kazven::Ingame
