#include "engine/ui/InputField.h"

#include "engine/core/Time.h"
#include "engine/data/Utf8.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <cmath>

namespace engine {

ENGINE_COMPONENT(InputField);

namespace {

constexpr double Blink = 0.5;  // seconds

// One field has the keyboard.
struct Keyboard final : Service {
    Ref<InputField> field;
};

}  // namespace

void InputField::Describe(Fields& f) {
    Selectable::Describe(f);
    f("Label", Label)("Placeholder", Placeholder)("Caret", Caret)("Limit", Limit)("Secret", Secret)("Text", text_)(
        "OnChange", OnChange)("OnSubmit", OnSubmit);
}

bool InputField::HasFocus() const { return Get<Keyboard>().field == this; }
void InputField::Focus() {
    if (!IsUsable()) return;
    if (auto other = Get<Keyboard>().field; other && other != this) other->Leave();
    Get<Keyboard>().field = this;
    caret_ = FromUtf8(text_).size();
    focusedAt_ = Time::SinceStart();
    Get<Input>().BeginTyping(GetRect()->WorldRect());
    Show();
}
void InputField::Leave() {
    if (!HasFocus()) return;
    Get<Keyboard>().field = nullptr;
    Get<Input>().EndTyping();
    Show();
}
void InputField::OnDisable() {
    Selectable::OnDisable();
    Leave();
}

void InputField::SetTextSilently(const std::string& text) {
    std::u32string letters = FromUtf8(text);
    if (Limit > 0 && letters.size() > static_cast<size_t>(Limit)) letters.resize(static_cast<size_t>(Limit));
    text_ = ToUtf8(letters);
    caret_ = letters.size();
    Show();
}
void InputField::SetText(const std::string& text) {
    std::string before = text_;
    SetTextSilently(text);
    if (text_ != before) OnChange(text_);
}

void InputField::Edit(const std::u32string& letters) {
    std::string text = ToUtf8(letters);
    if (text == text_) return;
    text_ = text;
    focusedAt_ = Time::SinceStart();
    OnChange(text_);
}

void InputField::Update() {
    if (!HasFocus()) return;
    Input& input = Get<Input>();
    for (const Touch& touch : input.Touches())
        if (touch.phase == TouchPhase::Began && !GetRect()->WorldRect().Contains(touch.position)) return Leave();

    std::u32string letters = FromUtf8(text_);
    caret_ = std::min(caret_, letters.size());
    auto insert = [&](const std::string& typed) {
        std::u32string added;
        for (char32_t letter : FromUtf8(typed))
            if (letter >= U' ') added += letter;
        if (Limit > 0) added.resize(std::min(added.size(), static_cast<size_t>(Limit) - std::min(letters.size(), static_cast<size_t>(Limit))));
        letters.insert(caret_, added);
        caret_ += added.size();
    };
    insert(input.TakeTyped());
    bool submitted = false;
    for (EditKey key : input.TakeKeys()) {
        switch (key) {
            case EditKey::Backspace:
                if (caret_ > 0) letters.erase(--caret_, 1);
                break;
            case EditKey::Delete:
                if (caret_ < letters.size()) letters.erase(caret_, 1);
                break;
            case EditKey::Left: caret_ -= caret_ > 0 ? 1 : 0; break;
            case EditKey::Right: caret_ = std::min(caret_ + 1, letters.size()); break;
            case EditKey::Home: caret_ = 0; break;
            case EditKey::End:
            case EditKey::SelectAll: caret_ = letters.size(); break;
            case EditKey::Paste: insert(Get<Device>().Clipboard()); break;
            case EditKey::Copy:
                if (!Secret) Get<Device>().SetClipboard(text_);
                break;
            case EditKey::Enter: submitted = true; break;
        }
    }
    Ref<InputField> self(this);
    Edit(letters);
    if (!self) return;
    Show();
    if (!submitted) return;
    Leave();
    OnSubmit(text_);
}

void InputField::Show() {
    bool focused = HasFocus();
    std::u32string letters = FromUtf8(text_);
    std::u32string composed = focused ? FromUtf8(Get<Input>().Composition()) : std::u32string();
    size_t caret = std::min(caret_, letters.size());
    letters.insert(caret, composed);
    if (Secret) std::ranges::fill(letters, U'●');
    if (Label) {
        Label->Tags = false;
        Label->SetText(ToUtf8(letters));
    }
    if (Placeholder) Placeholder->SetActive(letters.empty() && !focused);
    if (!Caret) return;
    bool lit = focused && std::fmod(Time::SinceStart() - focusedAt_, 2 * Blink) < Blink;
    Caret->SetActive(lit);
    if (lit && Label && Label->GetRect())
        Caret->GetTransform().SetPosition(
            {Label->GetTransform().WorldPoint(Label->GetRect()->LocalRect().Min() + Label->LetterPlace(caret + composed.size())), 0});
}

}  // namespace engine
