#include "engine/input/Input.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "engine/draw/Window.h"

namespace engine {

Input::Input() {
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else only the end of a long composition is told
    Get<Window>().Listen([this](const SDL_Event& event) { Hear(event); });
    EndTyping();  // SDL begins with it, and the input method would keep keys like F11 for itself
}

void Input::BeginFrame() {
    std::erase_if(touches_, [](const Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
    });
    for (Touch& touch : touches_) {
        touch.phase = TouchPhase::Stationary;
        touch.delta = {};
    }
    // One change of phase for each finger; what comes after it waits for the next frame. Moves add up.
    std::set<int> told;
    std::deque<Change> later;
    for (const Change& change : std::exchange(hand_, {})) {
        auto touch = std::ranges::find(touches_, change.finger, &Touch::finger);
        bool joins =
            change.phase == TouchPhase::Moved && touch != touches_.end() && touch->phase == TouchPhase::Moved;
        if (told.contains(change.finger) && !joins) {
            later.push_back(change);
            continue;
        }
        told.insert(change.finger);
        Apply(change);
    }
    hand_ = std::move(later);
    back_ = std::exchange(backKeys_, false);
    wheel_ = std::exchange(nextWheel_, 0.0f);
}

void Input::Apply(const Change& change) {
    auto touch = std::ranges::find(touches_, change.finger, &Touch::finger);
    if (change.phase == TouchPhase::Began) {
        if (touch == touches_.end())
            touches_.push_back({change.finger, TouchPhase::Began, change.position, {}});
        pointer_ = change.position;
        return;
    }
    if (touch == touches_.end()) return;
    touch->phase = change.phase;
    if (change.phase != TouchPhase::Moved) return;
    touch->delta += change.position - touch->position;
    touch->position = pointer_ = change.position;
}

// While the player is away, nothing tells that he lifts his fingers.
void Input::Pause(bool paused) {
    if (paused)
        for (const Touch& touch : touches_) Cancel(touch.finger);
}

void Input::BeginTyping(const Rect& place) {
    hasKeyboard_ = true;
    typing_.clear();
    Window& window = Get<Window>();
    if (!window.IsOpen()) return;
    Vec2 corner = window.ToPixel({place.Min().x, place.Max().y}), size = place.size * window.PixelsPerUnit();
    SDL_Rect rect{static_cast<int>(corner.x), static_cast<int>(corner.y), static_cast<int>(size.x),
                  static_cast<int>(size.y)};
    SDL_SetTextInputRect(&rect);
    SDL_StartTextInput();
}
void Input::EndTyping() {
    hasKeyboard_ = false;
    composition_.clear();
    if (Get<Window>().IsOpen()) SDL_StopTextInput();
}

// A space or Enter that ends a composition is told before the letters that it ends. What such keys write is ASCII.
std::vector<Input::Typing> Input::TakeTyping() {
    auto isComposed = [](const Typing& typing) { return typing.letters > "\x7F"; };
    if (composes_) std::ranges::stable_partition(typing_, isComposed);
    composes_ = !composition_.empty();
    return std::exchange(typing_, {});
}

void Input::Compose(const char* letters) {
    composition_ = letters;
    if (composition_.empty()) return;
    composes_ = true;
    finished_.clear();
}
void Input::FinishComposition() {
    if (composition_.empty()) return;
    finished_ = std::exchange(composition_, {});
    Type(finished_);
    SDL_StopTextInput();
    SDL_StartTextInput();
}

void Input::Hear(const SDL_Event& event) {
    Window& window = Get<Window>();
    auto at = [&window](auto x, auto y) {
        return window.ToScreen({static_cast<float>(x), static_cast<float>(y)});
    };
    auto finger = [](const SDL_TouchFingerEvent& touch) { return static_cast<int>(touch.fingerId) + 1; };
    auto fingerAt = [&](const SDL_TouchFingerEvent& touch) {
        return window.ToScreen(Vec2{touch.x, touch.y} * window.PixelSize());
    };
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
                Press(at(event.button.x, event.button.y));
            if (event.button.button == SDL_BUTTON_X1) PressBack();
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) break;
            pointer_ = at(event.motion.x, event.motion.y);
            if (event.motion.state & SDL_BUTTON_LMASK) Move(pointer_);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) Release();
            break;
        case SDL_MOUSEWHEEL: nextWheel_ += event.wheel.preciseY; break;
        case SDL_FINGERDOWN: Press(fingerAt(event.tfinger), finger(event.tfinger)); break;
        case SDL_FINGERMOTION: Move(fingerAt(event.tfinger), finger(event.tfinger)); break;
        case SDL_FINGERUP: Release(finger(event.tfinger)); break;
        case SDL_TEXTINPUT:
            if (finished_ == event.text.text)
                finished_.clear();
            else if (hasKeyboard_)
                Type(event.text.text);
            break;
        case SDL_TEXTEDITING: Compose(event.edit.text); break;
        case SDL_TEXTEDITING_EXT:
            Compose(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) FinishComposition();
            break;
        case SDL_KEYDOWN: {
            SDL_Keycode key = event.key.keysym.sym;
            bool control = event.key.keysym.mod & KMOD_CTRL;
            bool isBack = key == SDLK_ESCAPE || key == SDLK_AC_BACK;
            bool isEnter = key == SDLK_RETURN || key == SDLK_KP_ENTER;
            // Held down, they close one screen and end one line.
            if (event.key.repeat && (isBack || isEnter)) break;
            if (isBack) PressBack();
            finished_.clear();
            if (!hasKeyboard_) break;
            static const std::map<SDL_Keycode, EditKey> Keys{
                {SDLK_BACKSPACE, EditKey::Backspace}, {SDLK_DELETE, EditKey::Delete},
                {SDLK_LEFT, EditKey::Left},           {SDLK_RIGHT, EditKey::Right},
                {SDLK_HOME, EditKey::Home},           {SDLK_END, EditKey::End},
                {SDLK_RETURN, EditKey::Enter},        {SDLK_KP_ENTER, EditKey::Enter}};
            static const std::map<SDL_Keycode, EditKey> WithControl{
                {SDLK_v, EditKey::Paste}, {SDLK_c, EditKey::Copy}, {SDLK_a, EditKey::SelectAll}};
            const auto& meant = control ? WithControl : Keys;
            if (auto found = meant.find(key); found != meant.end()) Type(found->second);
            break;
        }
        default: break;
    }
}

}  // namespace engine
