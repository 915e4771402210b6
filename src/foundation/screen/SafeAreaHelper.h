#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven::Utils {

// Keeps a widget clear of the notches and corners of the screen. Looks once a second.
class SafeAreaHelper final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> Root;

    void Awake() override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> UpdateSafeAreaCoroutine();
    void ApplySafeArea(const engine::Rect& r);

    engine::Rect mLastSafeArea;
    engine::Vec2 lastScreen_;
    engine::Vec2 mOrgAnchorMin, mOrgAnchorMax;
    engine::Routine watch_;
};

}  // namespace Kazven::Utils
