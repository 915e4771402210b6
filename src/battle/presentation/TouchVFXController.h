#pragma once

#include <vector>

#include "foundation/touch/TouchInput.h"

namespace engine {
class ParticleSystem;
}

namespace Kazven::Ingame {

// A small burst wherever the player touches. If he touches faster than the bursts come back, he sees none for
// a moment.
class TouchVFXController final : public Core::TouchInput {
public:
    std::vector<engine::Ref<engine::ParticleSystem>> TouchVFXArray;

    void OnEnable() override;
    void Update() override { UpdateTouch(); }
    void Describe(engine::Fields& f) override;

protected:
    void OnTouchBegan() override;
    void OnTouchMoved() override {}
    void OnTouchEnded() override {}

private:
    engine::Task<> FlushEverySecond();
    void Plushing();

    size_t next_ = 0;  // burst to hand out; after the first flush the first one rests
};

}  // namespace Kazven::Ingame
