#include "battle/presentation/CustomMoveAndRotate.h"

#include <utility>

#include "battle/core/GameManager.h"
#include "engine/core/Time.h"
#include "engine/templates/Fields.h"

namespace Kazven {

ENGINE_COMPONENT(CustomMoveAndRotate);

// A beam may be switched on before its first frame.
void CustomMoveAndRotate::RememberStart() {
    if (std::exchange(hasStart_, true)) return;
    m_StartPos = GetTransform().LocalPosition();
    m_StartRotate = GetTransform().Rotation();
}

void CustomMoveAndRotate::SetRotateAndMove(bool b) {
    RememberStart();
    GetTransform().SetLocalPosition(m_StartPos);
    GetTransform().SetRotation(m_StartRotate);
    m_IsUpdate = b;
    m_LastRealTime = engine::Time::RealSinceStart();
}

float CustomMoveAndRotate::StepLength() {
    if (!ignoreTimescale) return engine::Time::Delta() * Ingame::GameManager::Instance()->GameSpeed;
    double now = engine::Time::RealSinceStart();
    return static_cast<float>(now - std::exchange(m_LastRealTime, now));
}

void CustomMoveAndRotate::Update() {
    if (!m_IsUpdate) return;
    float dt = StepLength();
    engine::Transform& transform = GetTransform();
    engine::Vec3 way = moveUnitsPerSecond.value * dt;
    if (moveUnitsPerSecond.space == ESpace::Self)
        way = {engine::Affine::Of({}, transform.Rotation(), {1, 1}).Direction(way.XY()), way.z};
    transform.SetPosition(transform.Position() + way);
    transform.SetRotation(transform.Rotation() + rotateDegreesPerSecond.value.z * dt);
}

void CustomMoveAndRotate::Vector3andSpace::Describe(engine::Fields& f) { f("value", value)("space", space); }
void CustomMoveAndRotate::Describe(engine::Fields& f) {
    f("moveUnitsPerSecond", moveUnitsPerSecond)("rotateDegreesPerSecond", rotateDegreesPerSecond)(
        "ignoreTimescale", ignoreTimescale)
        .Operation("SetRotateAndMove", &CustomMoveAndRotate::SetRotateAndMove);
}

}  // namespace Kazven
