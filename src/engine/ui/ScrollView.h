#pragma once

#include "engine/routines/Event.h"
#include "engine/routines/Task.h"
#include "engine/ui/Pointer.h"

namespace engine {

// Shows a part of a content that is larger than itself; the finger pulls it. The widget clips what lies
// outside when it has a ClipArea. The content's upper left corner is the view's when it has not been
// scrolled.
class ScrollView final : public Component, public DragHandler, public ScrollHandler {
public:
    Ref<SceneObject> Content;
    bool Horizontal = false, Vertical = true;
    bool Elastic = true;  // can be pulled a little over its end
    Event<> OnScrolled;   // the offset has changed

    // How far the content has been scrolled, to the right and down.
    Vec2 Offset() const { return offset_; }
    void SetOffset(Vec2 offset);
    // The content has grown above what shows: that stays where it is, also while it moves.
    void Shift(Vec2 growth);
    void ScrollTo(Vec2 offset, float seconds = 0.25f);
    Vec2 MaxOffset() const;
    Vec2 ViewSize() const;

    // Which way it can be pulled: other ways are left to views around it.
    bool WantsDrag(Vec2 way) const override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent& pointer) override;
    void OnEndDrag(const PointerEvent&) override { dragged_ = false; }
    void OnScroll(float steps) override;
    bool NeedsRect() const override { return true; }
    void Awake() override { Show(); }
    void LateUpdate() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    void Show();
    Vec2 Inside(Vec2 offset) const;
    bool IsTouched() const;

    Vec2 offset_, speed_, goal_;
    Vec2 told_;         // the offset that listeners know
    Vec2 pulled_;       // where the finger has pulled the content to, ends or not
    float travel_ = 0;  // seconds until the goal
    bool dragged_ = false;
};

}  // namespace engine
