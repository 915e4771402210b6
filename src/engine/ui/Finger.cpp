/*
 * Finds widgets by path and plays touches and typing on them through Input, as a sequence of
 * frames. Tap and Type first ask SpotOf whether the widget can be reached and throw its reason if
 * not; Drag takes bare positions and asks nothing. The coroutines take their strings by value,
 * because they outlive the call that started them.
 */
#include "engine/ui/Finger.h"

#include <charconv>
#include <cmath>
#include <deque>
#include <stdexcept>

#include "engine/core/Time.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace engine::Finger {

namespace {

// One name of a path: "Row[2]".
struct Step {
    std::string_view name;
    int skip = 0;

    explicit Step(std::string_view text) : name(text) {
        size_t bracket = text.rfind('[');
        if (bracket == text.npos || !text.ends_with(']')) return;
        const char* end = text.data() + text.size() - 1;
        auto number = std::from_chars(text.data() + bracket + 1, end, skip);
        // The bracket is cut off only when a number fills it up to the end; otherwise it stays
        // part of the name.
        if (number.ec == std::errc() && number.ptr == end) name = text.substr(0, bracket);
    }
};

// The nearest active objects first.
SceneObject* FindActive(std::vector<SceneObject*> from, std::string_view text) {
    Step step(text);
    std::deque<SceneObject*> level(from.begin(), from.end());
    for (; !level.empty(); level.pop_front()) {
        SceneObject* at = level.front();
        if (!at->IsActive()) continue;
        if (at->OriginalName() == step.name && step.skip-- == 0) return at;
        for (SceneObject* child : at->Children()) level.push_back(child);
    }
    return nullptr;
}

Vec2 PlaceFor(std::string_view path) {
    Spot spot = SpotOf(path);
    if (!spot.reason.empty()) throw std::runtime_error(spot.reason);
    return spot.position;
}

}  // namespace

SceneObject* Find(std::string_view path) {
    size_t slash = path.find('/');
    SceneObject* object = FindActive(RootObjects(), path.substr(0, slash));
    while (object && slash != std::string_view::npos) {
        path.remove_prefix(slash + 1);
        slash = path.find('/');
        // Each name is searched below the one object found before it, without going back: if the
        // first match lacks the next name, the result is null even when a later namesake has it.
        object = FindActive(object->Children(), path.substr(0, slash));
    }
    return object;
}

Spot SpotOf(std::string_view path) {
    std::string name(path);
    SceneObject* object = Find(path);
    if (!object) return {{}, name + " does not show"};
    if (!object->GetRect()) return {{}, name + " is no widget"};
    Vec2 middle = object->GetRect()->WorldRect().Center(), half = Get<Window>().ScreenSize() * 0.5f;
    // Positions are measured from the middle of the screen, so half its size is the limit on
    // either side.
    if (std::fabs(middle.x) > half.x || std::fabs(middle.y) > half.y)
        return {middle, name + " lies outside the screen"};
    SceneObject* touched = Get<Pointers>().ObjectAt(middle);
    if (!touched) return {middle, name + " lets touches through"};
    // A hit on a child, such as the label of a button, or on a parent is no cover; only an
    // unrelated widget is.
    if (!touched->IsBelow(*object) && !object->IsBelow(*touched))
        return {middle, name + " is covered by " + touched->Path()};
    bool hears = touched->GetComponentInParent<PointerClickHandler>() ||
                 touched->GetComponentInParent<PointerDownHandler>();
    return {middle, hears ? "" : name + " does not hear taps"};
}

Task<> Tap(std::string path) {
    // The place is worked out before the press, so a failure leaves no finger down. The frame in
    // between lets the press be handled before the release.
    Get<Input>().Press(PlaceFor(path));
    co_await NextFrame();
    Get<Input>().Release();
    co_await NextFrame();
}

Task<> Drag(Vec2 from, Vec2 to, double seconds) {
    auto& input = Get<Input>();
    input.Press(from);
    co_await NextFrame();
    double begin = Time::SinceStart();
    // Progress follows the clock, not the number of frames. With seconds at zero or less the loop
    // is skipped, which also avoids the division, and the finger goes straight to the end.
    for (double gone = 0; gone < seconds; gone = Time::SinceStart() - begin) {
        input.Move(Lerp(from, to, static_cast<float>(gone / seconds)));
        co_await NextFrame();
    }
    // The last step of the loop falls short of the end, so the exact end is set before letting go.
    input.Move(to);
    co_await NextFrame();
    input.Release();
    co_await NextFrame();
}

Task<> Type(std::string path, std::string text) {
    SceneObject* object = Find(path);
    auto* field = object ? object->GetComponentInChildren<InputField>() : nullptr;
    if (!field) throw std::runtime_error(path + " is no text field");
    co_await Tap(path);
    auto& input = Get<Input>();
    // The tap has to come first so that the field receives the keys; selecting all then makes the
    // new text replace the old.
    input.Type(EditKey::SelectAll);
    input.Type(text);
    co_await NextFrame();
}

Task<> Back() {
    Get<Input>().PressBack();
    co_await NextFrame();
}

}  // namespace engine::Finger
