#include "engine/ui/ScrollView.h"

#include "engine/core/Time.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>

namespace engine {

ENGINE_COMPONENT(ScrollView);
ENGINE_COMPONENT(RecyclingList);

namespace {

constexpr float Overpull = 0.4f;     // share of the finger's way beyond the end
constexpr float Slowing = 0.05f;     // share of the speed that is left after a second
constexpr float PullBack = 12;       // how fast content returns to its end, per second
constexpr float WheelStep = 90;      // reference pixels
constexpr float SlowestSpeed = 8;    // a second

}  // namespace

void ScrollView::Describe(Fields& f) {
    f("Content", Content)("Horizontal", Horizontal)("Vertical", Vertical)("Elastic", Elastic)("OnScrolled", OnScrolled);
}

Vec2 ScrollView::ViewSize() const { return GetRect()->Size(); }
Vec2 ScrollView::MaxOffset() const {
    Vec2 more = Content ? Content->GetRect()->Size() - ViewSize() : Vec2();
    return {Horizontal ? std::max(more.x, 0.0f) : 0, Vertical ? std::max(more.y, 0.0f) : 0};
}
Vec2 ScrollView::Inside(Vec2 offset) const {
    Vec2 most = MaxOffset();
    return {std::clamp(offset.x, 0.0f, most.x), std::clamp(offset.y, 0.0f, most.y)};
}

void ScrollView::SetOffset(Vec2 offset) {
    offset_ = Inside(offset);
    speed_ = {};
    travel_ = 0;
    Show();
}
void ScrollView::ScrollTo(Vec2 offset, float seconds) {
    if (seconds <= 0) return SetOffset(offset);
    goal_ = Inside(offset);
    travel_ = seconds;
    speed_ = {};
}

void ScrollView::Show() {
    if (!Content) return;
    RectTransform& rect = *Content->GetRect();
    // The content hangs from the upper left corner; across the way it scrolls it may fill the view.
    rect.SetAnchors({0, 1}, {Horizontal ? 0.0f : rect.AnchorMax().x, 1});
    float left = rect.Pivot().x * rect.Size().x, down = (1 - rect.Pivot().y) * rect.Size().y;
    bool fills = rect.AnchorMax().x != rect.AnchorMin().x;
    rect.SetAnchoredPosition({fills ? rect.AnchoredPosition().x : left - offset_.x, offset_.y - down});
    OnScrolled();
}

void ScrollView::OnPointerDown(const PointerEvent&) {
    speed_ = {};
    travel_ = 0;
}
void ScrollView::OnBeginDrag(const PointerEvent&) { dragged_ = true; }
void ScrollView::OnDrag(const PointerEvent& pointer) {
    Vec2 way{Horizontal ? -pointer.delta.x : 0, Vertical ? pointer.delta.y : 0};
    Vec2 next = offset_ + way, inside = Inside(next);
    offset_ = Elastic ? inside + (next - inside) * (next == inside ? 1 : Overpull) : inside;
    if (float step = Time::Delta(); step > 0) speed_ = Lerp(speed_, way / step, 0.5f);
    Show();
}
void ScrollView::OnScroll(float steps) { ScrollTo((travel_ > 0 ? goal_ : offset_) + Vec2{Vertical ? 0.0f : -steps, Vertical ? -steps : 0.0f} * WheelStep, 0.12f); }

void ScrollView::LateUpdate() {
    float step = Time::Delta();
    if (dragged_ || step <= 0) {
        speed_ = speed_ * 0.8f;  // a finger that rests before it lets go throws nothing
        return;
    }
    Vec2 before = offset_;
    if (travel_ > 0) {
        offset_ = travel_ <= step ? goal_ : Lerp(offset_, goal_, step / travel_);
        travel_ -= step;
    } else {
        if (speed_.Length() > SlowestSpeed) {
            offset_ += speed_ * step;
            speed_ *= std::pow(Slowing, step);
        }
        Vec2 inside = Inside(offset_);
        if (offset_ != inside) {
            speed_ = speed_ * 0.5f;
            offset_ = (offset_ - inside).Length() < 0.5f ? inside : Lerp(offset_, inside, std::min(PullBack * step, 1.0f));
        }
    }
    if (offset_ != before) Show();
}

void ScrollView::OnDisable() {
    dragged_ = false;
    speed_ = {};
}

void RecyclingList::Describe(Fields& f) { f("Row", Row)("Columns", Columns)("Spacing", Spacing)("Top", Top)("Bottom", Bottom); }

Vec2 RecyclingList::CellSize() const { return Row && Row->GetRect() ? Row->GetRect()->Size() : Vec2(); }

void RecyclingList::Show(int count, Fill fill, HeightOf heightOf) {
    count_ = count;
    fill_ = std::move(fill);
    int lines = (count + Columns - 1) / std::max(Columns, 1);
    tops_.assign(1, Top);
    for (int line = 0; line < lines; ++line)
        tops_.push_back(tops_.back() + (heightOf ? heightOf(line) : CellSize().y) + Spacing.y);
    if (lines > 0) tops_.back() -= Spacing.y;
    if (Row) Row->SetActive(false);
    GetRect()->SetHeight(tops_.back() + Bottom);
    for (Shown& shown : shown_) shown.index = -1;
    if (auto* view = Owner().GetComponentInParent<ScrollView>(true)) view->SetOffset(view->Offset());
    Settle();
}

void RecyclingList::Settle() {
    auto* view = Owner().GetComponentInParent<ScrollView>(true);
    if (!view || !Row || !fill_) return;
    float from = view->Offset().y, to = from + view->ViewSize().y;
    auto lineAt = [this](float y) { return static_cast<int>(std::ranges::upper_bound(tops_, y) - tops_.begin()) - 1; };
    int first = std::max(lineAt(from), 0) * Columns, end = std::min((lineAt(to) + 1) * Columns, count_);

    for (Shown& shown : shown_)
        if (shown.index < first || shown.index >= end) shown.index = -1;
    for (int index = first; index < end; ++index) {
        if (std::ranges::find(shown_, index, &Shown::index) != shown_.end()) continue;
        auto free = std::ranges::find_if(shown_, [](const Shown& shown) { return shown.index < 0 && shown.row; });
        if (free == shown_.end()) {
            shown_.push_back({Instantiate(*Row, &Owner()), -1});
            free = shown_.end() - 1;
        }
        free->index = index;
        Ref<SceneObject> row = free->row;
        row->SetActive(true);
        RectTransform& rect = *row->GetRect();
        rect.SetAnchors({0, 1}, {0, 1});
        size_t line = static_cast<size_t>(index / Columns);
        float height = tops_[line + 1] - tops_[line] - (line + 2 < tops_.size() ? Spacing.y : 0);
        float width = Columns == 1 && Row->GetRect()->AnchorMin().x != Row->GetRect()->AnchorMax().x ? GetRect()->Size().x : CellSize().x;
        rect.SetSize({width, height});
        float x = static_cast<float>(index % Columns) * (CellSize().x + Spacing.x);
        rect.SetAnchoredPosition({x + rect.Pivot().x * width, -(tops_[line] + (1 - rect.Pivot().y) * height)});
        fill_(*row, index);
    }
    for (const Shown& shown : shown_)
        if (shown.index < 0 && shown.row) shown.row->SetActive(false);
}

void RecyclingList::Refresh() {
    for (const Shown& shown : std::vector(shown_))
        if (shown.index >= 0 && shown.row) fill_(*shown.row, shown.index);
}
void RecyclingList::Refresh(int index) {
    if (SceneObject* row = RowOf(index)) fill_(*row, index);
}
SceneObject* RecyclingList::RowOf(int index) const {
    auto shown = std::ranges::find(shown_, index, &Shown::index);
    return index < 0 || shown == shown_.end() ? nullptr : shown->row.get();
}
void RecyclingList::MoveTo(int index, float seconds) {
    auto* view = Owner().GetComponentInParent<ScrollView>(true);
    if (!view || count_ == 0) return;
    view->ScrollTo({0, tops_[static_cast<size_t>(std::clamp(index, 0, count_ - 1) / Columns)] - Top}, seconds);
    Settle();
}

}  // namespace engine
