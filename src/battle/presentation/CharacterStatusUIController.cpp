#include "battle/presentation/CharacterStatusUIController.h"

#include "battle/hud/CharacterStatusUI.h"
#include "combatants/damage/Damageable.h"
#include "combatants/shields/Shield.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(CharacterStatusUIController);

class CharacterStatusUIObject final
    : public Core::PlacedPoolObject<CharacterStatusUIPool, CharacterStatusUIObject> {
public:
    engine::Ref<UI::CharacterStatusUI> statusUI;

protected:
    void SetReferences() override {
        statusUI = instance->GetComponent<UI::CharacterStatusUI>();
        if (statusUI) statusUI->PoolObject = weak_from_this();
    }
};

class CharacterStatusUIPool final
    : public Core::ObjectPool<CharacterStatusUIPool, CharacterStatusUIObject, engine::Vec3> {};

void CharacterStatusUIController::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("PoolParent", PoolParent)("InitialObjectCount", InitialObjectCount);
    f("CharacterStatusUIPrefab", CharacterStatusUIPrefab);
}

void CharacterStatusUIController::OnAwake() {
    auto& pool = Owner().AddComponent<CharacterStatusUIPool>();
    pool.initialPoolCount = InitialObjectCount;
    pool.PoolParent = PoolParent;
    pool.prefab = CharacterStatusUIPrefab;
    pool.Initialize();
    mObjectPool = pool;
}

IStatusBar* CharacterStatusUIController::Bind(IStatusUI& shown, engine::SceneObject& anchor,
                                              Damageable& health) {
    if (!mObjectPool) return nullptr;
    UI::CharacterStatusUI* bar = mObjectPool->Pop(anchor.GetTransform().Position())->statusUI.get();
    if (!bar) return nullptr;
    bar->RefHUDTransform = anchor;
    bar->RefUIInterface = shown;
    bar->healthListener = health.OnHealthSet.Add(*bar, &UI::CharacterStatusUI::OnHpChange);
    return bar;
}
IStatusBar* CharacterStatusUIController::Assign(CharacterBehaviour& unit) {
    engine::SceneObject* anchor = unit.RefStatusUIPosition ? unit.RefStatusUIPosition.get() : &unit.Owner();
    return unit.RefDamageable ? Bind(unit, *anchor, *unit.RefDamageable) : nullptr;
}
IStatusBar* CharacterStatusUIController::Assign(Shield& shield) {
    engine::SceneObject* anchor = shield.TRUhd ? shield.TRUhd.get() : &shield.Owner();
    Damageable* health = shield.GetDamageable();
    return health ? Bind(shield, *anchor, *health) : nullptr;
}

}  // namespace Kazven::Ingame
