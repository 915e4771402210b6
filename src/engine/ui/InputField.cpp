#include "engine/ui/InputField.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Time.h"
#include "engine/data/Utf8.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

namespace engine {

ENGINE_COMPONENT(InputField);

namespace {

constexpr double Blink = 0.5;  // seconds

// One field has the keyboard.
struct Keyboard final : Service {
    Ref<InputField> field;
};

// A line of text while it is edited.
struct EditedLine {
    std::u32string letters;
    size_t caret;
    bool allSelected;
    size_t limit;  // 0: none

    void Insert(const std::string& text) {
        std::u32string added;
        for (char32_t letter : FromUtf8(text))
            if (letter >= U' ') added += letter;
        if (added.empty()) return;
        ClearSelected();
        if (limit > 0) added.resize(std::min(added.size(), limit - std::min(letters.size(), limit)));
        letters.insert(caret, added);
        caret += added.size();
    }

    void Press(EditKey key) {
        bool erases = key == EditKey::Backspace || key == EditKey::Delete;
        if (erases && ClearSelected()) return;
        allSelected = key == EditKey::SelectAll && !letters.empty();
        if (key == EditKey::Backspace && caret > 0) letters.erase(--caret, 1);
        if (key == EditKey::Delete && caret < letters.size()) letters.erase(caret, 1);
        if (key == EditKey::Left && caret > 0) --caret;
        if (key == EditKey::Right && caret < letters.size()) ++caret;
        if (key == EditKey::Home) caret = 0;
        if (key == EditKey::End) caret = letters.size();
    }

    bool ClearSelected() {
        if (!std::exchange(allSelected, false)) return false;
        letters.clear();
        caret = 0;
        return true;
    }
};

}  // namespace

void InputField::Describe(Fields& f) {
    Selectable::Describe(f);
    f("Label", Label)("Placeholder", Placeholder)("Caret", Caret)("Selection", Selection)("Limit", Limit)(
        "Secret", Secret)("Text", text_)("OnChange", OnChange)("OnEndEdit", OnEndEdit)("OnSubmit", OnSubmit);
}

bool InputField::HasFocus() const { return Get<Keyboard>().field == this; }
void InputField::Focus() { FocusAt(FromUtf8(text_).size()); }
void InputField::OnPointerClick(const PointerEvent& pointer) { FocusAt(LetterAt(pointer.position)); }
void InputField::FocusAt(size_t letter) {
    if (!IsUsable()) return;
    if (auto other = Get<Keyboard>().field; other && other != this) other->Leave();
    Get<Keyboard>().field = this;
    caret_ = letter;
    allSelected_ = false;
    focusedAt_ = Time::SinceStart();
    Get<Input>().BeginTyping(GetRect()->WorldRect());
    Show();
}
void InputField::Leave() {
    if (!HasFocus()) return;
    Get<Keyboard>().field = nullptr;
    allSelected_ = false;
    Get<Input>().EndTyping();
    Show();
    if (IsActive()) OnEndEdit(text_);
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

void InputField::Update() {
    if (!HasFocus()) return;
    Input& input = Get<Input>();
    bool leaves = false;
    for (const Touch& touch : input.Touches()) {
        if (touch.phase != TouchPhase::Began) continue;
        input.FinishComposition();
        leaves |= !GetRect()->WorldRect().Contains(touch.position);
    }

    EditedLine line{FromUtf8(text_), caret_, allSelected_, static_cast<size_t>(Limit)};
    line.caret = std::min(line.caret, line.letters.size());
    bool submitted = false;
    for (const Input::Typing& typing : input.TakeTyping()) {
        line.Insert(typing.letters);
        if (!typing.key) continue;
        if (typing.key == EditKey::Paste)
            line.Insert(Get<Device>().Clipboard());
        else if (typing.key == EditKey::Copy)
            Get<Device>().SetClipboard(Secret ? "" : text_);
        else
            line.Press(*typing.key);
        submitted |= typing.key == EditKey::Enter;
    }
    caret_ = line.caret;
    allSelected_ = line.allSelected;
    std::string text = ToUtf8(line.letters);
    bool changed = std::exchange(text_, text) != text;
    if (changed) focusedAt_ = Time::SinceStart();
    Show();
    Ref<InputField> self(this);
    if (changed) OnChange(text_);
    if (self && (submitted || leaves)) Leave();
    if (self && submitted) OnSubmit(text_);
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
    if (Placeholder) Placeholder->SetActive(letters.empty());
    if (Selection) Selection->SetActive(focused && allSelected_);
    if (Label && Label->GetRect()) ShowCaret(caret + composed.size());
}

size_t InputField::LetterAt(Vec2 screen) const {
    size_t letter = 0, count = FromUtf8(text_).size();
    if (!Label || !Label->GetRect()) return count;
    float x = Label->GetTransform().LocalPoint(screen).x - Label->GetRect()->LocalRect().Min().x;
    auto middle = [&](size_t i) { return (Label->LetterPlace(i).x + Label->LetterPlace(i + 1).x) / 2; };
    while (letter < count && x > middle(letter)) ++letter;
    return letter;
}

// A text that is longer than the field moves so that the caret stays inside.
void InputField::ShowCaret(size_t letter) {
    RectTransform& label = *Label->GetRect();
    float room = label.Size().x, at = Label->LetterPlace(letter).x, moved = label.AnchoredPosition().x;
    if (Label->Extent().x <= room || !HasFocus())
        moved = 0;
    else
        moved = std::clamp(moved, -at, room - at);
    label.SetAnchoredPosition({moved, label.AnchoredPosition().y});
    bool lit = HasFocus() && std::fmod(Time::SinceStart() - focusedAt_, 2 * Blink) < Blink;
    if (!Caret) return;
    Caret->SetActive(lit);
    Vec2 place = label.LocalRect().Min() + Label->LetterPlace(letter);
    if (lit) Caret->GetTransform().SetPosition({label.WorldPoint(place), 0});
}

}  // namespace engine
