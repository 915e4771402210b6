#include "battle/presentation/RollingCurrencyController.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/presentation/RollingCurrency.h"
#include "data/goals/BehaviourTracker.h"
#include "engine/core/Random.h"
#include "engine/draw/Camera.h"
#include "foundation/IngameUtil.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(RollingCurrencyController);

namespace {

engine::Vec3 OnScreen(engine::Vec3 world) {
    engine::Camera* camera = IngameUtil::sMainCamera.get();
    return camera ? engine::Vec3(camera->WorldToScreen(world.XY())) : world;
}

// False when there is nothing to grant.
bool GrantDrop(int itemId, double count) {
    if (itemId == 0 || count == 0) return false;
    Data::ItemsData::Instance()->AddItem(itemId, count, eItemLogResult::UNKNOWN, false, Data::Caps::Apply,
                                         true);
    return true;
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

RollingCurrency* RollingCurrencyController::Launch(RollingCurrencyPool* pool,
                                                   const engine::Ref<engine::SceneObject>& target,
                                                   engine::Vec3 start, float size) {
    if (!pool || !target || !target->IsActive()) return nullptr;
    float spread = std::min(size * 40, 200.0f);
    engine::Vec3 leap(engine::Random::Range(-spread, spread), engine::Random::Range(-spread, spread));
    float pause = engine::Random::Range(0.1f, 0.2f);
    RollingCurrency* icon = pool->Pop(start)->icon.get();
    icon->Roll(start + leap, *target, pause);
    return icon;
}
void RollingCurrencyController::LaunchItem(RollingCurrencyPool* pool,
                                           const engine::Ref<engine::SceneObject>& target, engine::Vec3 start,
                                           float size, const std::string& icon, int itemId) {
    if (RollingCurrency* flying = Launch(pool, target, start, size)) flying->SetCustomItemImg(icon, itemId);
}

void RollingCurrencyController::RollCurrency(engine::Vec3 start, float size, double gold) {
    if (gold > 0)
        Data::ItemsData::Instance()->AddItem(Data::ItemsData::ITEM_ID_GOLD, gold, eItemLogResult::UNKNOWN,
                                             false, Data::Caps::Ignore, true);
    Launch(mObjectPool.get(), MoveTarget, OnScreen(start), size);
}
void RollingCurrencyController::TutoRoll(engine::Vec3 start, float size, const std::string& icon, int itemId,
                                         double count) {
    if (GrantDrop(itemId, count))
        BehaviourTracker::Append(EBehaviour::get_dropitem, static_cast<int>(count), 0);
    LaunchItem(mTutoObjectPool.get(), TutoMoveTarget, OnScreen(start), size, icon, itemId);
}
void RollingCurrencyController::CustomRoll(engine::Vec3 start, float size, const std::string& icon,
                                           int itemId, double count) {
    if (GrantDrop(itemId, count)) GameManager::Instance()->RefreshEventWealthDelegate();
    LaunchItem(mCustomObjectPool.get(), CustomMoveTarget, OnScreen(start), size, icon, itemId);
}
void RollingCurrencyController::UICustomRoll(engine::Vec3 start, float size, const std::string& icon,
                                             int itemId, double count) {
    if (GrantDrop(itemId, count)) GameManager::Instance()->RefreshEventWealthDelegate();
    LaunchItem(mUICustomObjectPool.get(), UICustomMoveTarget, start, size, icon, itemId);
}

}  // namespace Kazven::Ingame
