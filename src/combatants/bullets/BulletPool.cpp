#include "combatants/bullets/BulletPool.h"

#include "combatants/bullets/Bullet.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(BulletPool);

void BulletObject::SetReferences() {
    bullet = instance->GetComponent<Bullet>();
    bullet->bulletPoolObject = weak_from_this();
}

void BulletPool::Awake() { engine::Get<BulletPools>().Add(*this); }
void BulletPool::OnDestroy() { engine::Get<BulletPools>().Remove(*this); }

void BulletPools::UpdateBullets(float dt) {
    ForAwake([dt](BulletObject& entry) { entry.bullet->UpdateBullet(dt); });
}

}  // namespace Kazven::Ingame
