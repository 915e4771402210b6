/*
 * Scrolls a content by an offset that counts right and down from its upper left corner. Dragging
 * and SetOffset change the offset at once, while the wheel and a timed ScrollTo set a goal that
 * LateUpdate approaches. Without a goal LateUpdate lets a thrown content glide and pulls it back
 * from beyond its ends. Changes of the offset pass through Show, which places the content and
 * tells listeners.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

namespace engine {

ENGINE_COMPONENT(ScrollView);

namespace {

constexpr float Overpull = 0.4f;   // share of the finger's way beyond the end
constexpr float Slowing = 0.05f;   // share of the speed that is left after a second
constexpr float PullBack = 12;     // how fast content returns to its end, per second
constexpr float WheelStep = 90;    // reference pixels
constexpr float SlowestSpeed = 8;  // a second

}  // namespace

void ScrollView::Describe(Fields& f) {
    f("Content", Content)("Horizontal", Horizontal)("Vertical", Vertical)("Elastic", Elastic)("OnScrolled",
                                                                                              OnScrolled);
}

Vec2 ScrollView::ViewSize() const { return GetRect()->Size(); }
Vec2 ScrollView::MaxOffset() const {
    // Content smaller than the view gives a negative rest, which becomes 0 below, as does a
    // direction that is switched off.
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
void ScrollView::Shift(Vec2 growth) {
    offset_ += growth;
    // The goal moves along, so that a running ScrollTo still ends at the same part of the content.
    goal_ += growth;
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
    // The content hangs from the view's upper left corner. Across the way that it scrolls it may fill the
    // view.
    RectTransform& rect = *Content->GetRect();
    // The size is read before SetAnchors, since another anchor span would change it; SetSize then
    // restores it.
    Vec2 size = rect.Size(), low = rect.AnchorMin(), high = rect.AnchorMax();
    // With height 1000, pivot 0.5 and offset 50, y becomes 50 - 500 = -450, and a greater offset
    // lifts the content.
    Vec2 place{size.x * rect.Pivot().x - offset_.x, offset_.y - size.y * (1 - rect.Pivot().y)};
    bool fillsAcross = !Horizontal && low.x != high.x, fillsDown = !Vertical && low.y != high.y;
    if (fillsAcross) place.x = rect.AnchoredPosition().x;
    if (fillsDown) place.y = rect.AnchoredPosition().y;
    rect.SetAnchors({fillsAcross ? low.x : 0, fillsDown ? low.y : 1},
                    {fillsAcross ? high.x : 0, fillsDown ? high.y : 1});
    rect.SetSize(size);
    rect.SetAnchoredPosition(place);
    // told_ is updated before the call, so that a listener which sets the same offset again causes
    // no second call.
    if (std::exchange(told_, offset_) != offset_) OnScrolled();
}

bool ScrollView::WantsDrag(Vec2 way) const {
    // A view that scrolls both ways takes any drag. Otherwise the longer part decides: (10, 3)
    // goes to a horizontal view.
    return Horizontal == Vertical || (std::fabs(way.x) > std::fabs(way.y)) == Horizontal;
}
void ScrollView::OnBeginDrag(const PointerEvent&) {
    dragged_ = true;
    pulled_ = offset_;
}
void ScrollView::OnDrag(const PointerEvent& pointer) {
    Vec2 way{Horizontal ? -pointer.delta.x : 0, Vertical ? pointer.delta.y : 0};
    pulled_ += way;
    Vec2 inside = Inside(pulled_);
    // pulled_ keeps the finger's full way. With an end at 100 and a pull to 150 the content stands
    // at 120, and it returns evenly when the finger does.
    offset_ = Elastic ? inside + (pulled_ - inside) * Overpull : inside;
    // Averages with the earlier speed, so that one uneven frame does not decide the throw; a step
    // of 0 would divide by zero.
    if (float step = Time::Delta(); step > 0) speed_ = Lerp(speed_, way / step, 0.5f);
    Show();
}
// A finger anywhere on the view.
bool ScrollView::IsTouched() const {
    return std::ranges::any_of(Get<Input>().Touches(), [this](const Touch& touch) {
        SceneObject* touched = Get<Pointers>().TouchedBy(touch.finger);
        return touched && touched->IsBelow(Owner());
    });
}
void ScrollView::OnScroll(float steps) {
    // Adds to the goal while one is being approached, so that quick turns of the wheel add up.
    ScrollTo((travel_ > 0 ? goal_ : offset_) +
                 Vec2{Vertical ? 0.0f : -steps, Vertical ? -steps : 0.0f} * WheelStep,
             0.12f);
}

void ScrollView::LateUpdate() {
    float step = Time::Delta();
    if (dragged_ || step <= 0) {
        speed_ = speed_ * 0.8f;  // a finger that rests before it lets go throws nothing
        return;
    }
    if (IsTouched()) {  // stops what still moves
        speed_ = {};
        travel_ = 0;
    }
    Vec2 before = offset_;
    if (travel_ > 0) {
        // Covers an equal part of the way in equal time: with 0.1 seconds left and steps of 0.02
        // the shares of the rest are 1/5, 1/4, 1/3 and so on.
        offset_ = travel_ <= step ? goal_ : Lerp(offset_, goal_, step / travel_);
        travel_ -= step;
    } else {
        if (speed_.Length() > SlowestSpeed) {
            offset_ += speed_ * step;
            // The power makes slowing independent of the frame rate: half a second leaves about
            // 0.22 of the speed.
            speed_ *= std::pow(Slowing, step);
        }
        Vec2 inside = Inside(offset_);
        if (offset_ != inside) {
            speed_ = speed_ * 0.5f;
            // Snaps when less than half a unit is left, as the Lerp alone would only come nearer.
            // The limit of 1 keeps a long frame from overshooting.
            offset_ = (offset_ - inside).Length() < 0.5f
                          ? inside
                          : Lerp(offset_, inside, std::min(PullBack * step, 1.0f));
        }
    }
    if (offset_ != before) Show();
}

void ScrollView::OnDisable() {
    // Left set, this would keep LateUpdate from moving the content.
    dragged_ = false;
    speed_ = {};
}

}  // namespace engine
