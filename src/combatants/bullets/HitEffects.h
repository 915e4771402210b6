#pragma once

#include <cstdint>

#include "engine/math/Vec.h"

namespace engine {
class SceneObject;
}

namespace Kazven::Ingame {

// The light of shots, hits and explosions; nothing for -1, and when the player has switched it off.
void PlayHitEffect(int32_t hash, engine::Vec3 place, engine::SceneObject* parent = nullptr);

}  // namespace Kazven::Ingame
