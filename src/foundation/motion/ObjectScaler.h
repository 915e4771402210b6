#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven::Action {

// Scales its object between the scale of its template and another one.
class ObjectScaler final : public engine::Component {
public:
    float Speed = 0;  // share of the difference left that it covers in a second
    engine::Vec3 TargetScale;
    bool Bounce = false;  // goes too far, then settles around the scale of the template

    void ScaleToOrg(bool animated) { ScaleTo(mOrgScale, animated); }
    void ScaleToTarget(bool animated) { ScaleTo(TargetScale, animated); }

    void Awake() override;
    void Describe(engine::Fields& f) override;

private:
    void ScaleTo(engine::Vec3 scale, bool animated);
    engine::Task<> Scale(engine::Vec3 target);

    engine::Vec3 mOrgScale;
    engine::Routine mCoroutine;
};

}  // namespace Kazven::Action
