#include <benchmark/benchmark.h>

#include "engine/motion/Tween.h"
#include "engine/objects/ObjectTree.h"
#include "foundation/ObjectPool.h"

using namespace Kazven;
using engine::Tween;

namespace {

class Numbers;
struct Number : Core::PoolObject<Numbers, Number> {
    void WakeUp() override {
        instance->SetActive(true);
        Tween::MoveBy(*instance, {0, 2}, 0.5f).OnComplete([entry = weak_from_this()] {
            if (auto number = entry.lock()) number->ReturnToPool();
        });
        Tween::PunchScale(*instance, {0.3f, 0.3f}, 0.2f);
    }
    void Sleep() override { instance->SetActive(false); }
};
class Numbers : public Core::ObjectPool<Numbers, Number> {};

// A frame of a fight in which so many numbers fly up from what was hit; each shows for half a second.
void PooledNumbers(benchmark::State& state) {
    engine::App app(engine::AppOptions{});
    auto prefab = engine::ObjectTree::CreatePrototype("Number");
    engine::CreateObject("PoolingObject");
    auto& numbers = engine::CreateObject("Numbers").AddComponent<Numbers>();
    numbers.prefab = *prefab;
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); ++i) numbers.Pop();
        app.Step(1.0 / 60);
    }
}
BENCHMARK(PooledNumbers)->Arg(5)->Arg(50)->Unit(benchmark::kMicrosecond);

}  // namespace
