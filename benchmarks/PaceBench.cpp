#include <benchmark/benchmark.h>

#include <cstdio>

#include "Newcomer.h"
#include "battle/directors/kzGameDirector_MainStage.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "items/inventory/ItemsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Battle.h"

using namespace Kazven;

namespace {

constexpr int Hour = 3600, ChallengesAgainAfter = 60;  // seconds

// Attack before all; the rest as soon as it costs next to nothing.
void SpendGold(Data::Witch& witch) {
    constexpr double Cheap = 0.1;  // of a level of attack
    const Data::ItemsData& items = *Data::ItemsData::Instance();
    auto canTrain = [&items](const Data::WitchStat& stat, double most) {
        double cost = stat.GetCost(1);
        return !stat.IsMaxLv() && stat.Condition() && cost <= most &&
               items.UseableItem(Data::ItemsData::ITEM_ID_GOLD, cost);
    };
    Data::WitchStat& attack = witch.WitchStatList.front();
    for (Data::WitchStat& stat : witch.WitchStatList)
        while (canTrain(stat, attack.GetCost(1) * (&stat == &attack ? 1 : Cheap))) stat.Train(1, true);
}

// The first hour of a new player who does nothing but train the witch. Prints when each stage has fallen: the length
// of a stage says more than the time that this takes.
void FirstHour(benchmark::State& state) {
    for (auto _ : state) {
        Battle battle;
        battle.game->GameSpeed = 1.2f;
        Data::SettingData::SetAutoSkill(true);
        battle.game->StartGame();
        int fallen = 0, waiting = 0;
        for (int second = 1; second <= Hour; ++second) {
            battle.Run(1);
            SpendGold(*Data::WitchsData::Instance()->CurrentWitch());
            for (; fallen < Data::UserData::Instance()->HighestStage(); ++fallen)
                std::printf("stage %2d falls at %2d:%02d\n", fallen + 1, second / 60, second % 60);
            waiting = Data::StagesData::Instance()->mStage->BossBattle ? waiting + 1 : 0;
            if (waiting < ChallengesAgainAfter) continue;
            waiting = 0;
            dynamic_cast<Ingame::kzGameDirector_MainStage&>(*battle.game->RefCurrentDirector)
                .StartBossBattle();
        }
    }
}
BENCHMARK(FirstHour)->Iterations(1)->Unit(benchmark::kSecond);

// The first two hours of a newcomer to the whole game, by his habit and his luck.
void Newcomers(benchmark::State& state) {
    for (auto _ : state) {
        Newcomer newcomer(static_cast<Habit>(state.range(0)), static_cast<uint64_t>(state.range(1)));
        for (int hour : {1, 2}) {
            newcomer.Play(60 * hour);
            state.counters["after" + std::to_string(hour) + "h"] = newcomer.Stage();
        }
        state.counters["longest_goal"] = newcomer.LongestGoal() / 60;  // minutes
    }
}
BENCHMARK(Newcomers)
    ->ArgNames({"habit", "luck"})
    ->ArgsProduct({{0, 1, 2}, benchmark::CreateDenseRange(1, 10, 1)})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

}  // namespace
