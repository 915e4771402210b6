#include "progress/tutorials/TourView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Time.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Cutout.h"
#include "engine/ui/RectTransform.h"
#include "progress/tutorials/kzTutoBase.h"

namespace Kazven {

using engine::Vec2;

ENGINE_COMPONENT(TourView);

namespace {

// In reference pixels.
constexpr float RingMargin = 16, RingBreath = 6, FingerGap = 12;
constexpr float HoleMargin = 10;
constexpr float SheetMargin = 24;  // to the edges of the screen

// In seconds: until the hole has closed in, and until all is dark.
constexpr float HoleTime = 0.2f, DarkTime = 0.2f;

}  // namespace

void TourView::Describe(engine::Fields& f) {
    f("Dimmer", Dimmer)("Shade", Shade)("Pointer", Pointer)("Ring", Ring)("FingerDown", FingerDown)(
        "FingerUp", FingerUp)("Sheet", Sheet)
        .Operation("OnTap", &TourView::OnTap);
}

void TourView::OnTap() {
    if (auto* tour = GetComponent<kzTutoBase>()) tour->OnClickNext();
}

void TourView::PointAt(engine::SceneObject& target) {
    target_ = target;
    shownAt_ = engine::Time::SinceStart();
    if (Dimmer) Dimmer->Hole = target;
    if (Pointer) {
        Pointer->SetActive(true);
        Pointer->SetAsLastSibling();
    }
    Follow();
}
void TourView::PointAtNothing(Vec2 sheet) {
    target_ = nullptr;
    sheetPlace_ = sheet;
    if (Dimmer) Dimmer->Hole = nullptr;
    if (Pointer) Pointer->SetActive(false);
    Follow();
}

void TourView::Awake() {
    if (Dimmer) fullDark_ = Dimmer->Color.a;
}
void TourView::LateUpdate() {
    Darken();
    Follow();
}

// Steps that show nothing let the light in for a moment.
void TourView::Darken() {
    bool isDark = (Dimmer && Dimmer->IsActive()) || (Shade && Shade->IsActive());
    dark_ = std::clamp(dark_ + (isDark ? 1 : -1) * engine::Time::Delta() / DarkTime, 0.f, 1.f);
    if (Dimmer) Dimmer->Color.a = fullDark_ * dark_;
    if (Shade) Shade->Color.a = fullDark_ * dark_;
}

void TourView::Follow() const {
    if (!GetRect()) return;
    if (!target_ || !target_->GetRect() || !Pointer) return PlaceSheet({});
    engine::Rect world = target_->GetRect()->WorldRect();
    Vec2 low = GetTransform().LocalPoint(world.Min()), high = GetTransform().LocalPoint(world.Max());
    Vec2 size = high - low, middle = (low + high) * 0.5f;
    Pointer->GetRect()->SetLocalPosition(engine::Vec3(middle));

    auto opened = std::min(static_cast<float>(engine::Time::SinceStart() - shownAt_) / HoleTime, 1.0f);
    if (Dimmer) Dimmer->Margin = HoleMargin + (1 - opened) * std::max(size.x, size.y);
    auto turn = static_cast<float>(std::fmod(engine::Time::SinceStart(), 1.0) * 2 * std::numbers::pi);
    float margin = RingMargin + RingBreath * (1 - std::cos(turn)) / 2;
    if (Ring) Ring->GetRect()->SetSize(size + Vec2{margin, margin} * 2);
    float reach = size.y / 2 + RingMargin + FingerGap;
    bool fromBelow = middle.y + reach + (FingerDown ? FingerDown->GetRect()->Size().y : 0) >
                     GetRect()->LocalRect().Max().y;
    auto place = [&](const engine::Ref<engine::SceneObject>& finger, bool shown, float side) {
        if (!finger) return;
        finger->SetActive(shown);
        finger->GetRect()->SetAnchoredPosition({0, side * (reach + finger->GetRect()->Size().y / 2)});
    };
    place(FingerDown, !fromBelow, 1);
    place(FingerUp, fromBelow, -1);
    PlaceSheet(middle);
}

void TourView::PlaceSheet(Vec2 middle) const {
    if (!Sheet || !Sheet->IsActive()) return;
    engine::Rect screen = GetRect()->LocalRect();
    Vec2 half = Sheet->GetRect()->Size() * 0.5f + Vec2{SheetMargin, SheetMargin};
    Vec2 wanted = middle + sheetPlace_;
    Vec2 low = screen.Min() + half, high = screen.Max() - half;
    Vec2 place{std::clamp(wanted.x, low.x, high.x), std::clamp(wanted.y, low.y, high.y)};
    Sheet->GetRect()->SetLocalPosition(engine::Vec3(place));
}

}  // namespace Kazven
