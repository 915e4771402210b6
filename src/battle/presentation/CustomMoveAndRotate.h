#pragma once

#include "engine/data/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven {

ENGINE_ENUM(ESpace, World, Self)  // the axes of the world, or the object's own

// Moves and turns its object evenly while it is switched on, as fast as the battle runs.
class CustomMoveAndRotate final : public engine::Component {
public:
    struct Vector3andSpace {
        engine::Vec3 value;
        ESpace space = ESpace::Self;
        void Describe(engine::Fields& f);
    };
    Vector3andSpace moveUnitsPerSecond;
    Vector3andSpace rotateDegreesPerSecond;  // around z: everything lies in one plane
    bool ignoreTimescale = false;            // real time instead of the battle's

    // Puts the object back to where it was at its start, and begins or ends the motion.
    void SetRotateAndMove(bool b);

    void Start() override { RememberStart(); }
    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void RememberStart();
    float StepLength();

    double m_LastRealTime = 0;
    engine::Vec3 m_StartPos;
    float m_StartRotate = 0;
    bool m_IsUpdate = false, hasStart_ = false;
};

}  // namespace Kazven
