#include "screens/tutorials/TourView.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>
#include <vector>

#include "engine/core/Time.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Cutout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "screens/tutorials/kzTutoBase.h"

namespace Kazven {

using engine::Vec2;

ENGINE_COMPONENT(TourView);

namespace {

// In reference pixels.
constexpr float RingMargin = 16, RingBreath = 6, FingerGap = 12;
constexpr float HoleMargin = 10;
constexpr float SheetMargin = 24;  // to the edges of the screen
constexpr float SheetGap = 8;      // to ring and finger

// In seconds: until the hole has closed in, and until all is dark.
constexpr float HoleTime = 0.2f, DarkTime = 0.2f;

}  // namespace

void TourView::Describe(engine::Fields& f) {
    f("Dimmer", Dimmer)("Shade", Shade)("Pointer", Pointer)("Ring", Ring)("FingerDown", FingerDown)(
        "FingerUp", FingerUp)("Sheet", Sheet)
        .Operation("OnTap", &TourView::OnTap);
}

void TourView::OnTap() {
    auto* tour = GetComponent<kzTutoBase>();
    if (!tour) return;
    if (tour->WaitsForTarget() && IsBesideIt(finger_)) {
        shownAt_ = engine::Time::SinceStart();  // the dark closes in on it again
        return;
    }
    engine::Ref<TourView> self = this;
    engine::Ref<engine::SceneObject> target = target_;
    const engine::PointerEvent finger = finger_;
    tour->OnClickNext();
    if (self || !target) return;
    // No step follows that would press it for the player: his click does, if the button would have felt it.
    auto hits = [&target](Vec2 place) {
        const engine::SceneObject* touched = engine::Get<engine::Pointers>().ObjectAt(place);
        return touched && touched->IsBelow(*target);
    };
    auto* button = target->GetComponent<engine::Button>();
    if (button && hits(finger.pressedAt) && hits(finger.position)) button->Click();
}

bool TourView::IsBesideIt(const engine::PointerEvent& finger) const {
    if (!target_ || !target_->IsActive()) return false;
    const engine::Rect screen = GetRect()->LocalRect();
    const Vec2 place(GetTransform().LocalPoint(finger.position));
    return screen.Contains(pointed_[0].Center()) &&
           std::ranges::none_of(pointed_, [place](const engine::Rect& part) { return part.Contains(place); });
}

void TourView::Show(bool isShown) const {
    auto* all = GetComponent<engine::WidgetGroup>();
    if (!all) return;
    all->Alpha = isShown ? 1.f : 0.f;
    all->Touchable = isShown;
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
    free_.reset();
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

void TourView::Follow() {
    if (!GetRect()) return;
    if (!target_ || !target_->GetRect() || !Pointer) {
        engine::Rect free = free_ ? Local(*free_) : engine::Rect{};
        return PlaceSheet({}, {&free, free_ ? 1u : 0u});
    }
    engine::Rect shown = Local(target_->GetRect()->WorldRect());
    Vec2 size = shown.size, middle = shown.Center();
    Pointer->GetRect()->SetLocalPosition(engine::Vec3(middle));

    auto opened = std::min(static_cast<float>(engine::Time::SinceStart() - shownAt_) / HoleTime, 1.0f);
    if (Dimmer) Dimmer->Margin = HoleMargin + (1 - opened) * std::max(size.x, size.y);
    auto turn = static_cast<float>(std::fmod(engine::Time::SinceStart(), 1.0) * 2 * std::numbers::pi);
    float margin = RingMargin + RingBreath * (1 - std::cos(turn)) / 2;
    if (Ring) Ring->GetRect()->SetSize(size + Vec2{margin, margin} * 2);
    float reach = size.y / 2 + RingMargin + FingerGap;
    Vec2 finger = FingerDown ? FingerDown->GetRect()->Size() : Vec2{};
    const engine::Rect screen = GetRect()->LocalRect();
    bool fitsAbove = middle.y + reach + finger.y <= screen.Max().y;
    bool fromBelow = !fitsAbove && middle.y - reach - finger.y >= screen.Min().y;
    // On a target as high as the screen it lies in the middle.
    Vec2 besideRing{0, fitsAbove || fromBelow ? (fromBelow ? -1.f : 1.f) * (reach + finger.y / 2) : 0};
    auto place = [&](const engine::Ref<engine::SceneObject>& shown, bool isActive) {
        if (!shown) return;
        shown->SetActive(isActive);
        shown->GetRect()->SetAnchoredPosition(besideRing);
    };
    place(FingerDown, !fromBelow);
    place(FingerUp, fromBelow);
    // The ring at its largest: the words don't breathe with it.
    Vec2 ring = size + Vec2{RingMargin + RingBreath, RingMargin + RingBreath} * 2;
    pointed_ = {{{middle - ring * 0.5f, ring}, {middle + besideRing - finger * 0.5f, finger}}};
    PlaceSheet(middle, pointed_);
}

engine::Rect TourView::Local(const engine::Rect& window) const {
    Vec2 low = GetTransform().LocalPoint(window.Min());
    return {low, Vec2(GetTransform().LocalPoint(window.Max())) - low};
}

void TourView::PlaceSheet(Vec2 middle, std::span<const engine::Rect> busy) const {
    if (!Sheet || !Sheet->IsActive()) return;
    engine::Rect screen = GetRect()->LocalRect();
    Vec2 half = Sheet->GetRect()->Size() * 0.5f;
    auto inside = [&](Vec2 place) {
        Vec2 low = screen.Min() + half + Vec2{SheetMargin, SheetMargin};
        Vec2 high = screen.Max() - half - Vec2{SheetMargin, SheetMargin};
        return Vec2{std::clamp(place.x, low.x, high.x), std::clamp(place.y, low.y, high.y)};
    };
    // How much of what is busy it would cover.
    auto covers = [&](Vec2 place) {
        float area = 0;
        for (const engine::Rect& one : busy) {
            Vec2 reach = half + one.size * 0.5f + Vec2{SheetGap, SheetGap};
            Vec2 off = place - one.Center();
            area += std::max(reach.x - std::abs(off.x), 0.f) * std::max(reach.y - std::abs(off.y), 0.f);
        }
        return area;
    };
    Vec2 wanted = middle + sheetPlace_;
    std::vector<Vec2> places{inside(wanted)};
    for (const engine::Rect& one : busy) {
        Vec2 reach = half + one.size * 0.5f + Vec2{SheetGap, SheetGap};
        for (float side : {-1.f, 1.f}) {
            places.push_back(inside({one.Center().x + side * reach.x, wanted.y}));
            places.push_back(inside({wanted.x, one.Center().y + side * reach.y}));
        }
    }
    Vec2 best = std::ranges::min(
        places, {}, [&](Vec2 place) { return std::pair(covers(place), engine::Distance(place, wanted)); });
    Sheet->GetRect()->SetLocalPosition(engine::Vec3(best));
}

}  // namespace Kazven
