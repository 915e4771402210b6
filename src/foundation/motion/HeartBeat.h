#pragma once

#include <optional>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven::Action {

// Lets its object beat like a heart while it shows.
class HeartBeat final : public engine::Component {
public:
    float BeatScaleOffset = 1.05f;              // how large it gets
    float BeatUpSpeed = 5, BeatDownSpeed = 20;  // share of the difference left that a second covers
    float BeatDelay = 0;                        // seconds between beats
    float BeatSensitivity = 0.01f;              // so near is there

    void StartBeat();

    void OnEnable() override { StartBeat(); }
    // Hidden in the middle of a beat, the object has its own size when it shows again.
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Beat();

    std::optional<engine::Vec3> restingScale_;  // while it beats
    engine::Routine beat_;
};

}  // namespace Kazven::Action
