#include <benchmark/benchmark.h>

#include "engine/data/Format.h"
#include "foundation/KZUtils.h"

namespace {

// Damage, counts and timers change in every frame of a fight.
void ShowNumber(benchmark::State& state) {
    double damage = 1234.5;
    for (auto _ : state) benchmark::DoNotOptimize(Kazven::KZUtils::ConvertDoubleToDisplay(damage *= 1.0001));
}
BENCHMARK(ShowNumber);

void FormatText(benchmark::State& state) {
    double gold = 1234.5;
    for (auto _ : state)
        benchmark::DoNotOptimize(engine::Format("<b>{0:N0}</b> / {1:P1}", gold *= 1.0001, 0.5f));
}
BENCHMARK(FormatText);

}  // namespace
