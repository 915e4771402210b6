#include "battle/presentation/RollingCurrencyController.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/presentation/RollingCurrency.h"
#include "engine/core/Random.h"
#include "engine/draw/Camera.h"
#include "foundation/IngameUtil.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(RollingCurrencyController);

namespace {

engine::Vec3 OnScreen(engine::Vec3 world) {
    engine::Camera* camera = IngameUtil::sMainCamera.get();
    return camera ? engine::Vec3(camera->WorldToScreen(world.XY())) : world;
}

}  // namespace

void RollingCurrencyController::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("PoolParent", PoolParent)("InitialObjectCount", InitialObjectCount)("Prefab", Prefab)("MoveTarget",
                                                                                            MoveTarget);
    f("TutoPrefab", TutoPrefab)("TutoMoveTarget", TutoMoveTarget)("CustomPrefab", CustomPrefab);
    f("CustomMoveTarget", CustomMoveTarget)("UICustomPrefab", UICustomPrefab)("UICustomMoveTarget",
                                                                              UICustomMoveTarget);
}
void RollingCurrencyController::OnAwake() {
    mObjectPool = MakePool(Prefab, PoolParent);
    mTutoObjectPool = MakePool(TutoPrefab, Core::EPoolParent::TutoDropPool);
    mCustomObjectPool = MakePool(CustomPrefab, Core::EPoolParent::DropEventPool);
    mUICustomObjectPool = MakePool(UICustomPrefab, Core::EPoolParent::UIEventRollingPool);
}
RollingCurrencyPool* RollingCurrencyController::MakePool(const engine::Ref<engine::SceneObject>& icon,
                                                         Core::EPoolParent parent) {
    if (!icon) return nullptr;
    auto& pool = Owner().AddComponent<RollingCurrencyPool>();
    pool.prefab = icon;
    pool.initialPoolCount = InitialObjectCount;
    pool.PoolParent = parent;
    pool.Initialize();
    return &pool;
}

void RollingCurrencyController::Launch(RollingCurrencyPool* pool,
                                       const engine::Ref<engine::SceneObject>& target, engine::Vec3 start,
                                       float size, const RollingLoad& load) {
    if (!pool || !target) return;
    float spread = std::min(size * 40, 200.0f);
    engine::Vec3 leap(engine::Random::Range(-spread, spread), engine::Random::Range(-spread, spread));
    float pause = engine::Random::Range(0.1f, 0.2f);
    pool->Pop(start)->icon->Roll(start + leap, *target, pause, load);
}
void RollingCurrencyController::RollCurrency(engine::Vec3 start, float size, double gold) {
    Launch(mObjectPool.get(), MoveTarget, OnScreen(start), size, {RollingLoad::Gold, "", 0, gold});
}
void RollingCurrencyController::TutoRoll(engine::Vec3 start, float size, const std::string& icon, int itemId,
                                         double count) {
    Launch(mTutoObjectPool.get(), TutoMoveTarget, OnScreen(start), size,
           {RollingLoad::GuideDrop, icon, itemId, count});
}
void RollingCurrencyController::CustomRoll(engine::Vec3 start, float size, const std::string& icon,
                                           int itemId, double count) {
    Launch(mCustomObjectPool.get(), CustomMoveTarget, OnScreen(start), size,
           {RollingLoad::EventDrop, icon, itemId, count});
}
void RollingCurrencyController::UICustomRoll(engine::Vec3 start, float size, const std::string& icon,
                                             int itemId, double count) {
    Launch(mUICustomObjectPool.get(), UICustomMoveTarget, start, size,
           {RollingLoad::EventDrop, icon, itemId, count});
}

}  // namespace Kazven::Ingame
