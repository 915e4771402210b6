#include "battle/presentation/VFXObject_ReleaseManager.h"

#include <algorithm>
#include <utility>

#include "engine/core/App.h"

namespace Kazven {

ENGINE_COMPONENT(VFXObject_ReleaseManager);

void VFXObject_ReleaseManager::Remove(const Core::PoolObjectBase& vfx) {
    auto found = std::ranges::find(_vfxs, &vfx, [](const auto& entry) { return entry.get(); });
    if (found != _vfxs.end()) _vfxs.erase(found);
}

void VFXObject_ReleaseManager::OnDisable() {
    // Each of them takes itself off the list as it goes.
    auto effects = std::exchange(_vfxs, {});
    if (engine::App::IsQuitting()) return;
    for (const auto& effect : effects) effect->ReturnToPool();
}

}  // namespace Kazven
