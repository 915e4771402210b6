#pragma once

#include <string_view>

namespace engine {
class Puppet;
}

// For skeletons of the world and of screens that may be missing, or may lack what is asked for.
namespace Kazven::SkeletonCustomExtension {

// Starts the animation from the set-up pose. Without it everything stays as it is.
void SetAnimationChecked(engine::Puppet* component, std::string_view animationName, bool loop,
                         int trackIndex = 0);
bool ExistAnimation(const engine::Puppet* component, std::string_view animationName);
void SetSkin(engine::Puppet* component, std::string_view skinName);
// In seconds; 0 for a missing one.
float GetAnimationDuration(const engine::Puppet* component, std::string_view animationName);

}  // namespace Kazven::SkeletonCustomExtension
