#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/objects/ObjectTree.h"
#include "engine/objects/Scenes.h"
#include "engine/world/Body.h"
#include "engine/world/Collider.h"
#include "engine/world/FlatWorld.h"

using namespace engine;

namespace {

// Flies over the battlefield, from edge to edge, and counts whom it meets.
class Shot final : public Component {
public:
    Vec2 Way;
    int Hits = 0;

    void OnTriggerEnter(Collider&) override { ++Hits; }
    void FixedUpdate() override {
        Vec2 place = GetTransform().Position().XY() + Way * Time::FixedStep();
        if (std::abs(place.x) > 24 || std::abs(place.y) > 13.5f)
            GetComponent<Body>()->Place(-GetTransform().Position());
        else
            GetComponent<Body>()->MoveTo(place);
    }
};

}  // namespace

// Movement and contacts of so many bullets among 40 units: one fixed step.
static void Contacts(benchmark::State& state) {
    AppOptions options;
    options.seed = 1;
    App app(options);
    for (int i = 0; i < 40; ++i) {
        SceneObject& unit = CreateObject("Unit");
        unit.GetTransform().SetPosition({i % 8 * 5.5f - 20, i / 8 * 5.0f - 10});
        unit.AddComponent<Body>();
        unit.AddComponent<CapsuleCollider>().Height = 2.5f;
    }
    SceneObject& pool = CreateObject("Pool");
    for (int i = 0; i < state.range(0); ++i) {
        SceneObject& bullet = CreateObject("Bullet", &pool);
        bullet.SetActive(false);
        float heading = Random::Range(0.0f, 360.0f);
        bullet.GetTransform().SetPosition({Random::Range(-24.0f, 24.0f), Random::Range(-13.0f, 13.0f)});
        bullet.GetTransform().SetRotation(heading);
        bullet.AddComponent<Body>();
        auto& collider = bullet.AddComponent<CapsuleCollider>();
        collider.Trigger = true;
        collider.Axis = CapsuleAxis::Along;
        collider.Radius = 0.3f;
        float turn = heading * DegreesToRadians;
        bullet.AddComponent<Shot>().Way = Vec2{std::cos(turn), std::sin(turn)} * Random::Range(10.0f, 50.0f);
        bullet.SetActive(true);
    }
    app.Step(0);
    for (auto _ : state) {
        app.Get<ObjectTree>().RunFixedUpdates();
        app.Get<FlatWorld>().FixedStep(Time::FixedStep());
    }
    int hits = 0;
    for (Shot* shot : FindComponents<Shot>()) hits += shot->Hits;
    state.counters["hits"] = benchmark::Counter(hits, benchmark::Counter::kAvgIterations);
}
BENCHMARK(Contacts)->Arg(500)->Arg(2000)->Unit(benchmark::kMicrosecond);
