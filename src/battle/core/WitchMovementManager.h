#pragma once

#include <vector>

#include "foundation/touch/TouchInput.h"

namespace engine {
class SceneObject;
}

namespace Kazven::Ingame {

class CharacterBehaviour;

// Lets a finger move witch and pets inside a fence; where they are put down is kept.
class WitchMovementManager final : public Core::TouchInput {
public:
    bool IsBlockMove = false;
    float DragonSpeed = 20;  // share of the way in a second
    float DragonColliderRadius = 0.5f;
    std::vector<engine::Ref<engine::SceneObject>> Fence;  // top, bottom, left, right

    // Scales the fence, and gives it back as it was.
    void ChangeDragonMoveArea(float rate);
    void ResetDragonMoveArea();

    void Start() override;
    void Describe(engine::Fields& f) override;

protected:
    void OnTouchBegan() override;
    void OnTouchMoved() override;
    void OnTouchEnded() override;

private:
    struct Limits {
        float up = 0, down = 0, left = 0, right = 0;
    };
    Limits fence_, savedFence_;
    engine::Ref<CharacterBehaviour> mTargetScript;
};

}  // namespace Kazven::Ingame
