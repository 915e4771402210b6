#pragma once

#include <memory>

#include "engine/math/Vec.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class MonsterBehaviour;
class MonsterPool;

class MonsterPoolObject final : public Core::PoolObject<MonsterPool, MonsterPoolObject, engine::Vec3> {
public:
    engine::Ref<MonsterBehaviour> monsterBh;
    bool First = true;  // its effects have not been loaded yet

    void WakeUp(const engine::Vec3& position) override;
    void Sleep() override;

protected:
    void SetReferences() override;
};

// Monsters of one template.
class MonsterPool final : public Core::ObjectPool<MonsterPool, MonsterPoolObject, engine::Vec3> {
public:
    // The pool of that template; it is made when there is none.
    static MonsterPool& GetObjectPool(engine::SceneObject& prefab, int initialPoolCount);
};

}  // namespace Kazven::Ingame
