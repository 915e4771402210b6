/*
 * Turns presses, taps and drags into clicks, switched toggles and slider values. The pointer
 * handlers decide whether a touch counts, then go through the same public methods that other code
 * can call. Those methods store and show the new value before they raise an event, so a handler
 * reads the new state. The silent forms do the same work without events.
 */
#include "engine/ui/Button.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace engine {

ENGINE_COMPONENT(Button);
ENGINE_COMPONENT(ToggleGroup);
ENGINE_COMPONENT(Toggle);
ENGINE_COMPONENT(Slider);

void Selectable::Describe(Fields& f) {
    f("Interactable", Interactable)("PressedTint", PressedTint)("PressedDrop", PressedDrop);
}

// Runs while the tree is walked for drawing and for touching alike, so a pressed widget is also
// hit where it is drawn.
void Selectable::Adjust(Affine& place, Color& tint) const {
    if (!pressed_) return;
    place.ty -= PressedDrop;
    tint = tint * PressedTint;
}

// The event lives in a service of its own, so all buttons and toggles share one without a global
// variable.
Event<>& Button::AnyClick() {
    struct Holder final : Service {
        Event<> event;
    };
    return Get<Holder>().event;
}

void Button::Describe(Fields& f) {
    Selectable::Describe(f);
    f("OnClick", OnClick)("OnClickDisabled", OnClickDisabled).Operation("Click", &Button::Click);
}
void Button::Click() {
    if (!IsActive()) return;
    if (!IsUsable()) return OnClickDisabled();
    AnyClick()();
    OnClick();
}

// Each new press forgets an earlier IgnorePress, which therefore has to be called between the
// press and the release.
void Button::OnPointerDown(const PointerEvent& pointer) {
    ignoresPress_ = false;
    Selectable::OnPointerDown(pointer);
}
void Button::OnPointerClick(const PointerEvent&) {
    if (!ignoresPress_) Click();
}

void ToggleGroup::Describe(Fields& f) { f("MayBeEmpty", MayBeEmpty); }

void Toggle::Describe(Fields& f) {
    Selectable::Describe(f);
    f("IsOn", isOn_)("On", On)("Off", Off)("Group", Group)("OnChange", OnChange)
        .Operation("SetOn", &Toggle::SetOn)
        .Operation("SetOnSilently", &Toggle::SetOnSilently);
}
void Toggle::Show() {
    if (On) On->SetActive(isOn_);
    if (Off) Off->SetActive(!isOn_);
}
void Toggle::SwitchOthersOff(bool silently) {
    if (!isOn_ || !Group) return;
    SceneObject* root = &Owner();
    while (root->Parent()) root = root->Parent();
    // The toggles are gathered before any handler runs, because a handler may change the tree or
    // destroy one of them; the Ref then tests as empty.
    std::vector<Ref<Toggle>> others;
    for (Toggle* toggle : root->GetComponentsInChildren<Toggle>(true))
        if (toggle != this && toggle->Group == Group && toggle->isOn_) others.emplace_back(toggle);
    for (const Ref<Toggle>& other : others) {
        if (!other) continue;
        other->isOn_ = false;
        other->Show();
        if (!silently) other->OnChange(false);
    }
}
void Toggle::SetOnSilently(bool on) {
    isOn_ = on;
    Show();
    SwitchOthersOff(true);
}
void Toggle::SetOn(bool on) {
    if (isOn_ == on) return;
    isOn_ = on;
    Show();
    // A handler of another toggle may destroy this one, so its own event is raised only if it
    // still exists.
    Ref<Toggle> self(this);
    SwitchOthersOff(false);
    if (self) OnChange(on);
}
void Toggle::OnPointerClick(const PointerEvent&) {
    if (!IsUsable()) return;
    // Tapping the toggle that is on would leave its group empty, so nothing happens, not even the
    // shared click event.
    if (isOn_ && Group && !Group->MayBeEmpty) return;
    Button::AnyClick()();
    SetOn(!isOn_);
}

void Slider::Describe(Fields& f) {
    Selectable::Describe(f);
    f("Fill", Fill)("Knob", Knob)("Min", Min)("Max", Max)("Whole", Whole)("Jumps", Jumps)("Value", value_)(
        "OnChange", OnChange);
}
void Slider::SetValueSilently(double value) {
    // Rounding comes first, so the bounds have the last word. std::clamp needs ordered bounds;
    // with Max below Min the value becomes Min.
    value_ = std::clamp(Whole ? std::round(value) : value, Min, std::max(Min, Max));
    Show();
}
void Slider::SetValue(double value) {
    double before = value_;
    SetValueSilently(value);
    if (value_ != before) OnChange(value_);
}
void Slider::Show() {
    float share = Max > Min ? static_cast<float>((value_ - Min) / (Max - Min)) : 0;
    if (Fill) Fill->FillAmount = share;
    if (Knob && Knob->GetRect()) {
        float y = Knob->GetRect()->AnchorMin().y;
        Knob->GetRect()->SetAnchors({share, y}, {share, y});
        Knob->GetRect()->SetAnchoredPosition({0, Knob->GetRect()->AnchoredPosition().y});
    }
}
double Slider::ShareAt(Vec2 screen) const {
    Rect box = GetRect()->LocalRect();
    float way = GetTransform().LocalPoint(screen).x - box.Min().x;
    return box.size.x > 0 ? static_cast<double>(way / box.size.x) : 0;
}
void Slider::Follow(Vec2 screen) {
    if (IsUsable()) SetValue(Min + (Max - Min) * std::clamp(ShareAt(screen) - grip_, 0.0, 1.0));
}
void Slider::OnPointerDown(const PointerEvent& pointer) {
    // Keeps the knob from jumping. With a range of 0 to 10 and value 4, a press at share 0.5 gives
    // a grip of 0.1: the value stays 4, and a drag to 0.8 makes it 7.
    grip_ = Jumps || Max <= Min ? 0 : ShareAt(pointer.position) - (value_ - Min) / (Max - Min);
    Follow(pointer.position);
}
void Slider::OnDrag(const PointerEvent& pointer) { Follow(pointer.position); }

}  // namespace engine
