#include "combatants/units/MonsterPool.h"

#include "combatants/units/MonsterBehaviour.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(MonsterPool);

void MonsterPool::Awake() { engine::Get<MonsterPools>().Add(*this); }
void MonsterPool::OnDestroy() { engine::Get<MonsterPools>().Remove(*this); }

void MonsterPoolObject::SetReferences() {
    monsterBh = instance->GetComponent<MonsterBehaviour>();
    if (monsterBh) monsterBh->PoolObject = weak_from_this();
}

}  // namespace Kazven::Ingame
