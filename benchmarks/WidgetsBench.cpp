#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/objects/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

SceneObject& Widget(const char* name, SceneObject& parent, Vec2 size) {
    SceneObject& widget = CreateObject(name, &parent);
    widget.MakeRect().SetSize(size);
    return widget;
}

// A finger pulls a list through its rows, one frame an iteration: each brings a new row in every other frame.
void List(benchmark::State& state) {
    AppOptions options;
    options.data = std::filesystem::temp_directory_path() / "witch-bench";
    App app(options);
    SceneObject& screen = CreateObject("Screen");
    screen.AddComponent<Canvas>();
    SceneObject& view = Widget("View", screen, {800, 900});
    SceneObject& content = Widget("Content", view, {800, 0});
    SceneObject& row = Widget("Row", content, {800, 90});
    row.AddComponent<Image>();
    row.AddComponent<Button>();
    for (const char* name : {"Name", "Count", "Time"}) Widget(name, row, {200, 40}).AddComponent<Text>();
    auto& scroll = view.AddComponent<ScrollView>();
    scroll.Content = content;
    auto& list = content.AddComponent<RecyclingList>();
    list.Row = row;
    list.Show(static_cast<int>(state.range(0)), [](SceneObject& shown, int index) {
        for (const char* name : {"Name", "Count", "Time"})
            shown.Find(name)->GetComponent<Text>()->SetText(std::to_string(index));
    });
    float way = 45;
    for (auto _ : state) {
        float place = scroll.Offset().y + way;
        if (place < 0 || place > scroll.MaxOffset().y) way = -way;
        scroll.SetOffset({0, place});
        app.Step(1.0 / 60);
    }
}
BENCHMARK(List)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
