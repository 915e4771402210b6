#pragma once

#include <string>

#include "engine/math/Vec.h"
#include "foundation/MonoSingleton.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class RollingCurrency;
class RollingCurrencyPool;

// Icons that leap out of what drops them and fly to a counter. What they bring is the player's at once: they may
// be hidden, and the game may end before they land.
class RollingCurrencyController final : public MonoSingleton<RollingCurrencyController> {
public:
    Core::EPoolParent PoolParent = Core::EPoolParent::CurrencyPool;
    int InitialObjectCount = 30;
    // The icon, and where it lands: gold, drops of the guide, of drop events, of event pages.
    engine::Ref<engine::SceneObject> Prefab, MoveTarget, TutoPrefab, TutoMoveTarget;
    engine::Ref<engine::SceneObject> CustomPrefab, CustomMoveTarget, UICustomPrefab, UICustomMoveTarget;

    // `size`: how far they leap, by the height of who drops them.
    void RollCurrency(engine::Vec3 start, float size, double gold);
    void TutoRoll(engine::Vec3 start, float size, const std::string& icon, int itemId, double count);
    void CustomRoll(engine::Vec3 start, float size, const std::string& icon, int itemId, double count);
    // From a place on the screen.
    void UICustomRoll(engine::Vec3 start, float size, const std::string& icon, int itemId, double count);

    void Describe(engine::Fields& f) override;

protected:
    void OnAwake() override;

private:
    // Nothing without an icon: that kind does not fly.
    RollingCurrencyPool* MakePool(const engine::Ref<engine::SceneObject>& icon, Core::EPoolParent parent);
    // Nothing while nobody would see it.
    static RollingCurrency* Launch(RollingCurrencyPool* pool, const engine::Ref<engine::SceneObject>& target,
                                   engine::Vec3 start, float size);
    static void LaunchItem(RollingCurrencyPool* pool, const engine::Ref<engine::SceneObject>& target,
                           engine::Vec3 start, float size, const std::string& icon, int itemId);

    engine::Ref<RollingCurrencyPool> mObjectPool, mTutoObjectPool, mCustomObjectPool, mUICustomObjectPool;
};

}  // namespace Kazven::Ingame
