#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven::Utils {

// Shakes the battle camera, if the player likes that. Stands on the camera.
class CameraShaker final : public engine::Component {
public:
    // `amount` in world units, `time` in seconds. Only a stronger shake replaces one that runs, and right
    // after one there is a short rest.
    static void Shake(float amount, float time);

    void OnEnable() override;
    void FixedUpdate() override;
    void OnDisable() override;

private:
    void EndShake();

    inline static engine::Ref<CameraShaker> s_Instance;  // the one enabled last

    engine::Vec3 _orgPos;
    engine::Vec2 _randomPos;  // direction in which the camera is off its place
    float m_SinceShakeTime = 0, m_ShakeIntensity = 0.2f, _delay = 0;
};

}  // namespace Kazven::Utils
