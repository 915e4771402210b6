#pragma once

#include <cmath>

#include "engine/routines/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine {

class Image;

// A widget that can be pressed: it goes down a little under the finger.
class Selectable : public Component,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public PointerExitHandler,
                   public WidgetEffect {
public:
    bool Interactable = true;
    Color PressedTint{0.847f, 0.816f, 0.878f};
    float PressedDrop = 4;  // reference pixels

    bool IsUsable() const { return Interactable && IsActive(); }

    void OnPointerDown(const PointerEvent&) override { pressed_ = IsUsable(); }
    void OnPointerUp(const PointerEvent&) override { pressed_ = false; }
    void OnPointerExit(const PointerEvent&) override { pressed_ = false; }
    void Adjust(Affine& place, Color& tint) const override;
    void OnDisable() override { pressed_ = false; }
    void Describe(Fields& f) override;

private:
    bool pressed_ = false;
};

class Button final : public Selectable, public PointerClickHandler {
public:
    Event<> OnClick;
    Event<> OnClickDisabled;  // pressed although it cannot be used: a place to tell why

    // What a tap does.
    void Click();
    // The finger on it does something else: letting go is no click.
    void IgnorePress() { ignoresPress_ = true; }
    void OnPointerDown(const PointerEvent& pointer) override;
    void OnPointerClick(const PointerEvent&) override;
    void Describe(Fields& f) override;

    // Hears every click of every button; for the click sound.
    static Event<>& AnyClick();

private:
    bool ignoresPress_ = false;
};

// Of the toggles of one group one is on.
class ToggleGroup final : public Component {
public:
    bool MayBeEmpty = false;
    void Describe(Fields& f) override;
};

class Toggle final : public Selectable, public PointerClickHandler {
public:
    Ref<SceneObject> On, Off;  // shown accordingly
    Ref<ToggleGroup> Group;
    Event<bool> OnChange;

    bool IsOn() const { return isOn_; }
    // Setting raises the event when the value changes; the silent form never does.
    void SetOn(bool on);
    void SetOnSilently(bool on);

    void Awake() override { Show(); }
    void OnPointerClick(const PointerEvent&) override;
    void Describe(Fields& f) override;

private:
    void Show();
    void SwitchOthersOff(bool silently);

    bool isOn_ = false;
};

class Slider final : public Selectable, public DragHandler {
public:
    Ref<Image> Fill;        // its FillAmount follows
    Ref<SceneObject> Knob;  // travels from the left to the right edge
    double Min = 0, Max = 1;
    bool Whole = false;  // whole numbers only
    bool Jumps = true;   // to the finger; otherwise it is pulled from where it is
    Event<double> OnChange;

    Slider() { PressedDrop = 0; }
    double Value() const { return value_; }
    void SetValue(double value);
    void SetValueSilently(double value);

    bool NeedsRect() const override { return true; }
    void Awake() override { Show(); }
    void OnPointerDown(const PointerEvent& pointer) override;
    bool WantsDrag(Vec2 way) const override { return std::fabs(way.x) > std::fabs(way.y); }
    void OnDrag(const PointerEvent& pointer) override;
    void Describe(Fields& f) override;

private:
    double ShareAt(Vec2 screen) const;
    void Follow(Vec2 screen);
    void Show();

    double value_ = 0;
    double grip_ = 0;  // from the knob to the finger that pulls it, as a share
};

}  // namespace engine
