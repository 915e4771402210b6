#include <gtest/gtest.h>

#include "engine/objects/ObjectTree.h"
#include "engine/templates/Fields.h"
#include "foundation/MonoSingleton.h"
#include "foundation/ObjectPool.h"
#include "support/World.h"

using namespace Kazven;
using engine::Ref;
using engine::SceneObject;

namespace Game::Managers {

// Looks for its neighbour while it wakes.
class Second;
class First : public MonoSingleton<First> {
public:
    Ref<Second> neighbour;

protected:
    void OnAwake() override;
};
class Second : public MonoSingleton<Second> {};
void First::OnAwake() { neighbour = Second::Instance(); }

}  // namespace Game::Managers

using Game::Managers::First;
using Game::Managers::Second;

TEST(MonoSingleton, ManagersOfAScenesRootFindEachOtherBeforeTheyWake) {
    World world;
    engine::Scenes::Define("Data", [] {
        SceneObject& root = engine::CreateObject("DataRoot");
        root.AddComponent<First>();
        root.AddComponent<Second>();
    });
    engine::Scenes::Load("Data");
    world.Frame();
    SceneObject* root = engine::FindObject("DataRoot");
    ASSERT_TRUE(root);
    EXPECT_EQ(First::Instance()->neighbour, root->GetComponent<Second>());
    EXPECT_EQ(engine::FindComponents<Second>().size(), 1u);
}

TEST(MonoSingleton, OneLivesAtATime) {
    World world;
    First* first = First::Instance();
    EXPECT_EQ(first->Owner().Name, "@Game.Managers.First");

    SceneObject& other = engine::CreateObject("Other");
    Ref<SceneObject> duplicate = other;
    other.AddComponent<First>();
    EXPECT_FALSE(duplicate);
    EXPECT_EQ(First::Instance(), first);

    first->Owner().SetActive(false);  // known already, so it stays the one
    EXPECT_EQ(First::Instance(), first);
    for (const Ref<SceneObject>& object : std::vector(SingletonObjects())) engine::Destroy(object);
    SceneObject& asleep = engine::CreateObject("Asleep");
    asleep.SetActive(false);
    asleep.AddComponent<First>();
    EXPECT_NE(First::Instance(), asleep.GetComponent<First>());

    world.app->Quit();
    engine::Destroy(First::Instance());
    EXPECT_EQ(First::Instance(), nullptr);
}

namespace {

class LoggedSparks;
struct LoggedSpark : Core::PoolObject<LoggedSparks, LoggedSpark, int> {
    std::string log;
    void WakeUp(const int& place) override { log += std::to_string(place); }
    void Sleep() override {
        log += "S";
        instance->SetActive(false);
    }
};
class LoggedSparks : public Core::ObjectPool<LoggedSparks, LoggedSpark, int> {};

}  // namespace

TEST(ObjectPool, MotionsEndWithTheirUser) {
    World world;
    auto prefab = engine::ObjectTree::CreatePrototype("Spark");
    engine::ObjectTree::CreatePrototypeBelow("Core", *prefab);
    engine::CreateObject("PoolingObject");
    auto& sparks = engine::CreateObject("Sparks").AddComponent<LoggedSparks>();
    sparks.prefab = *prefab;

    SceneObject& spark = *sparks.Pop()->instance;
    spark.SetActive(true);
    engine::Tween::MoveBy(spark, {8, 0}, 1);
    engine::Tween::PunchScale(spark.Child(0), {1, 1}, 1);
    world.Run(0.04);
    EXPECT_GT(spark.Child(0).GetTransform().LocalScale().x, 1);
    sparks.ReturnToPoolAll();

    ASSERT_EQ(sparks.Pop()->instance, &spark);
    spark.SetActive(true);
    spark.GetTransform().SetPosition({3, 0});
    world.Run(2);
    EXPECT_EQ(spark.GetTransform().Position().x, 3);
    EXPECT_EQ(spark.Child(0).GetTransform().LocalScale().x, 1);
}

TEST(ObjectPool, TheOldestFreeEntryGoesFirst) {
    World world;
    auto prefab = engine::ObjectTree::CreatePrototype("Spark");
    engine::CreateObject("PoolingObject");
    SceneObject& owner = engine::CreateObject("Sparks");
    auto& sparks = owner.AddComponent<LoggedSparks>();
    sparks.prefab = *prefab;
    sparks.initialPoolCount = 2;
    sparks.Initialize();
    sparks.Initialize();
    ASSERT_EQ(sparks.pool.size(), 2u);

    auto a = sparks.Pop(), b = sparks.Pop(7), c = sparks.Pop(8);
    EXPECT_EQ(a->log + "," + b->log + "," + c->log, "S,S7,S8");  // the third is made when it is needed
    c->ReturnToPool();
    a->ReturnToPool();
    EXPECT_EQ(sparks.Pop(), a);
    EXPECT_EQ(sparks.Pop(), c);

    // With the parent its objects end, and their entries with them.
    sparks.ReturnToPoolAll();
    engine::Destroy(engine::FindObject("PoolingObject"));
    world.Frame();
    engine::CreateObject("PoolingObject");
    auto fresh = sparks.Pop();
    EXPECT_TRUE(fresh->instance);
    EXPECT_EQ(sparks.pool, std::vector{fresh});
    EXPECT_EQ(fresh->instance->Parent(), engine::FindObject("PoolingObject"));

    // What is still out when the pool is cleared or gone comes back to nothing.
    sparks.ClearPool();
    fresh->ReturnToPool();
    auto last = sparks.Pop();
    engine::Destroy(owner);
    last->ReturnToPool();
    EXPECT_EQ(last->log, "S");
}
