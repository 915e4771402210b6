#pragma once

#include "engine/routines/Event.h"
#include "engine/ui/Button.h"

#include <string>

namespace engine {

// A line that the player writes, with the input method of the system.
class InputField final : public Selectable, public PointerClickHandler {
public:
    Ref<engine::Text> Label;            // shows what is written
    Ref<SceneObject> Placeholder;       // shows while nothing is
    Ref<SceneObject> Caret;             // a thin widget; blinks at the end of the text
    int Limit = 0;                      // letters; 0: none
    bool Secret = false;                // dots instead of letters
    Event<std::string> OnChange, OnSubmit;

    const std::string& GetText() const { return text_; }
    void SetText(const std::string& text);
    void SetTextSilently(const std::string& text);

    void Focus();
    void Leave();
    bool HasFocus() const;

    void Awake() override { Show(); }
    void OnPointerClick(const PointerEvent&) override { Focus(); }
    void Update() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    void Edit(const std::u32string& letters);
    void Show();

    std::string text_;
    size_t caret_ = 0;  // in letters
    double focusedAt_ = 0;
};

}  // namespace engine
