#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/routines/Event.h"

namespace Kazven::Action {

// Takes its object, a camera mostly, to the place and turn of another one.
class ObjectMover final : public engine::Component {
public:
    float CameraMovingSpeed = 1;    // share of the way left that it covers in a second
    engine::Event<int> OnComplete;  // with 0

    void SetMove(engine::SceneObject* target);

    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Move(engine::Vec3 destination);

    engine::Routine move_;
};

}  // namespace Kazven::Action
