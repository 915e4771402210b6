#pragma once

#include <deque>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/App.h"
#include "engine/data/Enum.h"
#include "engine/math/Vec.h"

union SDL_Event;

namespace engine {

ENGINE_ENUM(TouchPhase, Began, Moved, Stationary, Ended, Canceled);

// A finger on the screen, or the mouse with its button down.
struct Touch {
    int finger = 0;
    TouchPhase phase = TouchPhase::Began;
    Vec2 position, delta;  // screen units
};

// Keys that text fields understand.
ENGINE_ENUM(EditKey, Backspace, Delete, Left, Right, Home, End, Enter, Paste, Copy, SelectAll);

// What the player's hands do. In each frame a finger has one phase: whoever taps faster than the game draws
// is heard all the same.
class Input final : public Service {
public:
    Input();

    const std::vector<Touch>& Touches() const { return touches_; }
    bool BackPressed() const { return back_; }  // Escape or the back key, in this frame
    float Wheel() const { return wheel_; }      // steps upwards
    Vec2 Pointer() const { return pointer_; }   // where the mouse is

    // --- typing, for the text field that has the keyboard

    void BeginTyping(const Rect& place);  // screen units, for the window of the input method
    void EndTyping();
    // Takes the letters that are being composed as they are. The input method begins afresh.
    void FinishComposition();
    // What has been written since the last call, in its order: letters or an edit key.
    struct Typing {
        std::string letters;
        std::optional<EditKey> key;
    };
    std::vector<Typing> TakeTyping();
    const std::string& Composition() const { return composition_; }  // letters that are not finished yet

    // --- the same by hand, for scripts and tests

    void Press(Vec2 position, int finger = 0) { hand_.push_back({finger, TouchPhase::Began, position}); }
    void Move(Vec2 position, int finger = 0) { hand_.push_back({finger, TouchPhase::Moved, position}); }
    void Release(int finger = 0) { hand_.push_back({finger, TouchPhase::Ended, {}}); }
    void Cancel(int finger = 0) { hand_.push_back({finger, TouchPhase::Canceled, {}}); }
    void PressBack() { backKeys_ = true; }
    void Type(std::string_view letters) { typing_.push_back({std::string(letters), {}}); }
    void Type(EditKey key) { typing_.push_back({{}, key}); }

    void BeginFrame() override;
    void Pause(bool paused) override;

private:
    struct Change {
        int finger;
        TouchPhase phase;
        Vec2 position;
    };
    void Hear(const SDL_Event& event);
    void Compose(const char* letters);
    void Apply(const Change& change);

    std::deque<Change> hand_;  // still to be told
    std::vector<Touch> touches_;
    Vec2 pointer_;
    float wheel_ = 0, nextWheel_ = 0;
    bool back_ = false, backKeys_ = false, hasKeyboard_ = false;
    std::vector<Typing> typing_;
    std::string composition_;
    bool composes_ = false;  // now, or since the last TakeTyping
    std::string finished_;   // taken by the game; the input method may send it, too, before the next key
};

}  // namespace engine
