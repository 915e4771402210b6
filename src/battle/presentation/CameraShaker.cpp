#include "battle/presentation/CameraShaker.h"

#include "data/profile/SettingData.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/objects/SceneObject.h"
#include "foundation/KZMath.h"

namespace Kazven::Utils {

ENGINE_COMPONENT(CameraShaker);

void CameraShaker::OnEnable() {
    s_Instance = *this;
    _orgPos = GetTransform().LocalPosition();
}

void CameraShaker::OnDisable() {
    if (m_SinceShakeTime > 0) EndShake();
}

void CameraShaker::Shake(float amount, float time) {
    CameraShaker* shaker = s_Instance.get();
    if (!shaker || !Data::SettingData::CameraShake()) return;
    if (shaker->m_SinceShakeTime > 0 && shaker->m_ShakeIntensity >= amount) return;
    if (shaker->_delay > 0) return;
    shaker->m_SinceShakeTime = time;
    shaker->m_ShakeIntensity = amount;
    shaker->_randomPos = KZMath::DegreeToVector2(engine::Random::Range(0.0f, 360.0f));
}

void CameraShaker::FixedUpdate() {
    float step = engine::Time::FixedStep();
    if (m_SinceShakeTime <= 0) {
        _delay -= step;
        return;
    }
    m_SinceShakeTime -= step;
    if (m_SinceShakeTime <= 0) return EndShake();

    // To the other side, a little beside the straight way.
    auto turn = static_cast<float>(engine::Random::Range(160, 200));
    _randomPos = engine::Affine::Of({}, turn, {1, 1}).Direction(_randomPos).Normalized();
    GetTransform().SetLocalPosition(_orgPos + _randomPos * m_ShakeIntensity);
}

void CameraShaker::EndShake() {
    constexpr float Rest = 0.1f;  // seconds
    GetTransform().SetLocalPosition(_orgPos);
    m_SinceShakeTime = m_ShakeIntensity = 0;
    _delay = Rest;
}

}  // namespace Kazven::Utils
