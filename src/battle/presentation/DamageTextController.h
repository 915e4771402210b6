#pragma once

#include "engine/math/Color.h"
#include "foundation/MonoSingleton.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class DamageTextPool;
struct kzDamageInfo;

struct DamageFontInfo {
    engine::Color TextColor;
    bool IsMinor = false;  // small, and never over a number that is not
    void Describe(engine::Fields& f);
};

// Shows the number of every hit for a second.
class DamageTextController final : public MonoSingleton<DamageTextController> {
public:
    Core::EPoolParent PoolParent = Core::EPoolParent::DamageTextPool;
    int InitialObjectCount = 30;
    engine::Ref<engine::SceneObject> DamageTextPrefab;
    DamageFontInfo InfoNormal, InfoSkill, InfoBuff, InfoHeal;

    void PrintDamageText(const kzDamageInfo& hit);
    void UpdateController();  // once a frame
    void ReturnToPoolAll();

    void Describe(engine::Fields& f) override;

protected:
    void OnAwake() override;

private:
    engine::Ref<DamageTextPool> mObjectPool;
};

}  // namespace Kazven::Ingame
