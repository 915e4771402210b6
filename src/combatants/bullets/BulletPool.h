#pragma once

#include "combatants/bullets/PoolList.h"
#include "engine/core/App.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class Bullet;
class BulletPool;

class BulletObject final : public Core::PlacedPoolObject<BulletPool, BulletObject> {
public:
    engine::Ref<Bullet> bullet;

protected:
    void SetReferences() override;
};

// Bullets of one template.
class BulletPool final : public Core::ObjectPool<BulletPool, BulletObject, engine::Vec3> {
public:
    void Awake() override;
    void OnDestroy() override;
};

// Every pool of bullets. The game manager steps and clears them all.
class BulletPools final : public engine::Service, public PoolList<BulletPool> {
public:
    void UpdateBullets(float dt);
};

}  // namespace Kazven::Ingame
