/*
 * Button components that turn pointer and toggle input into events or changed looks. KazvenButton
 * runs a routine from press to release that raises OnPress repeatedly; Release ends it when the
 * finger lifts or the component is disabled. RadioButton turns several toggles into one event with
 * a value, and SwitchButton puts one of two states on its image and caption. The rest pass on a
 * text or a request to close.
 */
#include "ui/widgets/Buttons.h"

#include <algorithm>
#include <utility>

#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(KazvenButton);
ENGINE_COMPONENT(RadioButton);
ENGINE_COMPONENT(SwitchButton);
ENGINE_COMPONENT(UITextEdit);
ENGINE_COMPONENT(ButtonBasic);
ENGINE_COMPONENT(CloseBtn);

// --- hold to repeat

void KazvenButton::Describe(engine::Fields& f) {
    f("OnPress", OnPress)("OnFinishPress", OnFinishPress)("HoldTime", HoldTime)("InvokeTerm", InvokeTerm);
}

void KazvenButton::OnPointerDown(const engine::PointerEvent&) {
    // A press that comes while another still runs replaces it, so two routines don't repeat side
    // by side.
    mPressRoutine.Stop();
    bInvoke = false;
    back_ = engine::GateGuard(engine::Gate::Back);
    mPressRoutine = StartRoutine(PressRoutine());
}
void KazvenButton::OnPointerUp(const engine::PointerEvent&) { Release(); }

engine::Task<> KazvenButton::PressRoutine() {
    for (float timer = engine::Time::Delta();; timer += engine::Time::Delta()) {
        // With the defaults the first repeat comes once timer passes 0.55. Taking off 0.05 keeps
        // the excess, so the pace stays even; a long frame still gives only one repeat.
        if (timer > HoldTime + InvokeTerm) {
            bInvoke = true;
            // The release that ends a hold is not to count as a tap on the Button as well.
            if (auto* button = GetComponent<engine::Button>()) button->IgnorePress();
            timer -= InvokeTerm;
            OnPress();
        }
        co_await engine::NextFrame();
    }
}
void KazvenButton::Release() {
    mPressRoutine.Stop();
    back_.Release();
    // The flag is cleared before the event, so a second Release, from OnDisable after the finger
    // is up, raises nothing.
    if (std::exchange(bInvoke, false)) OnFinishPress();
}

// --- one of several

void RadioButtonUnit::Describe(engine::Fields& f) { f("Value", Value)("RefToggle", RefToggle); }
void RadioButton::Describe(engine::Fields& f) {
    f("RefToggleGroup", RefToggleGroup)("Radios", Radios)("OnToggle", OnToggle);
}

void RadioButton::RegisterToggleEvent() {
    for (const RadioButtonUnit& unit : Radios) {
        if (!unit.RefToggle || std::ranges::find(wired_, unit.RefToggle) != wired_.end()) continue;
        wired_.push_back(unit.RefToggle);
        // The value is copied, so later changes to Radios don't reach a toggle that is wired
        // already. The toggle that goes off raises nothing.
        unit.RefToggle->OnChange.Add(*this, [this, value = unit.Value](bool on) {
            if (on) OnToggle(value);
        });
    }
}
void RadioButton::InitialSelect(const std::string& selectedValue) {
    for (const RadioButtonUnit& unit : Radios) {
        bool isChosen = unit.Value == selectedValue;
        if (isChosen) mSelected = selectedValue;
        if (unit.RefToggle) unit.RefToggle->SetOnSilently(isChosen);
    }
}

// --- two faces

void SwitchState::Describe(engine::Fields& f) { f("text", text)("sprite", sprite)("fontColor", fontColor); }
void SwitchButton::Describe(engine::Fields& f) {
    f("RefButton", RefButton)("RefImage", RefImage)("RefCaption", RefCaption);
    f("Normal", Normal)("Selected", Selected);
    f.Operation("Switch", &SwitchButton::Switch);
}
void SwitchButton::SetState(const SwitchState& state) {
    // Kept whole, with its empty fields, because Switch and NormalState compare it with Normal.
    // Whoever changes Normal later has to call SetNormal again, or the old face no longer counts
    // as normal.
    mCurrentState = state;
    if (!state.text.empty()) Write(RefCaption, state.text);
    if (RefCaption && state.fontColor != engine::Color{0, 0, 0, 0}) RefCaption->Color = state.fontColor;
    if (state.sprite) Picture(RefImage, state.sprite);
}

// --- plain ones

void UITextEdit::Describe(engine::Fields& f) { f("TextList", TextList); }
void UITextEdit::SetText(int idx, const std::string& text) {
    if (idx >= 0 && idx < std::ssize(TextList)) Write(TextList[static_cast<size_t>(idx)], text);
}
void ButtonBasic::Describe(engine::Fields& f) { f("textLabel", textLabel); }
void ButtonBasic::SetText(const std::string& text) { Write(textLabel, text); }
void CloseBtn::Describe(engine::Fields& f) { f.Operation("Close", &CloseBtn::Close); }
void CloseBtn::Close() { UIManager::Close(); }

}  // namespace Kazven::UI
