/*
 * Runs one endless routine that eases the scale up to a swollen size and back, a step each frame.
 * The resting scale is set exactly while a beat runs, and the targets are worked out from it, so
 * that beats do not add up.
 */
#include "foundation/motion/HeartBeat.h"

#include <utility>

#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/motion/Approach.h"

namespace Kazven::Action {

ENGINE_COMPONENT(HeartBeat);

void HeartBeat::StartBeat() {
    // Gives back the size of a beat under way first, or a swollen scale would be taken as the
    // resting one below.
    OnDisable();
    restingScale_ = GetTransform().LocalScale();
    beat_ = StartRoutine(Beat());
}

void HeartBeat::OnDisable() {
    StopRoutine(beat_);
    // The exchange empties restingScale_, so a second call leaves the scale alone.
    if (auto scale = std::exchange(restingScale_, std::nullopt)) GetTransform().SetLocalScale(*scale);
}

engine::Task<> HeartBeat::Beat() {
    bool grows = true;
    while (true) {
        // A resting scale of 2 and the default offset give 2.1 and 2 in turn.
        engine::Vec3 target = *restingScale_ * (grows ? BeatScaleOffset : 1);
        engine::Vec3 scale =
            Approach(GetTransform().LocalScale(), target, grows ? BeatUpSpeed : BeatDownSpeed);
        GetTransform().SetLocalScale(scale);
        if (engine::Distance(scale, target) < BeatSensitivity) {
            grows = !grows;
            // The delay follows the shrinking alone; a grown heart turns back on the next frame.
            if (grows) co_await engine::Seconds(BeatDelay);
        }
        co_await engine::NextFrame();
    }
}

void HeartBeat::Describe(engine::Fields& f) {
    f("BeatScaleOffset", BeatScaleOffset)("BeatUpSpeed", BeatUpSpeed)("BeatDownSpeed", BeatDownSpeed)(
        "BeatDelay", BeatDelay)("BeatSensitivity", BeatSensitivity)
        .Operation("StartBeat", &HeartBeat::StartBeat);
}

}  // namespace Kazven::Action
