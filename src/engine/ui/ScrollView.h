#pragma once

#include "engine/routines/Event.h"
#include "engine/routines/Task.h"
#include "engine/ui/Pointer.h"

#include <functional>
#include <vector>

namespace engine {

// Shows a part of a content that is larger than itself; the finger pulls it. The widget clips what lies outside when it
// has a ClipArea. The content's upper left corner is the view's when it has not been scrolled.
class ScrollView final : public Component, public DragHandler, public PointerDownHandler, public ScrollHandler {
public:
    Ref<SceneObject> Content;
    bool Horizontal = false, Vertical = true;
    bool Elastic = true;  // can be pulled a little over its end
    Event<> OnScrolled;

    // How far the content has been scrolled, to the right and down.
    Vec2 Offset() const { return offset_; }
    void SetOffset(Vec2 offset);
    void ScrollTo(Vec2 offset, float seconds = 0.25f);
    Vec2 MaxOffset() const;
    Vec2 ViewSize() const;

    void OnPointerDown(const PointerEvent&) override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent& pointer) override;
    void OnEndDrag(const PointerEvent&) override { dragged_ = false; }
    void OnScroll(float steps) override;
    void Awake() override { Show(); }
    void LateUpdate() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    void Show();
    Vec2 Inside(Vec2 offset) const;

    Vec2 offset_, speed_, goal_;
    float travel_ = 0;  // seconds until the goal
    bool dragged_ = false;
};

// A long list or grid in a ScrollView: only rows that show exist, and they are used again. Lies on the view's content.
class RecyclingList final : public Component {
public:
    Ref<SceneObject> Row;  // the prototype: a child of the content or a template
    int Columns = 1;
    Vec2 Spacing;
    float Top = 0, Bottom = 0;  // room before the first and after the last row

    using Fill = std::function<void(SceneObject& row, int index)>;
    using HeightOf = std::function<float(int index)>;

    // Begins anew with so many rows. With `heightOf` rows of one column have different heights.
    void Show(int count, Fill fill, HeightOf heightOf = {});
    int Count() const { return count_; }
    // Fills again what shows, or one row.
    void Refresh();
    void Refresh(int index);
    // Scrolls so that the row is the first one, as far as there is content.
    void MoveTo(int index, float seconds = 0);
    // Nothing for a row that does not show.
    SceneObject* RowOf(int index) const;

    void LateUpdate() override { Settle(); }
    void Describe(Fields& f) override;

private:
    struct Shown {
        Ref<SceneObject> row;
        int index = -1;
    };
    void Settle();
    Vec2 CellSize() const;

    int count_ = 0;
    Fill fill_;
    std::vector<float> tops_;  // of lines of rows, and the end
    std::vector<Shown> shown_;
};

}  // namespace engine
