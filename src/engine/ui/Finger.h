#pragma once

#include "engine/math/Vec.h"

#include <string>
#include <string_view>

namespace engine {

class SceneObject;

// Finds widgets as a player does, for scripts and tests: what does not show, or lies below something else, cannot be
// touched.
namespace Finger {

struct Spot {
    Vec2 position;       // screen units
    std::string reason;  // why it cannot be touched; empty when it can
};

// "UILogin/Guest": an active object by its name, then names anywhere below it.
SceneObject* Find(std::string_view path);
Spot SpotOf(std::string_view path);

}  // namespace Finger

}  // namespace engine
