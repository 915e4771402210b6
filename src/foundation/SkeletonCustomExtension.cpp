#include "foundation/SkeletonCustomExtension.h"

#include "engine/skeleton/Puppet.h"

namespace Kazven::SkeletonCustomExtension {

void SetAnimationChecked(engine::Puppet* component, std::string_view animationName, bool loop,
                         int trackIndex) {
    if (!ExistAnimation(component, animationName)) return;
    component->SetToSetupPose();
    component->Play(animationName, loop, static_cast<size_t>(trackIndex));
}

bool ExistAnimation(const engine::Puppet* component, std::string_view animationName) {
    return component && component->FindAnimation(animationName);
}

void SetSkin(engine::Puppet* component, std::string_view skinName) {
    if (component) component->SetSkin(skinName);
}

float GetAnimationDuration(const engine::Puppet* component, std::string_view animationName) {
    const engine::SkeletonAnimation* animation =
        component ? component->FindAnimation(animationName) : nullptr;
    return animation ? animation->Length : 0;
}

}  // namespace Kazven::SkeletonCustomExtension
