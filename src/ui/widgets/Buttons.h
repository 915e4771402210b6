#pragma once

#include <string>
#include <vector>

#include "engine/input/InputGates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

// Repeats while it is held. The Button beside it hears a tap, but not the end of a hold.
class KazvenButton final : public engine::Component,
                           public engine::PointerDownHandler,
                           public engine::PointerUpHandler {
public:
    engine::Event<> OnPress;                    // again and again
    engine::Event<> OnFinishPress;              // let go of after at least one repeat
    float HoldTime = 0.5f, InvokeTerm = 0.05f;  // seconds until the first repeat, and between them

    void OnPointerDown(const engine::PointerEvent& pointer) override;
    void OnPointerUp(const engine::PointerEvent& pointer) override;
    void OnDisable() override { Release(); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> PressRoutine();
    void Release();

    engine::Routine mPressRoutine;
    engine::GateGuard back_;  // a screen may not close under the finger
    bool bInvoke = false;     // has repeated in this hold
};

struct RadioButtonUnit {
    std::string Value;
    engine::Ref<engine::Toggle> RefToggle;
    void Describe(engine::Fields& f);
};

// Toggles with values, of which one is on.
class RadioButton final : public engine::Component {
public:
    engine::Ref<engine::ToggleGroup> RefToggleGroup;
    std::vector<RadioButtonUnit> Radios;
    engine::Event<std::string> OnToggle;  // with the value of what the player has switched on

    // Wires each toggle once; for owners that fill `Radios` themselves.
    void RegisterToggleEvent();
    // Raises nothing.
    void InitialSelect(const std::string& selectedValue);
    std::string Get() const { return mSelected; }

    void Start() override { RegisterToggleEvent(); }
    void Describe(engine::Fields& f) override;

private:
    std::vector<engine::Ref<engine::Toggle>> wired_;
    std::string mSelected;
};

struct SwitchState {
    std::string text;                     // empty: the caption keeps its own
    engine::Sprite sprite;                // likewise
    engine::Color fontColor{0, 0, 0, 0};  // all zero: the caption keeps its colour
    bool operator==(const SwitchState&) const = default;
    void Describe(engine::Fields& f);
};

// A button with two faces.
class SwitchButton final : public engine::Component {
public:
    engine::Ref<engine::Button> RefButton;
    engine::Ref<engine::Image> RefImage;
    engine::Ref<engine::Text> RefCaption;
    SwitchState Normal, Selected;

    void Switch() { SetState(mCurrentState == Normal ? Selected : Normal); }
    void SetNormal() { SetState(Normal); }
    void SetSelected() { SetState(Selected); }
    bool NormalState() const { return mCurrentState == Normal; }

    void Awake() override { SetNormal(); }
    void Describe(engine::Fields& f) override;

private:
    void SetState(const SwitchState& state);
    SwitchState mCurrentState;
};

class UITextEdit final : public engine::Component {
public:
    std::vector<engine::Ref<engine::Text>> TextList;
    void SetText(int idx, const std::string& text);
    void Describe(engine::Fields& f) override;
};

// A plain button with a label.
class ButtonBasic final : public engine::Component {
public:
    engine::Ref<engine::Text> textLabel;
    void SetText(const std::string& text);
    void SetActive(bool b) { Owner().SetActive(b); }
    bool Active() const { return Owner().ActiveSelf(); }
    void Describe(engine::Fields& f) override;
};

// Closes the top screen.
class CloseBtn final : public engine::Component {
public:
    void Close();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
