#include "combatants/shields/ShieldPool.h"

#include "combatants/shields/Shield.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(ShieldPool);

void ShieldObject::SetReferences() {
    shield = instance->GetComponent<Shield>();
    shield->shieldPoolObject = weak_from_this();
}

void ShieldPool::Awake() { engine::Get<ShieldPools>().Add(*this); }
void ShieldPool::OnDestroy() { engine::Get<ShieldPools>().Remove(*this); }

void ShieldPools::UpdateShields(float dt) {
    ForAwake([dt](ShieldObject& entry) { entry.shield->UpdateShield(dt); });
}

}  // namespace Kazven::Ingame
