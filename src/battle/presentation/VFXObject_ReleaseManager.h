#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "foundation/ObjectPool.h"

namespace Kazven {

// Stands on an object below which pooled effects play. When the object ends or is switched off, they go home to their
// pools: they neither end with it nor show again in its next life.
class VFXObject_ReleaseManager final : public engine::Component {
public:
    void Add(std::shared_ptr<Core::PoolObjectBase> vfx) { _vfxs.push_back(std::move(vfx)); }
    // An effect that has gone home by itself.
    void Remove(const Core::PoolObjectBase& vfx);

    void OnDisable() override;

private:
    std::vector<std::shared_ptr<Core::PoolObjectBase>> _vfxs;
};

}  // namespace Kazven
