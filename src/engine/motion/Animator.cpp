/*
 * Plays keyframed states on scene objects, one at a time, as offsets from a recorded rest pose.
 * Awake must come first: it records that pose for every target and puts lengths and moments in
 * order, and Show relies on both. Play, SetBool, OnEnable and the end of a state all lead to
 * Begin, which puts the old state's targets back and shows the new one at time 0. Update moves the
 * playhead, shows the pose and then raises the moments that are due. The present and the asked
 * state are pointers into States, so that list must not be resized while they are in use.
 */
#include "engine/motion/Animator.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace engine {

ENGINE_COMPONENT(Animator);

void AnimatedPart::Describe(Fields& f) {
    f("Target", Target)("Move", Move)("Scale", Scale)("Turn", Turn)("Color", Color)("Alpha", Alpha)(
        "Active", Active)("Picture", Picture)("Ease", Ease);
}
void AnimatorMoment::Describe(Fields& f) { f("Time", Time)("Call", Call); }
void AnimatorState::Describe(Fields& f) {
    f("Name", Name)("Length", Length)("Loop", Loop)("Next", Next)("Parts", Parts)("Moments", Moments);
}
void AnimatorBool::Describe(Fields& f) { f("Name", Name)("On", On)("Off", Off); }
void Animator::Describe(Fields& f) { f("States", States)("Bools", Bools)("Speed", Speed); }

namespace {

// Place makes the same choice between anchored and local position, so a rest place read here can
// be written back there.
Vec2 PlaceOf(const SceneObject& object) {
    const RectTransform* rect = object.GetRect();
    return rect ? rect->AnchoredPosition() : object.GetTransform().LocalPosition().XY();
}
void Place(SceneObject& object, Vec2 place) {
    if (RectTransform* rect = object.GetRect()) return rect->SetAnchoredPosition(place);
    object.GetTransform().SetLocalPosition({place, object.GetTransform().LocalPosition().z});
}

// What can be coloured, faded and exchanged on an object; nothing where it has no such thing.
Color* ColorOf(const SceneObject& object) {
    if (auto* graphic = object.GetComponent<Graphic>()) return &graphic->Color;
    if (auto* sprite = object.GetComponent<SpriteRenderer>()) return &sprite->Color;
    if (auto* skeleton = object.GetComponent<Skeleton>()) return &skeleton->Color;
    return nullptr;
}
float* AlphaOf(const SceneObject& object) {
    // Without a group the result points into the Color that ColorOf returns, so colour and alpha
    // tracks then share one value.
    if (auto* group = object.GetComponent<WidgetGroup>()) return &group->Alpha;
    Color* color = ColorOf(object);
    return color ? &color->a : nullptr;
}
Sprite* PictureOf(const SceneObject& object) {
    if (auto* image = object.GetComponent<Image>()) return &image->Picture;
    if (auto* sprite = object.GetComponent<SpriteRenderer>()) return &sprite->Picture;
    return nullptr;
}

template <class T>
void Set(T* field, const T& value) {
    if (field) *field = value;
}

// A track's last key is its latest, since keys are sorted when read. Moments may still be
// unsorted, so each is compared.
float LastKey(const AnimatorState& state) {
    float last = 0;
    auto look = [&](const auto& track) {
        if (!track.IsEmpty()) last = std::max(last, track.Keys.back().time);
    };
    for (const AnimatedPart& part : state.Parts) {
        look(part.Move), look(part.Scale), look(part.Turn), look(part.Color);
        look(part.Alpha), look(part.Active), look(part.Picture);
    }
    for (const AnimatorMoment& moment : state.Moments) last = std::max(last, moment.Time);
    return last;
}

}  // namespace

void Animator::Awake() {
    auto expect = [&](const std::string& name) {
        if (!name.empty() && !Find(name))
            Log::Error("Animator", Owner().Path() + ": there is no state " + name);
    };
    for (const AnimatorBool& each : Bools) expect(each.On), expect(each.Off);
    for (AnimatorState& state : States) {
        expect(state.Next);
        // A longer written length holds the last pose; a shorter one would cut off keys, so 0.2
        // with a last key at 0.3 becomes 0.3.
        state.Length = std::max(state.Length, LastKey(state));
        // Playhead::Pass stops at the first moment that is not due, so they must be in order of
        // time. Equal times keep their written order.
        std::ranges::stable_sort(state.Moments, {}, &AnimatorMoment::Time);
        std::erase_if(state.Parts, [](const AnimatedPart& part) { return !part.Target; });
        for (const AnimatedPart& part : state.Parts) {
            SceneObject* target = part.Target.get();
            if (std::ranges::find(rests_, target, &Rest::target) != rests_.end()) continue;
            const Transform& transform = target->GetTransform();
            const Color* color = ColorOf(*target);
            const float* alpha = AlphaOf(*target);
            const Sprite* picture = PictureOf(*target);
            rests_.push_back({target, PlaceOf(*target), transform.LocalScale().XY(),
                              transform.LocalRotation(), color ? *color : Color(), alpha ? *alpha : 1,
                              target->ActiveSelf(), picture ? *picture : Sprite()});
        }
    }
}

