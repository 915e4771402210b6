#pragma once

#include "foundation/MonoSingleton.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class CharacterBehaviour;
class CharacterStatusUIPool;
class Damageable;
class IStatusBar;
class IStatusUI;
class Shield;

// Gives units and shields the bars over their heads.
class CharacterStatusUIController final : public MonoSingleton<CharacterStatusUIController> {
public:
    Core::EPoolParent PoolParent = Core::EPoolParent::CharacterUIPool;
    int InitialObjectCount = 20;
    engine::Ref<engine::SceneObject> CharacterStatusUIPrefab;

    // A bar that follows the unit and its hit points until it is given back. Nothing without a template.
    IStatusBar* Assign(CharacterBehaviour& unit);
    IStatusBar* Assign(Shield& shield);

    void Describe(engine::Fields& f) override;

protected:
    void OnAwake() override;

private:
    IStatusBar* Bind(IStatusUI& shown, engine::SceneObject& anchor, Damageable& health);

    engine::Ref<CharacterStatusUIPool> mObjectPool;
};

}  // namespace Kazven::Ingame
