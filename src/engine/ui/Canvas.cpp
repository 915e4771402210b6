/*
 * Draws the widget trees of all enabled canvases and finds the widget under a touch. Both walks go
 * down from a canvas and carry a Ground, which gathers place, tint and touchability from the
 * parents. Drawing goes from bottom to top and touching the opposite way, so the widget seen on
 * top is the one found first. Canvases enter and leave a shared list as they are enabled and
 * disabled, and it is sorted before each use.
 */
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
    std::vector<const WidgetEffect*> effects;
    bool clips = false, isCanvas = false;

    // Collects everything in one pass, in component order, which is also the order of drawing.
    // Components that are not active are left out, so a disabled WidgetGroup or ClipArea has no
    // effect.
    explicit Widget(const SceneObject& object) {
        for (const auto& component : object.Components()) {
            if (!component->IsActive()) continue;
            Component* at = component.get();
            if (dynamic_cast<Graphic*>(at) || dynamic_cast<Renderer*>(at)) shown.push_back(at);
            if (auto* effect = dynamic_cast<const WidgetEffect*>(at)) effects.push_back(effect);
            // A clip counts only with a rectangle, as both walks use GetRect() without a test once
            // clips is set.
            clips |= dynamic_cast<const ClipArea*>(at) != nullptr && object.GetRect();
            isCanvas |= dynamic_cast<const Canvas*>(at) != nullptr;
        }
    }
};

// Where a widget stands and how everything below it is changed.
struct Ground {
    Affine place;  // from its coordinates to the screen
    Affine world;  // the same from those of its tree's world
    Color tint;
    bool touchable = true;

    Ground Enter(const SceneObject& object, const Widget& widget) const {
        Ground inside = *this;
        inside.place = place * object.GetTransform().ToParent();
        for (const WidgetEffect* effect : widget.effects) {
            Affine before = inside.place;
            effect->Adjust(inside.place, inside.tint);
            // Carries the change an effect made to place over to world, so that renderers move
            // along with graphics. When an effect lowers place by 4, the product of the new place
            // and the old inverse is just that shift, and world is lowered by 4 too.
            inside.world = inside.place * before.Inverse() * inside.world;
            inside.touchable &= effect->LetsTouches();
        }
        return inside;
    }

    // For a canvas that lies on another one: what is above it counts, but for the clips.
    static Ground Above(const SceneObject& canvas) {
        // Climbs to the highest parent of an unbroken chain with rectangles, then enters each one
        // on the way back, so effects apply from the outside in. The canvas itself is not entered
        // here; the walk does that.
        const SceneObject* parent = canvas.Parent();
        return parent && parent->GetRect() ? Above(*parent).Enter(*parent, Widget(*parent)) : Ground();
    }
};

// Canvases below draw themselves, in their own order.
void DrawTree(Painter& painter, const SceneObject& object, const Ground& above, bool isCanvas = false) {
    if (!object.IsActive()) return;
    Widget widget(object);
    if (widget.isCanvas && !isCanvas) return;
    Ground ground = above.Enter(object, widget);
    // Tints multiply on the way down, so nothing below could become visible again.
    if (ground.tint.a <= 0) return;
    for (Component* component : widget.shown) {
        if (auto* graphic = dynamic_cast<Graphic*>(component))
            graphic->Draw(painter, ground.place, ground.tint);
        else
            static_cast<Renderer*>(component)->Draw(painter, ground.world, ground.tint);
    }
    // The clip begins after the widget's own graphics, so it cuts only the children. Push and pop
    // must stay paired around the loop.
    if (widget.clips) painter.PushClip(ground.place.Around(object.GetRect()->LocalRect()));
    for (size_t i = 0; i < object.ChildCount(); ++i) DrawTree(painter, object.Child(i), ground);
    if (widget.clips) painter.PopClip();
}

