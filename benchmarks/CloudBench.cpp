#include <benchmark/benchmark.h>

#include <filesystem>

#include "local/cloud/LocalCloud.h"

using namespace Kazven;

namespace {

// A cloud that holds a well-played account's records of one kind.
struct StoredPlayer {
    StoredPlayer() {
        std::filesystem::remove_all(folder);
        Start();
        for (int record = 0; record < 2000; ++record) {
            engine::ValueMap fields;
            for (int field = 0; field < 12; ++field)
                fields.Set("Field" + std::to_string(field),
                           field % 2 ? engine::Value(int64_t{record}) : "text");
            records.push_back({{"Item", "user", std::to_string(record)}, fields});
        }
        engine::Get<LocalCloud>().Update("shard0", records, {});
        app->Step(0);
    }
    ~StoredPlayer() {
        app.reset();
        std::filesystem::remove_all(folder);
    }

    void Start() {
        engine::AppOptions options;
        options.data = folder;
        app.reset();
        app = std::make_unique<engine::App>(options);
        engine::Get<LocalCloud>();
    }

    std::filesystem::path folder = std::filesystem::temp_directory_path() / "witch-cloud-bench";
    std::unique_ptr<engine::App> app;
    std::vector<CloudDatabase::Change> records;
};

void CloudSave(benchmark::State& state) {
    StoredPlayer player;
    std::vector<CloudDatabase::Change> some(player.records.begin(), player.records.begin() + state.range(0));
    for (auto _ : state) {
        engine::Get<LocalCloud>().Update("shard0", some, {});
        player.app->Step(0);
    }
}
BENCHMARK(CloudSave)->Arg(50)->Unit(benchmark::kMillisecond);

void CloudLoad(benchmark::State& state) {
    StoredPlayer player;
    for (auto _ : state) {
        engine::Get<LocalCloud>().Read({"shard0", {"Item", "user"}}, [](bool, const engine::Value& records) {
            benchmark::DoNotOptimize(records.GetMap().Size());
        });
        player.app->Step(0);
    }
}
BENCHMARK(CloudLoad)->Unit(benchmark::kMillisecond);

void CloudStart(benchmark::State& state) {
    StoredPlayer player;
    for (auto _ : state) player.Start();
}
BENCHMARK(CloudStart)->Unit(benchmark::kMillisecond);

}  // namespace
