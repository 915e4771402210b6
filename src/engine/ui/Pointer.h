#pragma once

#include <functional>
#include <map>
#include <optional>

#include "engine/core/App.h"
#include "engine/math/Vec.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// A finger among the widgets.
struct PointerEvent {
    int finger = 0;
    Vec2 position;  // screen units
    Vec2 pressedAt;
    Vec2 delta;               // since the last frame
    Ref<SceneObject> target;  // what was under the finger when it came down
    bool dragging = false;
};

// To hear of fingers, implement these, on the widget that is touched or on any above it: the nearest one
// hears. "Up" goes to who got the "down"; a click needs both on the same widget, without a drag of something
// else between them.
class PointerDownHandler {
public:
    virtual ~PointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& pointer) = 0;
};
class PointerUpHandler {
public:
    virtual ~PointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& pointer) = 0;
};
class PointerClickHandler {
public:
    virtual ~PointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& pointer) = 0;
};
// The finger has left the widget that it was pressed on.
class PointerExitHandler {
public:
    virtual ~PointerExitHandler() = default;
    virtual void OnPointerExit(const PointerEvent& pointer) = 0;
};
class DragHandler {
public:
    virtual ~DragHandler() = default;
    // Asked when a finger begins to pull that way. When nobody wants it, the nearest handler gets it.
    virtual bool WantsDrag(Vec2 /*way*/) const { return true; }
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent& pointer) = 0;
    virtual void OnEndDrag(const PointerEvent&) {}
};
class ScrollHandler {
public:
    virtual ~ScrollHandler() = default;
    virtual void OnScroll(float steps) = 0;
};

// Hands touches to the widgets under them.
class Pointers final : public Service {
public:
    static constexpr float DragDistance = 12;  // reference pixels until a press becomes a drag

    Pointers();

    // The topmost widget at that place that catches touches; nothing over free ground.
    SceneObject* ObjectAt(Vec2 screen) const;
    // The finger has gone down on a widget: the world below does not hear it.
    bool IsOverWidget(int finger) const { return TouchedBy(finger) != nullptr; }
    // The widget that the finger went down on.
    SceneObject* TouchedBy(int finger) const;

    // Finds what hears a finger where no widget is: things of the world, once the game lets them.
    std::function<SceneObject*(Vec2 screen)> FindInWorld;

    void BeginFrame() override;

private:
    struct Press {
        PointerEvent event;
        Ref<SceneObject> down, click, drag, exit;  // who hears what; `drag` once it has begun
    };
    SceneObject* Under(Vec2 screen) const;
    void Down(Press& press);
    void Move(Press& press);
    void Up(Press& press, bool canceled);

    std::map<int, Press> presses_;
};

}  // namespace engine