// Mirrors DrawTree backwards: the last child comes first, and the widget's own graphics come after
// all children. Transparency plays no part, so a faded widget still catches touches unless an
// effect refuses them.
SceneObject* Touched(SceneObject& object, const Ground& above, Vec2 screen, bool isCanvas = false) {
    if (!object.IsActive()) return nullptr;
    Widget widget(object);
    if (widget.isCanvas && !isCanvas) return nullptr;
    Ground ground = above.Enter(object, widget);
    if (!ground.touchable) return nullptr;
    Vec2 local = ground.place.Inverse().Point(screen);
    // Outside a clip the children are passed over, but the widget's own graphics can still be hit.
    if (!widget.clips || object.GetRect()->LocalRect().Contains(local))
        for (size_t i = object.ChildCount(); i-- > 0;)
            if (SceneObject* below = Touched(object.Child(i), ground, screen)) return below;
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

    // The sort is stable, so canvases of equal order stay as they were enabled, the latest on top.
    // SortingOrder is a plain field that can change unnoticed, hence the sorting before each use.
    void Sort() { std::ranges::stable_sort(canvases, {}, &Canvas::SortingOrder); }

    // Plain fields that sizes depend on may have changed.
    void Animate(float) override { LayoutChanged(); }

    void Draw() override {
        Sort();
        auto& painter = Get<Painter>();
        auto covering = std::ranges::find_if(canvases.rbegin(), canvases.rend(), &Canvas::HidesAll);
        // Drawing starts at the topmost canvas that hides all. The base of a reverse iterator
        // points one element further: with A, B, C and B covering, base() is C and std::prev leads
        // back to B, so B and C are drawn.
        auto lowest = covering == canvases.rend() ? canvases.begin() : std::prev(covering.base());
        for (Canvas* canvas : std::ranges::subrange(lowest, canvases.end()))
            DrawTree(painter, canvas->Owner(), Ground::Above(canvas->Owner()), true);
    }
};

}  // namespace

void Canvas::Awake() {
    RectTransform& rect = Owner().MakeRect();
    // A canvas below another widget keeps the rectangle it was given. Others are centred and
    // become their own layout controller, so SettleLayout sizes them to the window.
    if (Owner().Parent() && Owner().Parent()->GetRect()) return;
    rect.SetPivot({0.5f, 0.5f});
    rect.SetAnchoredPosition({0, 0});
    rect.AddController(*this);
}
void Canvas::OnEnable() { Get<CanvasView>().canvases.push_back(this); }
void Canvas::OnDisable() { std::erase(Get<CanvasView>().canvases, this); }
void Canvas::Describe(Fields& f) {
    f("SortingOrder", SortingOrder)("IgnoresGates", IgnoresGates)("Covers", Covers);
}
bool Canvas::HidesAll() const {
    const auto* group = Covers ? Owner().GetComponent<WidgetGroup>() : nullptr;
    return Covers && (!group || group->Alpha >= 1);
}
// Dividing by the zoom cancels the scale set in SetZoom: a screen 1920 wide at zoom 2 gives a
// rectangle 960 wide, which drawn twice as large fills the screen again.
void Canvas::SettleLayout() { GetRect()->Place({0, 0}, Get<Window>().ScreenSize() / zoom_); }
void Canvas::SetZoom(float zoom) {
    zoom_ = zoom;
    GetTransform().SetLocalScale({zoom, zoom, 1});
    LayoutChanged();
}

SceneObject* Canvas::TopmostAt(Vec2 screen) {
    auto& view = Get<CanvasView>();
    view.Sort();
    for (size_t i = view.canvases.size(); i-- > 0;) {
        SceneObject& canvas = view.canvases[i]->Owner();
        if (SceneObject* touched = Touched(canvas, Ground::Above(canvas), screen, true)) return touched;
    }
    return nullptr;
}

void WorldCanvas::Awake() { GetTransform().SetUnit(1 / SpriteRenderer::PixelsPerUnit); }
void WorldCanvas::Draw(Painter& painter, const Affine& toScreen, Color tint) {
    // Children start from the object's place in the world, while renderers among them get the
    // plain world mapping. The walk begins at the children, so the object's own components are not
    // visited.
    Ground ground{toScreen * GetTransform().ToWorld(), toScreen, tint};
    for (size_t i = 0; i < Owner().ChildCount(); ++i) DrawTree(painter, Owner().Child(i), ground);
}

bool Graphic::IsHit(Vec2 local) const { return GetRect() && GetRect()->LocalRect().Contains(local); }
void Graphic::Describe(Fields& f) { f("Color", Color)("Touchable", Touchable); }
void WidgetGroup::Describe(Fields& f) { f("Alpha", Alpha)("Touchable", Touchable); }

}  // namespace engine
