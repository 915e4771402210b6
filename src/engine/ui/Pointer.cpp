#include "engine/ui/Pointer.h"

#include "engine/core/Time.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/input/InputGates.h"
#include "engine/objects/RunHook.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"

namespace engine {

namespace {

template <class Handler>
SceneObject* FindHandler(SceneObject* at) {
    for (; at; at = at->Parent())
        for (const auto& component : at->Components())
            if (component->IsActive() && dynamic_cast<Handler*>(component.get())) return at;
    return nullptr;
}

// Every component of the object that wants to know. One may destroy the object, or others of them.
template <class Handler, class Tell>
void Raise(SceneObject* object, const char* hook, Tell tell) {
    if (!object) return;
    std::vector<Ref<Component>> hearing;
    for (const auto& component : object->Components()) hearing.emplace_back(component.get());
    for (const Ref<Component>& component : hearing)
        if (component && component->IsActive())
            if (auto* handler = dynamic_cast<Handler*>(component.get()))
                RunHook(*component, hook, [&](Component&) { tell(*handler); });
}

SceneObject* FindDragged(SceneObject* target, Vec2 way) {
    for (SceneObject* at = target; at; at = at->Parent())
        for (const auto& component : at->Components())
            if (auto* handler = dynamic_cast<DragHandler*>(component.get()))
                if (component->IsActive() && handler->WantsDrag(way)) return at;
    return FindHandler<DragHandler>(target);
}

bool MayTouch(const SceneObject* widget) {
    if (Get<InputGates>().IsOpen(Gate::Touches)) return true;
    const Canvas* canvas = widget ? widget->GetComponentInParent<Canvas>() : nullptr;
    return canvas && canvas->IgnoresGates;
}

// Tells what a click would do.
void ShapeMouse(SceneObject* under) {
    SceneObject* hearing = MayTouch(under) ? FindHandler<PointerDownHandler>(under) : nullptr;
    auto* widget = hearing ? hearing->GetComponent<Selectable>() : nullptr;
    Get<Window>().SetMouse(!widget || !widget->IsUsable()      ? MouseShape::Arrow
                           : dynamic_cast<InputField*>(widget) ? MouseShape::Caret
                                                               : MouseShape::Hand);
}

}  // namespace

Pointers::Pointers() {
    Get<Input>();  // hears its touches first
}

SceneObject* Pointers::ObjectAt(Vec2 screen) const { return Canvas::TopmostAt(screen); }

SceneObject* Pointers::TouchedBy(int finger) const {
    auto press = presses_.find(finger);
    SceneObject* touched = press == presses_.end() ? nullptr : press->second.event.target.get();
    return touched && touched->GetRect() ? touched : nullptr;
}

SceneObject* Pointers::Under(Vec2 screen) const {
    SceneObject* widget = ObjectAt(screen);
    return widget || !FindInWorld ? widget : FindInWorld(screen);
}

void Pointers::BeginFrame() {
    Input& input = Get<Input>();
    for (const Touch& touch : std::vector(input.Touches())) {
        if (touch.phase == TouchPhase::Began) {
            if (!MayTouch(ObjectAt(touch.position))) continue;
            Press& press = presses_[touch.finger] = {};
            press.event.finger = touch.finger;
            press.event.position = press.event.pressedAt = touch.position;
            Down(press);
            continue;
        }
        auto found = presses_.find(touch.finger);
        if (found == presses_.end()) continue;
        found->second.event.delta = touch.delta;
        found->second.event.position = touch.position;
        if (touch.phase == TouchPhase::Moved) Move(found->second);
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) {
            Press press = found->second;
            presses_.erase(found);
            Up(press, touch.phase == TouchPhase::Canceled || !MayTouch(press.event.target.get()));
        }
    }
    // Not in every frame, for it looks through all widgets: what lies under a resting mouse changes, too.
    bool looks = App::Current().Options().mode == ShowMode::Window && Time::FrameCount() % 4 == 0;
    if (looks && presses_.empty()) ShapeMouse(ObjectAt(input.Pointer()));
    if (input.Wheel() == 0) return;
    if (SceneObject* under = ObjectAt(input.Pointer()); MayTouch(under))
        Raise<ScrollHandler>(FindHandler<ScrollHandler>(under), "OnScroll",
                             [&](ScrollHandler& handler) { handler.OnScroll(input.Wheel()); });
}

void Pointers::Down(Press& press) {
    SceneObject* target = Under(press.event.position);
    press.event.target = target;
    if (!target) return;
    press.down = FindHandler<PointerDownHandler>(target);
    press.click = FindHandler<PointerClickHandler>(target);
    press.exit = FindHandler<PointerExitHandler>(target);
    PointerEvent event = press.event;
    Raise<PointerDownHandler>(press.down.get(), "OnPointerDown",
                              [&](auto& handler) { handler.OnPointerDown(event); });
}

void Pointers::Move(Press& press) {
    Vec2 way = press.event.position - press.event.pressedAt;
    if (!press.event.dragging && press.event.target && way.Length() > DragDistance)
        press.drag = FindDragged(press.event.target.get(), way);
    if (!press.event.dragging && press.drag) {
        press.event.dragging = true;
        PointerEvent event = press.event;
        // A player who pulls a list by one of its buttons does not want the button.
        if (press.click != press.drag) {
            press.click = nullptr;
            Raise<PointerUpHandler>(press.down.get(), "OnPointerUp",
                                    [&](auto& handler) { handler.OnPointerUp(event); });
            press.down = nullptr;
        }
        Raise<DragHandler>(press.drag.get(), "OnBeginDrag",
                           [&](DragHandler& handler) { handler.OnBeginDrag(event); });
    }
    PointerEvent event = press.event;
    if (event.dragging)
        Raise<DragHandler>(press.drag.get(), "OnDrag", [&](DragHandler& handler) { handler.OnDrag(event); });
    if (press.exit) {
        SceneObject* under = Under(event.position);
        if (!under || !under->IsBelow(*press.exit)) {
            SceneObject* left = press.exit.get();
            press.exit = nullptr;
            Raise<PointerExitHandler>(left, "OnPointerExit",
                                      [&](auto& handler) { handler.OnPointerExit(event); });
        }
    }
}

void Pointers::Up(Press& press, bool canceled) {
    const PointerEvent& event = press.event;
    SceneObject* under = canceled ? nullptr : Under(event.position);
    Ref<SceneObject> clicked =
        under && press.click && FindHandler<PointerClickHandler>(under) == press.click.get()
            ? press.click
            : Ref<SceneObject>();
    Raise<PointerUpHandler>(press.down.get(), "OnPointerUp",
                            [&](auto& handler) { handler.OnPointerUp(event); });
    if (event.dragging)
        Raise<DragHandler>(press.drag.get(), "OnEndDrag",
                           [&](DragHandler& handler) { handler.OnEndDrag(event); });
    Raise<PointerClickHandler>(clicked.get(), "OnPointerClick",
                               [&](auto& handler) { handler.OnPointerClick(event); });
}

}  // namespace engine
