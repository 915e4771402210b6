#include <benchmark/benchmark.h>

#include "combatants/bullets/Bullet.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/damage/Damager.h"
#include "engine/core/Random.h"
#include "foundation/KZMath.h"
#include "support/Battle.h"

using namespace Kazven::Ingame;

namespace {

// A frame of a fight of 40 units with so many bullets in flight, each of which hits whoever it meets.
void Fight(benchmark::State& state) {
    Battle battle;
    engine::Random::Seed(1);
    auto place = [] {
        return engine::Vec3(engine::Random::Range(-22.0f, 22.0f), engine::Random::Range(-10.0f, 8.0f));
    };
    for (int i = 0; i < 40; ++i)
        battle.AddMonster(Battle::Puddling, place()).RefDamageable->isImmortal = true;
    BulletPool& pool = *battle.monsters->CommonBulletPool;
    auto launch = [&] {
        Bullet& bullet = *pool.Pop(place())->bullet;
        bullet.FlyStraight(Kazven::KZMath::DegreeToVector2(engine::Random::Range(0.0f, 360.0f)), 14);
        bullet.Penetration = true;
        bullet.RefDamager->CollisionTag = "Monster";
    };
    for (auto _ : state) {
        int64_t flying = std::ranges::count_if(pool.pool, [](const auto& entry) { return !entry->inPool; });
        for (; flying < state.range(0); ++flying) launch();
        battle.Frame();
    }
}
BENCHMARK(Fight)->Arg(0)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
