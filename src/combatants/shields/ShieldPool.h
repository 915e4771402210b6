#pragma once

#include <memory>
#include <vector>

#include "engine/core/App.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class Shield;
class ShieldPool;

class ShieldObject final : public Core::PoolObject<ShieldPool, ShieldObject, engine::Vec3> {
public:
    engine::Ref<Shield> shield;

    void WakeUp(const engine::Vec3& position) override;
    void Sleep() override;

protected:
    void SetReferences() override;
};

// Shields of one template.
class ShieldPool final : public Core::ObjectPool<ShieldPool, ShieldObject, engine::Vec3> {
public:
    void Awake() override;
    void OnDestroy() override;
};

// Every pool of shields in the running program. The game manager steps and clears them all.
class ShieldPools final : public engine::Service {
public:
    std::vector<engine::Ref<ShieldPool>> sPoolList;

    void UpdateShields(float dt);
    void ReturnAll();
};

}  // namespace Kazven::Ingame
