#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/routines/Callback.h"

namespace engine {

class ScrollView;

// A long list or grid: only the rows that show exist, and they are used again. Lies on the content of a
// ScrollView; runs down, or to the right in a view that scrolls horizontally.
class RecyclingList final : public Component {
public:
    Ref<SceneObject> Row;  // what rows are copied from: a child of the content, or a template
    int Columns = 1;       // cells side by side; in a list to the right: one above the other
    Vec2 Spacing;
    float Before = 0, After = 0;  // room at both ends
    bool OwnSizes = false;        // a row is as long as it makes itself while it is filled
    // Row 0 lies at the lower end, where the list also begins to show. A player who has scrolled keeps his
    // place when rows join there.
    bool Upwards = false;

    using Fill = Callback<void(SceneObject& row, int index)>;

    // Sets how many rows there are and fills those that show. The view stays where it is, as far as there is
    // content.
    void Show(int count, Fill fill);
    void SetCount(int count) { Show(count, fill_); }
    int Count() const { return count_; }
    bool IsFilled() const { return fill_ != nullptr; }
    // Fills again what shows, or one row.
    void Refresh();
    void Refresh(int index);
    // Scrolls until the row is the first one, `offset` from the begin of the view, as far as there is
    // content.
    void MoveTo(int index, float offset = 0, float seconds = 0);
    // Nothing for a row that does not show.
    SceneObject* RowOf(int index) const;

    bool NeedsRect() const override { return true; }
    void LateUpdate() override { Settle(); }
    void Describe(Fields& f) override;

private:
    struct Shown {
        Ref<SceneObject> row;
        int index = -1;  // -1: free
    };
    float Along(Vec2 v) const;  // the part of it in the direction of the list
    int LineAt(float place) const;
    float Length() const;              // of the content
    float PlaceOf(size_t line) const;  // from its upper or left end
    bool IsAtBegin() const;            // shows row 0 of a list that runs upwards
    void PlaceLines();
    void Settle();
    void ShowRows();
    void PlaceRow(SceneObject& row, int index) const;
    bool MeasureRows();

    Ref<ScrollView> view_;
    int count_ = 0;
    Fill fill_;
    std::vector<float> lengths_;  // of lines
    std::vector<float> begins_;   // of lines, and where the last one ends
    std::vector<Shown> shown_;
};

}  // namespace engine
