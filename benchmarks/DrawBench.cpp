#include <benchmark/benchmark.h>

#include <filesystem>

#include "battle/core/BackgroundProducer.h"
#include "engine/core/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"

using namespace engine;

namespace {

AppOptions Offscreen() {
    AppOptions options;
    options.mode = ShowMode::Offscreen;
    options.content = "build/content";
    options.data = std::filesystem::temp_directory_path() / "witch-draw-bench";
    options.seed = 1;
    return options;
}

// A frame counts when it is seen: asking for a colour waits for the picture.
void Frame(App& app) {
    app.Step(1.0 / 60);
    benchmark::DoNotOptimize(Get<Painter>().ColorAt({}));
}

// So many units all over the battlefield, in a picture of 1920 × 1080.
void Sprites(benchmark::State& state) {
    App app(Offscreen());
    CreateObject("Camera").AddComponent<Camera>();
    std::vector<Sprite> pictures;
    for (const char* name :
         {"AtlasKit/unit-shadow", "AtlasKit/cell-SSS", "AtlasKit/spark", "AtlasKit/icon-paw"})
        pictures.push_back(Sprite::Find(name));
    for (int i = 0; i < state.range(0); ++i) {
        SceneObject& unit = CreateObject("Unit");
        unit.GetTransform().SetPosition({Random::Range(-23.0f, 23.0f), Random::Range(-13.0f, 13.0f)});
        unit.AddComponent<SpriteRenderer>().Picture = pictures[static_cast<size_t>(i) % pictures.size()];
    }
    Frame(app);
    for (auto _ : state) Frame(app);
}
BENCHMARK(Sprites)->Arg(1000)->Unit(benchmark::kMillisecond)->UseRealTime();

// A battlefield without a fight on it, with all that falls or rises there.
void Ground(benchmark::State& state, const std::string& name) {
    App app(Offscreen());
    CreateObject("Camera").AddComponent<Camera>();
    auto& ground =
        *Instantiate(*Templates::Find(name)).GetComponent<Kazven::Ingame::BackgroundScrollerManager>();
    ground.StartScroll();
    for (int i = 0; i < 60; ++i) app.Step(0.25);
    Frame(app);
    for (auto _ : state) {
        ground.UpdateScroll(1.0f / 60);
        Frame(app);
    }
}
const bool AllGrounds = [] {
    for (const auto& file : std::filesystem::directory_iterator("content/grounds"))
        if (std::string name = file.path().stem(); file.path().extension() == ".json")
            benchmark::RegisterBenchmark(("Ground/" + name).c_str(), Ground, name)
                ->Unit(benchmark::kMillisecond)
                ->MeasureProcessCPUTime()  // without a graphics card other threads draw
                ->UseRealTime();
    return true;
}();

}  // namespace
