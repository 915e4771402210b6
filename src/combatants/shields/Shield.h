#pragma once

#include <memory>

#include "combatants/units/IStatusUI.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace Kazven::Ingame {

class CharacterBehaviour;
class Damageable_Shield;
class ShieldObject;

// A shield that a skill has put up: it stops bullets until it breaks or its time is over.
class Shield : public engine::Component, public IStatusUI {
public:
    engine::Ref<engine::SceneObject> TRUhd;  // where its bar floats
    std::weak_ptr<ShieldObject> shieldPoolObject;

    Damageable* GetDamageable() const override;
    EAttr Attr() const override;
    ERace Race() const override;
    std::string Name() const override;
    int Lv() const override;
    int ShowLv() const override { return Lv(); }
    bool IsMonsterSide() const override;
    bool IsEmptyBuff() const override { return true; }
    bool IsDead() const override;

    void UpdateShield(float dt);  // once a fixed step
    void ReturnToPool();
    void DoCollision(Damageable& damageable, engine::Vec3 contact);  // another hit

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Ingame