void Animator::OnEnable() {
    if (const AnimatorState* asked = std::exchange(asked_, nullptr))
        Begin(*asked);
    else if (!States.empty() && !showsBool_)
        Begin(States.front());
}

const AnimatorState* Animator::Find(std::string_view name) const {
    auto found = std::ranges::find(States, name, &AnimatorState::Name);
    return found == States.end() ? nullptr : &*found;
}

void Animator::Play(std::string_view name) {
    const AnimatorState* state = Find(name);
    if (!state) return;
    showsBool_ = false;
    if (IsActive())
        Begin(*state);
    else
        asked_ = state;
}

// The value is remembered even when no entry in Bools shows it.
void Animator::SetBool(std::string_view name, bool value) {
    if (GetBool(name) == value) return;
    if (value)
        on_.emplace_back(name);
    else
        std::erase(on_, name);
    auto shown = std::ranges::find(Bools, name, &AnimatorBool::Name);
    if (shown == Bools.end()) return;
    Play(value ? shown->On : shown->Off);
    // Must come after Play, which clears the flag.
    showsBool_ = true;
}
bool Animator::GetBool(std::string_view name) const { return std::ranges::find(on_, name) != on_.end(); }

void Animator::Begin(const AnimatorState& state) {
    // Without this, an object the old state moved and the new one leaves alone would stay
    // displaced.
    if (state_) Show(*state_, {});
    state_ = &state;
    head_ = {};
    over_ = false;
    // Lets Update notice a begin from within a callback, even of the same state.
    ++turn_;
    Show(state, 0);
}

void Animator::Show(const AnimatorState& state, std::optional<float> time) const {
    for (const AnimatedPart& part : state.Parts) {
        SceneObject* object = part.Target.get();
        if (!object) continue;
        const Rest& rest = *std::ranges::find(rests_, object, &Rest::target);
        auto at = [&](const auto& track, const auto& otherwise) {
            return time ? track.At(*time, part.Ease) : otherwise;
        };
        Transform& transform = object->GetTransform();
        // Move and Turn are added to the rest pose and Scale multiplies it: a rest scale of 2 with
        // a key of 1.2 gives 2.4. The other tracks replace what was there.
        if (!part.Move.IsEmpty()) Place(*object, rest.place + at(part.Move, Vec2()));
        if (!part.Scale.IsEmpty()) transform.SetLocalScale(rest.scale * at(part.Scale, Vec2{1, 1}));
        if (!part.Turn.IsEmpty()) transform.SetLocalRotation(rest.turn + at(part.Turn, 0.0f));
        if (!part.Color.IsEmpty()) Set(ColorOf(*object), at(part.Color, rest.color));
        // Comes after the colour because it may write that colour's a; with both tracks, this one
        // decides.
        if (!part.Alpha.IsEmpty()) Set(AlphaOf(*object), at(part.Alpha, rest.alpha));
        if (!part.Picture.IsEmpty()) Set(PictureOf(*object), at(part.Picture, rest.picture));
        if (!part.Active.IsEmpty()) object->SetActive(at(part.Active, rest.active));
    }
}

void Animator::Update() {
    float left = Time::Delta() * Speed;
    // States without length may follow each other, but not for ever within one frame.
    for (size_t begun = 0; state_ && !over_ && left > 0 && begun <= States.size(); ++begun) {
        uint64_t turn = turn_;
        const AnimatorState& state = *state_;
        // Takes the used time out of `left`: 0.5 seconds against a length of 0.3 leave 0.2 for
        // whatever follows in this frame.
        bool ends = head_.Advance(left, state.Length);
        Show(state, head_.Time);
        while (const AnimatorMoment* moment = head_.Pass(state.Moments)) {
            moment->Call();
            // The callback may have begun a state or switched the object off. This pass is then
            // void, and the frame's remaining time is dropped.
            if (turn != turn_ || !IsActive()) return;
        }
        if (!ends) return;
        // Next goes before Loop. Looping needs a length above 0, and the fresh playhead lets the
        // moments be raised again in the next pass.
        if (const AnimatorState* next = Find(state.Next))
            Begin(*next);
        else if (state.Loop && state.Length > 0)
            head_ = {};
        else
            over_ = true;
    }
}

}  // namespace engine
