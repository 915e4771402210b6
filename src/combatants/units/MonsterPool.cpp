#include "combatants/units/MonsterPool.h"

#include "combatants/units/MonsterBehaviour.h"
#include "engine/world/Collider.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(MonsterPool);

MonsterPool& MonsterPool::GetObjectPool(engine::SceneObject& prefab, int initialPoolCount) {
    for (MonsterPool* pool : engine::FindComponents<MonsterPool>())
        if (pool->prefab == &prefab) return *pool;
    auto& pool = engine::CreateObject(prefab.Name + "_Pool").AddComponent<MonsterPool>();
    pool.prefab = prefab;
    pool.initialPoolCount = initialPoolCount;
    return pool;
}

void MonsterPoolObject::SetReferences() {
    monsterBh = instance->GetComponent<MonsterBehaviour>();
    if (monsterBh) monsterBh->PoolObject = weak_from_this();
}
void MonsterPoolObject::WakeUp(const engine::Vec3& position) {
    instance->GetTransform().SetPosition(position);
    instance->SetActive(true);
}
void MonsterPoolObject::Sleep() {
    if (instance) instance->SetActive(false);
}

}  // namespace Kazven::Ingame
