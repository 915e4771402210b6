#include "engine/ui/Canvas.h"

#include <algorithm>
#include <vector>

#include "engine/core/App.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Window.h"
#include "engine/draw/WorldView.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine {

ENGINE_COMPONENT(Canvas);
ENGINE_COMPONENT(WorldCanvas);
ENGINE_COMPONENT(WidgetGroup);
ENGINE_COMPONENT(ClipArea);

namespace {

// What the components of a widget mean for drawing and touching.
struct Widget {
    std::vector<Component*> shown;  // graphics and renderers
    const ClipArea* clip = nullptr;
    std::vector<const WidgetEffect*> effects;

    explicit Widget(const SceneObject& object) {
        for (const auto& component : object.Components()) {
            if (!component->IsActive()) continue;
            Component* at = component.get();
            if (dynamic_cast<Graphic*>(at) || dynamic_cast<Renderer*>(at)) shown.push_back(at);
            if (auto* effect = dynamic_cast<const WidgetEffect*>(at)) effects.push_back(effect);
            if (auto* area = dynamic_cast<const ClipArea*>(at)) clip = area;
        }
    }
};

Rect Around(const Affine& place, const Rect& box) {
    Vec2 corners[] = {place.Point(box.Min()), place.Point(box.Max()), place.Point({box.Min().x, box.Max().y}),
                      place.Point({box.Max().x, box.Min().y})};
    Vec2 low = corners[0], high = corners[0];
    for (Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low, high - low};
}

// `above` maps the parent's coordinates to the screen, `world` those of the whole tree.
void DrawTree(Painter& painter, const SceneObject& object, const Affine& above, const Affine& world,
              Color tint) {
    if (!object.IsActive()) return;
    Affine place = above * object.GetTransform().ToParent();
    Widget widget(object);
    Affine tree = world;
    for (const WidgetEffect* effect : widget.effects) {
        Affine before = place;
        effect->Adjust(place, tint);
        tree = place * before.Inverse() * tree;
    }
    if (tint.a <= 0) return;
    for (Component* component : widget.shown) {
        if (auto* graphic = dynamic_cast<Graphic*>(component))
            graphic->Draw(painter, place, tint);
        else
            static_cast<Renderer*>(component)->Draw(painter, tree, tint);
    }
    const RectTransform* rect = object.GetRect();
    bool clips = widget.clip && rect;
    if (clips) painter.PushClip(Around(place, rect->LocalRect()));
    for (size_t i = 0; i < object.ChildCount(); ++i) DrawTree(painter, object.Child(i), place, tree, tint);
    if (clips) painter.PopClip();
}

SceneObject* Touched(SceneObject& object, const Affine& above, Vec2 screen) {
    if (!object.IsActive()) return nullptr;
    Affine place = above * object.GetTransform().ToParent();
    Widget widget(object);
    for (const WidgetEffect* effect : widget.effects)
        if (!effect->LetsTouches()) return nullptr;
    const RectTransform* rect = object.GetRect();
    Vec2 local = place.Inverse().Point(screen);
    if (!(widget.clip && rect && !rect->LocalRect().Contains(local)))
        for (size_t i = object.ChildCount(); i-- > 0;)
            if (SceneObject* below = Touched(object.Child(i), place, screen)) return below;
    for (Component* component : widget.shown)
        if (auto* graphic = dynamic_cast<Graphic*>(component);
            graphic && graphic->Touchable && graphic->IsHit(local))
            return &object;
    return nullptr;
}

class CanvasView final : public Service {
public:
    CanvasView() {
        Get<WorldView>();  // is drawn first
        Get<Pointers>();
    }

    std::vector<Canvas*> canvases;  // from below to the top

    void Sort() { std::ranges::stable_sort(canvases, {}, &Canvas::SortingOrder); }

    void Draw() override {
        Sort();
        auto& painter = Get<Painter>();
        for (Canvas* canvas : canvases) DrawTree(painter, canvas->Owner(), {}, {}, {});
    }
};

}  // namespace

void Canvas::Awake() {
    RectTransform& rect = Owner().MakeRect();
    rect.SetPivot({0.5f, 0.5f});
    rect.SetAnchoredPosition({0, 0});
    rect.AddController(*this);
}
void Canvas::OnEnable() { Get<CanvasView>().canvases.push_back(this); }
void Canvas::OnDisable() { std::erase(Get<CanvasView>().canvases, this); }
void Canvas::Describe(Fields& f) { f("SortingOrder", SortingOrder); }
void Canvas::SettleLayout() { GetRect()->Place({0, 0}, Get<Window>().ScreenSize()); }

SceneObject* Canvas::TopmostAt(Vec2 screen) {
    auto& view = Get<CanvasView>();
    view.Sort();
    for (size_t i = view.canvases.size(); i-- > 0;)
        if (SceneObject* touched = Touched(view.canvases[i]->Owner(), {}, screen)) return touched;
    return nullptr;
}

void WorldCanvas::Awake() {
    constexpr float Scale = 1 / SpriteRenderer::PixelsPerUnit;
    GetTransform().SetLocalScale({Scale, Scale, 1});
}
void WorldCanvas::Draw(Painter& painter, const Affine& toScreen, Color tint) {
    Affine place = toScreen * GetTransform().ToWorld();
    for (size_t i = 0; i < Owner().ChildCount(); ++i)
        DrawTree(painter, Owner().Child(i), place, toScreen, tint);
}

bool Graphic::IsHit(Vec2 local) const { return GetRect() && GetRect()->LocalRect().Contains(local); }
void Graphic::Describe(Fields& f) { f("Color", Color)("Touchable", Touchable); }
void WidgetGroup::Describe(Fields& f) {
    f("Alpha", Alpha)("Touchable", Touchable)("Interactable", Interactable);
}

}  // namespace engine
