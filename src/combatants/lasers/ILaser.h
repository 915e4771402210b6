#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Event.h"

namespace Kazven::Ingame {

class CharacterBehaviour;

// A beam as its launcher draws it. It hurts nobody: the launcher's unseen bullets do.
class ILaser {
public:
    virtual ~ILaser() = default;

    std::vector<std::string> TargetLayerMask;  // layers that its ray meets
    bool Penetration = false;                  // goes on through all that it strikes
    bool Homing = false;                       // ends at `TargetPos`
    std::string CollisionTag;                  // of those that stop it
    engine::Event<engine::SceneObject&> OnHit;
    bool AlwaysOnStartVFX = false;  // its source glows on while it is off
    engine::Vec3 TargetPos;
    engine::Ref<CharacterBehaviour> Target;
    engine::Ref<engine::SceneObject> BeamEndParent;  // of what marks its end

    virtual void IntializeLaser() = 0;  // once, before all else; leaves it switched off
    virtual void UpdateLaser() = 0;     // once a fixed step while it is on
    virtual void Enable() = 0;
    virtual void Disable() = 0;
};

}  // namespace Kazven::Ingame
