#pragma once

#include "combatants/bullets/PoolList.h"
#include "engine/core/App.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class Shield;
class ShieldPool;

class ShieldObject final : public Core::PlacedPoolObject<ShieldPool, ShieldObject> {
public:
    engine::Ref<Shield> shield;

protected:
    void SetReferences() override;
};

// Shields of one template.
class ShieldPool final : public Core::ObjectPool<ShieldPool, ShieldObject, engine::Vec3> {
public:
    void Awake() override;
    void OnDestroy() override;
};

// Every pool of shields. The game manager steps and clears them all.
class ShieldPools final : public engine::Service, public PoolList<ShieldPool> {
public:
    void UpdateShields(float dt);
};

}  // namespace Kazven::Ingame
