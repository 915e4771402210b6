#pragma once

#include "engine/draw/ParticleSystem.h"
#include "engine/objects/SceneObject.h"

namespace Kazven::Ingame {

// All particles on an object and below it, played and stopped together.
class BeamEffects {
public:
    BeamEffects() = default;
    explicit BeamEffects(const engine::SceneObject& object) {
        for (auto* part : object.GetComponentsInChildren<engine::ParticleSystem>(true))
            parts_.emplace_back(part);
    }
    void Play() const {
        for (const auto& part : parts_)
            if (part) part->Play();
    }
    void Stop() const {
        for (const auto& part : parts_)
            if (part) part->Stop();
    }

private:
    std::vector<engine::Ref<engine::ParticleSystem>> parts_;
};

}  // namespace Kazven::Ingame
