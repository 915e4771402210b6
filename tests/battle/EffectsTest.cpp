#include <gtest/gtest.h>

#include "battle/presentation/CameraShaker.h"
#include "battle/presentation/VFXObject_ReleaseManager.h"
#include "data/profile/SettingData.h"
#include "foundation/ObjectPool.h"
#include "support/World.h"

using namespace Kazven;

TEST(CameraShaker, OnlyAStrongerShakeReplacesOne) {
    World world;
    using Utils::CameraShaker;
    auto& shaker = engine::CreateObject("Camera").AddComponent<CameraShaker>();
    shaker.GetTransform().SetLocalPosition({5, 5});
    shaker.SetEnabled(false);
    shaker.SetEnabled(true);
    auto away = [&] { return engine::Distance(shaker.GetTransform().LocalPosition(), {5, 5}); };

    Data::SettingData::SetCameraShake(false);
    CameraShaker::Shake(0.2f, 0.1f);
    world.Run(0.05);
    EXPECT_EQ(away(), 0);

    Data::SettingData::SetCameraShake(true);
    CameraShaker::Shake(0.17f, 0.1f);
    CameraShaker::Shake(0.12f, 10);
    world.Run(0.05);
    EXPECT_NEAR(away(), 0.17f, 1e-5f);
    CameraShaker::Shake(0.2f, 0.1f);
    world.Run(0.05);
    EXPECT_NEAR(away(), 0.2f, 1e-5f);
    world.Run(0.07);
    EXPECT_EQ(away(), 0);

    CameraShaker::Shake(1, 0.1f);  // so soon
    world.Run(0.05);
    EXPECT_EQ(away(), 0);
    world.Run(0.1);
    CameraShaker::Shake(1, 0.1f);
    world.Run(0.05);
    EXPECT_NEAR(away(), 1, 1e-5f);
}

namespace {

class Sparks;
struct Spark : Core::PoolObject<Sparks, Spark> {
    engine::Ref<VFXObject_ReleaseManager> holder;
    void ReturnToPool() override;
    void Sleep() override {
        if (holder) holder->Remove(*this);
    }
};
class Sparks : public Core::ObjectPool<Sparks, Spark> {};
void Spark::ReturnToPool() {
    if (instance && objectPool) instance->SetParent(objectPool->Parent());
    PoolObject::ReturnToPool();
}

}  // namespace

TEST(VFXObject_ReleaseManager, EffectsOutliveWhatTheyPlayOn) {
    World world;
    engine::SceneObject& prefab = engine::CreateObject("Spark");
    engine::CreateObject("PoolingObject");
    auto& sparks = engine::CreateObject("Sparks").AddComponent<Sparks>();
    sparks.prefab = prefab;

    engine::SceneObject& unit = engine::CreateObject("Unit");
    auto& holder = unit.AddComponent<VFXObject_ReleaseManager>();
    for (bool ends : {false, true}) {
        SCOPED_TRACE(ends ? "destroyed" : "switched off");
        unit.SetActive(true);
        for (int i = 0; i < 3; ++i) {
            auto spark = sparks.Pop();
            spark->instance->SetParent(&unit);
            spark->holder = holder;
            holder.Add(spark);
        }
        sparks.pool[1]->ReturnToPool();
        ends ? engine::Destroy(unit) : unit.SetActive(false);
        world.Frame();
        world.Frame();
        for (const auto& spark : sparks.pool) {
            EXPECT_TRUE(spark->inPool);
            ASSERT_TRUE(spark->instance);
            EXPECT_EQ(spark->instance->Parent(), sparks.Parent());
        }
    }
}
