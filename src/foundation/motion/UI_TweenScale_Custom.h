#pragma once

#include "engine/math/Curve.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven {

// Scales a widget along a curve, again and again while it shows.
class UI_TweenScale_Custom final : public engine::Component {
public:
    engine::Curve animCurve;   // of both axes; of x alone when not uniform
    engine::Curve animCurveY;  // of y when not uniform
    float speed = 1;           // seconds of the curve in a second
    bool isLoop = false;       // goes on although the curve has no length
    bool playEnable = false;   // plays by itself whenever it shows
    bool isUniform = true;

    void Play();
    // Ends it and gives the widget its first scale back.
    void ResetTween();

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override { ResetTween(); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Tween();

    engine::Vec3 initScale;
};

}  // namespace Kazven
