#pragma once

#include <memory>

#include "combatants/bullets/PoolList.h"
#include "engine/core/App.h"
#include "engine/math/Vec.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class MonsterBehaviour;
class MonsterPool;

class MonsterPoolObject final : public Core::PlacedPoolObject<MonsterPool, MonsterPoolObject> {
public:
    engine::Ref<MonsterBehaviour> monsterBh;
    bool First = true;  // its effects have not been loaded yet

protected:
    void SetReferences() override;
};

// Monsters of one template.
class MonsterPool final : public Core::ObjectPool<MonsterPool, MonsterPoolObject, engine::Vec3> {
public:
    void Awake() override;
    void OnDestroy() override;
};

// Every pool of monsters.
class MonsterPools final : public engine::Service, public PoolList<MonsterPool> {};

}  // namespace Kazven::Ingame
