#pragma once

#include <string>

#include "engine/routines/Event.h"
#include "engine/ui/Button.h"

namespace engine {

class Text;

// A line that the player writes, with the input method of the system.
class InputField final : public Selectable, public PointerClickHandler {
public:
    Ref<engine::Text> Label;       // shows what is written
    Ref<SceneObject> Placeholder;  // shows while nothing is
    Ref<SceneObject> Caret;        // a thin widget; blinks where the next letter comes
    Ref<SceneObject> Selection;    // lies behind the text while all of it is selected
    int Limit = 0;                 // letters; 0: none
    bool Secret = false;           // dots instead of letters
    Event<std::string> OnChange, OnSubmit;
    Event<std::string> OnEndEdit;  // the keyboard has left the field

    const std::string& GetText() const { return text_; }
    void SetText(const std::string& text);
    void SetTextSilently(const std::string& text);

    void Focus();
    void Leave();
    bool HasFocus() const;

    InputField() { PressedDrop = 0; }
    bool NeedsRect() const override { return true; }
    void Awake() override { Show(); }
    void OnPointerClick(const PointerEvent& pointer) override;
    void Update() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    void Show();
    void ShowCaret(size_t letter);
    size_t LetterAt(Vec2 screen) const;
    void FocusAt(size_t letter);

    std::string text_;
    size_t caret_ = 0;          // in letters
    bool allSelected_ = false;  // the next letter replaces everything
    double focusedAt_ = 0;
};

}  // namespace engine
