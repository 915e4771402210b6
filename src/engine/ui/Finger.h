#pragma once

#include <string>
#include <string_view>

#include "engine/math/Vec.h"
#include "engine/routines/Task.h"

namespace engine {

class SceneObject;

// A player's finger, for scripts and tests. It goes the way of a real touch: what does not show, or lies
// below something else, cannot be touched.
namespace Finger {

// "UILogin/Guest": an active object by its name, then names anywhere below it. "Row[2]" is the third one of
// that name, from the top of the tree.
SceneObject* Find(std::string_view path);

struct Spot {
    Vec2 position;       // screen units
    std::string reason;  // why it cannot be touched; empty when it can
};
Spot SpotOf(std::string_view path);

// Each takes a few frames and fails with the reason when the widget cannot be touched.
Task<> Tap(std::string path);
Task<> Drag(Vec2 from, Vec2 to, double seconds);
Task<> Type(std::string path, std::string text);  // replaces what the field holds
Task<> Back();

}  // namespace Finger

}  // namespace engine
