#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/motion/Playhead.h"
#include "engine/motion/Track.h"
#include "engine/objects/Component.h"
#include "engine/routines/Event.h"

namespace engine {

// What a state does with one object.
struct AnimatedPart {
    Ref<SceneObject> Target;
    Track<Vec2> Move, Scale;     // on top of where and how large the template has it
    Track<float> Turn;           // the same, in degrees
    Track<engine::Color> Color;  // of its picture or text
    Track<float> Alpha;          // also of all below it when it has a WidgetGroup
    Track<bool> Active;
    Track<Sprite> Picture;
    engine::Ease Ease = engine::Ease::InOutSine;  // between two keys

    void Describe(Fields& f);
};

struct AnimatorMoment {
    float Time = 0;
    Event<> Call;

    void Describe(Fields& f);
};

struct AnimatorState {
    std::string Name;
    float Length = 0;  // seconds; at least up to the last key
    bool Loop = false;
    std::string Next;  // state that follows; without one the end stays
    std::vector<AnimatedPart> Parts;
    std::vector<AnimatorMoment> Moments;  // each is raised once a pass

    void Describe(Fields& f);
};

// Something that is on or off, with the states that show it.
struct AnimatorBool {
    std::string Name, On, Off;

    void Describe(Fields& f);
};

// Moves objects of a template as the template says:
//
//     "Animator": {
//       "States": [
//         { "Name": "Idle" },
//         { "Name": "Appear", "Next": "Idle",
//           "Parts": [{ "Target": "Icon", "Scale": [[0, 0, 0], [0.2, 1.2, 1.2], [0.3, 1, 1]] }],
//           "Moments": [{ "Time": 0.3, "Call": { "target": ".", "operation": "AnimEndEvent" } }] }],
//       "Bools": [{ "Name": "Enable", "On": "Open", "Off": "Closed" }] }
//
// It begins with its first state, also whenever its object is switched on again; a state that shows a bool
// stays, and one that was asked for meanwhile begins then. What a state has moved returns to its place when
// the next one begins.
class Animator final : public Component {
public:
    std::vector<AnimatorState> States;
    std::vector<AnimatorBool> Bools;
    float Speed = 1;

    // Begins this state now, again if it is playing already. One that does not exist changes nothing.
    void Play(std::string_view state);
    // Begins the bool's state when its value changes.
    void SetBool(std::string_view name, bool value);
    bool GetBool(std::string_view name) const;

    // Name and length of the present state.
    std::string StateName() const { return state_ ? state_->Name : ""; }
    float StateLength() const { return state_ ? state_->Length : 0; }

    void Awake() override;
    void OnEnable() override;
    void Update() override;
    void Describe(Fields& f) override;

private:
    // How the template has an object.
    struct Rest {
        SceneObject* target;
        Vec2 place, scale;
        float turn;
        Color color;
        float alpha;
        bool active;
        Sprite picture;
    };
    const AnimatorState* Find(std::string_view name) const;
    void Begin(const AnimatorState& state);
    // Without a time: as the template has it.
    void Show(const AnimatorState& state, std::optional<float> time) const;

    std::vector<Rest> rests_;
    std::vector<std::string> on_;  // bools that are on
    const AnimatorState* state_ = nullptr;
    Playhead head_;
    const AnimatorState* asked_ = nullptr;  // while the object was off
    bool over_ = false;                     // the state has ended and moves nothing any more
    bool showsBool_ = false;
    uint64_t turn_ = 0;  // changes with every begin of a state
};

}  // namespace engine
