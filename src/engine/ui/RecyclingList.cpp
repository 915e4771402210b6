/*
 * Shows a long list with only as many row objects as the view has room for. Show takes the count
 * and the filling callback, gives the lines the prototype's length and lays them out in lengths_
 * and begins_. Settle, run then and in LateUpdate, compares those with the ScrollView's offset,
 * hands rows that have left the view to indices that have entered it, and fills them. With
 * OwnSizes it then measures the rows, corrects the lines and looks again.
 */
#include "engine/ui/RecyclingList.h"

#include <algorithm>

#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"

namespace engine {

ENGINE_COMPONENT(RecyclingList);

void RecyclingList::Describe(Fields& f) {
    f("Row", Row)("Columns", Columns)("Spacing", Spacing)("Before", Before)("After", After);
    f("OwnSizes", OwnSizes)("Upwards", Upwards);
}

float RecyclingList::Along(Vec2 v) const { return view_->Horizontal ? v.x : v.y; }
float RecyclingList::Length() const { return Along(GetRect()->Size()); }
// Lines are counted from row 0's end. In an upward list 500 long, a line that begins at 0 and is
// 50 long lies at 450 from the top.
float RecyclingList::PlaceOf(size_t line) const {
    return Upwards ? Length() - begins_[line] - lengths_[line] : begins_[line];
}
// An upward list begins at the greatest offset; one unit of slack forgives rounding.
bool RecyclingList::IsAtBegin() const {
    return Upwards && Along(view_->Offset()) >= Along(view_->MaxOffset()) - 1;
}

void RecyclingList::Show(int count, Fill fill) {
    if (!view_) view_ = Owner().GetComponentInParent<ScrollView>(true);
    if (!view_ || !Row || !Row->GetRect() || !fill) return;
    count_ = std::max(count, 0);
    fill_ = std::move(fill);
    if (Row->IsBelow(Owner())) Row->SetActive(false);
    int columns = std::max(Columns, 1);
    // Rounds up, so that 10 rows in 3 columns make 4 lines. The prototype's length is a first
    // guess that MeasureRows corrects.
    lengths_.assign(static_cast<size_t>((count_ + columns - 1) / columns), Along(Row->GetRect()->Size()));
    // Asked before PlaceLines, which changes the content's size and with it MaxOffset.
    bool wasAtBegin = IsAtBegin();
    PlaceLines();
    // Frees the rows so that Settle fills them anew, even those that keep their index.
    for (Shown& shown : shown_) shown.index = -1;
    view_->SetOffset(wasAtBegin ? view_->MaxOffset() : view_->Offset());
    Settle();
}

void RecyclingList::PlaceLines() {
    // Holds one entry more than lengths_. With Before 10, two lines of 50 and spacing 5 it becomes
    // 10, 65, 120, and the last drops to 115 because no gap follows the last line.
    begins_.assign(1, Before);
    float spacing = Along(Spacing);
    for (float length : lengths_) begins_.push_back(begins_.back() + length + spacing);
    if (!lengths_.empty()) begins_.back() -= spacing;
    Vec2 size = GetRect()->Size();
    float length = begins_.back() + After;
    // A short upward list is stretched to the view, so that row 0 still lies at the lower end.
    if (Upwards) length = std::max(length, Along(view_->ViewSize()));
    (view_->Horizontal ? size.x : size.y) = length;
    GetRect()->SetSize(size);
}

int RecyclingList::LineAt(float place) const {
    int line = static_cast<int>(std::ranges::upper_bound(begins_, place) - begins_.begin()) - 1;
    return std::clamp(line, 0, std::max(static_cast<int>(lengths_.size()) - 1, 0));
}

void RecyclingList::Settle() {
    if (!view_ || !Row || !fill_) return;
    // Rows that turn out shorter make room for more.
    constexpr int MostRounds = 4;
    // The limit ends the loop even when filling keeps changing the lengths; LateUpdate carries on
    // from there.
    for (int round = 0; round < MostRounds; ++round) {
        ShowRows();
        if (!OwnSizes || !MeasureRows()) break;
    }
    // Left until the rounds are over, because a row freed in one round may be taken again in the
    // next.
    for (const Shown& shown : shown_)
        if (shown.index < 0 && shown.row) shown.row->SetActive(false);
}

void RecyclingList::ShowRows() {
    float from = Along(view_->Offset()), to = from + Along(view_->ViewSize());
    // Turns the range around to count from the lower end: in a length of 1000, 800 to 1000 becomes
    // 0 to 200.
    if (Upwards) from = std::exchange(to, Length() - from), from = Length() - from;
    int columns = std::max(Columns, 1);
    int first = LineAt(from) * columns;
    int end = std::min((LineAt(to) + 1) * columns, count_);
    std::erase_if(shown_, [](const Shown& shown) { return !shown.row; });
    for (Shown& shown : shown_)
        if (shown.index < first || shown.index >= end) shown.index = -1;

    // Reads count_ again on each pass, because fill_ may call Show with another count.
    for (int index = first; index < std::min(end, count_); ++index) {
        if (std::ranges::find(shown_, index, &Shown::index) != shown_.end()) continue;
        auto free = std::ranges::find(shown_, -1, &Shown::index);
        if (free == shown_.end()) free = shown_.insert(free, {Instantiate(*Row, &Owner()), -1});
        free->index = index;
        // From here on the row is held by itself: fill_ may change shown_, which would leave the
        // iterator dangling.
        Ref<SceneObject> row = free->row;
        row->SetActive(true);
        PlaceRow(*row, index);
        fill_(*row, index);
        // Filling may have changed the row's size, on which its place depends. The row may also be
        // gone by now, or the list shorter.
        if (OwnSizes && row && index < count_) PlaceRow(*row, index);
    }
}

// Across the list a single column fills the content when its prototype does.
void RecyclingList::PlaceRow(SceneObject& row, int index) const {
    int columns = std::max(Columns, 1);
    const RectTransform& model = *Row->GetRect();
    Vec2 cell = model.Size(), step = cell + Spacing;
    size_t line = static_cast<size_t>(index / columns);
    auto column = static_cast<float>(index % columns);
    bool right = view_->Horizontal;
    Vec2 span = model.AnchorMax() - model.AnchorMin();
    bool fills = columns == 1 && (right ? span.y : span.x) > 0;

    RectTransform& rect = *row.GetRect();
    Vec2 pivot = rect.Pivot(), size = OwnSizes ? rect.Size() : cell;
    Vec2 corner = right ? Vec2{PlaceOf(line), column * step.y} : Vec2{column * step.x, PlaceOf(line)};
    // Rows hang from the content's top and y points up, hence the minus: a corner at 65, size 50
    // and pivot 0.5 give -90.
    Vec2 place{corner.x + pivot.x * size.x, -(corner.y + (1 - pivot.y) * size.y)};
    if (!fills) {
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetSize(size);
    } else if (right) {
        // Across the list the prototype's anchors and SizeDelta stay, so that the row follows the
        // content's size; along it the row has a fixed length.
        rect.SetAnchors({0, model.AnchorMin().y}, {0, model.AnchorMax().y});
        rect.SetSizeDelta({size.x, model.SizeDelta().y});
        place.y = model.AnchoredPosition().y;
    } else {
        rect.SetAnchors({model.AnchorMin().x, 1}, {model.AnchorMax().x, 1});
        rect.SetSizeDelta({model.SizeDelta().x, size.y});
        place.x = model.AnchoredPosition().x;
    }
    rect.SetAnchoredPosition(place);
}

// True when a line has another length than was thought.
bool RecyclingList::MeasureRows() {
    int columns = std::max(Columns, 1);
    std::vector<std::pair<size_t, float>> measured;
    for (const Shown& shown : shown_) {
        if (shown.index < 0 || !shown.row) continue;
        size_t line = static_cast<size_t>(shown.index / columns);
        float length = Along(shown.row->GetRect()->Size());
        // The longest cell that shows decides the length of its line.
        if (auto known = std::ranges::find(measured, line, &std::pair<size_t, float>::first);
            known != measured.end())
            known->second = std::max(known->second, length);
        else
            measured.emplace_back(line, length);
    }
    bool changed = false;
    // Uses |= because || would stop storing lengths after the first change.
    for (auto [at, length] : measured) changed |= std::exchange(lengths_[at], length) != length;
    if (!changed) return false;

    // The first line that shows from its begin on stays in place.
    float from = Along(view_->Offset());
    bool wasAtBegin = IsAtBegin();
    size_t line = static_cast<size_t>(LineAt(Upwards ? Length() - from : from));
    // A line cut off by the view's edge may change its length without moving what follows, so the
    // next one is held instead.
    if (!Upwards && begins_[line] < from && line + 1 < lengths_.size()) ++line;
    auto begin = [&] { return Upwards ? Length() - begins_[line] : begins_[line]; };
    float before = begin();
    PlaceLines();
    // If the held line began at 300 and now begins at 340, the view shifts by 40 as well and the
    // line seems not to move.
    float growth = begin() - before;
    if (wasAtBegin)
        view_->SetOffset(view_->MaxOffset());
    else
        view_->Shift(view_->Horizontal ? Vec2{growth, 0} : Vec2{0, growth});
    // These rows still stand where the old begins_ had put them.
    for (const Shown& shown : shown_)
        if (shown.index >= 0 && shown.row) PlaceRow(*shown.row, shown.index);
    return true;
}

void RecyclingList::Refresh() {
    // By place, because filling may begin the list anew.
    for (size_t i = 0; i < shown_.size(); ++i)
        if (shown_[i].index >= 0 && shown_[i].row) fill_(*shown_[i].row, shown_[i].index);
    Settle();
}
void RecyclingList::Refresh(int index) {
    // A row that does not show needs nothing, as it is filled when it comes into view.
    if (SceneObject* row = RowOf(index)) fill_(*row, index);
}

SceneObject* RecyclingList::RowOf(int index) const {
    auto shown = std::ranges::find(shown_, index, &Shown::index);
    // Free entries carry -1, so a negative index would otherwise find one of them.
    return index < 0 || shown == shown_.end() ? nullptr : shown->row.get();
}

void RecyclingList::MoveTo(int index, float offset, float seconds) {
    if (!view_ || count_ == 0) return;
    int line = std::clamp(index, 0, count_ - 1) / std::max(Columns, 1);
    // Rows that have never shown may turn out longer than thought.
    for (float goal = -1; goal != view_->MaxOffset().Length();) {
        goal = view_->MaxOffset().Length();
        float begin = begins_[static_cast<size_t>(line)];
        float place = Upwards ? Length() - Along(view_->ViewSize()) - begin + offset : begin - offset;
        // The first line goes right to the end of the content, so that Before shows too; offset is
        // ignored.
        if (line == 0) place = Upwards ? Along(view_->MaxOffset()) : 0;
        view_->ScrollTo(view_->Horizontal ? Vec2{place, 0} : Vec2{0, place}, seconds);
        Settle();
    }
}

}  // namespace engine
