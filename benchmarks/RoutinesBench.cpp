#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"

using namespace engine;

namespace {

struct Runner : Component {
    Task<> Wait() { co_await NextFrame(); }
};

// Starts so many routines, which wait for a frame and end.
void Routines(benchmark::State& state) {
    App app(AppOptions{});
    Runner& runner = CreateObject("Runner").AddComponent<Runner>();
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); ++i) runner.StartRoutine(runner.Wait());
        app.Step(1.0 / 60);
    }
}
BENCHMARK(Routines)->Arg(10000)->Unit(benchmark::kMillisecond);

}  // namespace
