#include "engine/draw/WorldView.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"

namespace engine {

namespace {

int LayerPlace(std::string_view layer) {
    static constexpr std::array<std::string_view, 5> Layers{"Background", "", "Bullet", "VFX", "Front"};
    auto found = std::ranges::find(Layers, layer);
    return found == Layers.end() ? 1 : static_cast<int>(found - Layers.begin());
}

uint64_t madeSoFar = 0;

// When something is drawn: its layer, order and height (the higher, the further behind), then what was made
// first.
struct Turn {
    std::tuple<int, int, float, uint64_t> key;
    Renderer* renderer;
};

}  // namespace

Renderer::Renderer() : made_(++madeSoFar) {}

void Renderer::Describe(Fields& f) { f("SortingLayer", SortingLayer)("SortingOrder", SortingOrder); }
void Renderer::OnEnable() { Get<WorldView>().renderers_.push_back(this); }
void Renderer::OnDisable() { std::erase(Get<WorldView>().renderers_, this); }

bool Renderer::IsBelowWidget() const {
    for (const SceneObject* at = &Owner(); at; at = at->Parent())
        if (at->GetRect()) return true;
    return false;
}

void WorldView::Draw() {
    Camera* camera = Camera::Main();
    if (!camera) return;
    std::vector<Turn> turns;
    turns.reserve(renderers_.size());
    for (Renderer* renderer : renderers_)
        if (!renderer->IsBelowWidget())
            turns.push_back({{LayerPlace(renderer->SortingLayer), renderer->SortingOrder,
                              -renderer->GetTransform().Position().y, renderer->made_},
                             renderer});
    std::ranges::sort(turns, {}, &Turn::key);
    auto& painter = Get<Painter>();
    Affine toScreen = camera->ToScreen();
    for (const Turn& turn : turns) turn.renderer->Draw(painter, toScreen, {});
}

}  // namespace engine
