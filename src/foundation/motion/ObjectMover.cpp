/*
 * Splits the journey in two: a tween turns the object while a routine moves it, and the end of the
 * routine alone raises OnComplete. Both take the target's values when SetMove is called, so a
 * target that moves afterwards is not followed.
 */
#include "foundation/motion/ObjectMover.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/motion/Approach.h"

namespace Kazven::Action {

ENGINE_COMPONENT(ObjectMover);

void ObjectMover::SetMove(engine::SceneObject* target) {
    if (!target) return;
    float turn = GetTransform().Rotation();
    // Brings the difference into -180 to 180 degrees: from 350 to 10 it is -340, which becomes 20,
    // so the object turns on to 370 and not all the way back.
    float shortest = std::remainder(target->GetTransform().Rotation() - turn, 360.0f);
    engine::Tween::RotateTo(Owner(), turn + shortest, CameraMovingSpeed * 2).Ease(engine::Ease::InOutCubic);
    // A move that is replaced on its way never raises OnComplete.
    StopRoutine(move_);
    move_ = StartRoutine(Move(target->GetTransform().Position()));
}

engine::Task<> ObjectMover::Move(engine::Vec3 destination) {
    // Each step covers a share of the way left and so only nears the destination; this distance
    // ends the loop.
    constexpr float Arrived = 0.001f;
    while (true) {
        engine::Vec3 place = Approach(GetTransform().Position(), destination, CameraMovingSpeed);
        GetTransform().SetPosition(place);
        if (engine::Distance(place, destination) < Arrived) break;
        co_await engine::NextFrame();
    }
    OnComplete(0);
}

void ObjectMover::Describe(engine::Fields& f) {
    f("CameraMovingSpeed", CameraMovingSpeed)("OnComplete", OnComplete)
        .Operation("SetMove", &ObjectMover::SetMove);
}

}  // namespace Kazven::Action
