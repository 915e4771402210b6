#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Color.h"
#include "engine/motion/Playhead.h"
#include "engine/routines/Event.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine {

class Painter;
struct PictureLook;

// What a skeleton in the world (Skeleton) and one between widgets (SkeletonGraphic) have in common: it wears
// a skin, plays animations and tells their events.
//
//     skeleton->Play("Attack", false);
//     skeleton->Queue("Idle", true);
//
// It is always drawn as it is now: nothing has to be applied or refreshed. Animations don't blend. A name
// that the skeleton does not have changes nothing.
class Puppet {
public:
    // --- what it begins with: see Initialize
    SkeletonAsset Data;
    std::string InitialSkin, StartAnimation;
    bool StartLoop = true;

    // --- how it looks and runs
    float TimeScale = 1;
    bool OwnUpdate = true;  // off: whoever owns it calls Advance
    bool FlipX = false;
    float Grey = 0;
    engine::Color FillColor;  // flashes: FillPhase 1 shows it all in this colour
    float FillPhase = 0;

    // Raised when its time is passed, once in each pass of an animation, and at the end of each pass with the
    // animation's name. A listener may play something else, end the unit or stop listening.
    Event<const SkeletonEvent&> OnEvent;
    Event<const std::string&> OnComplete;

    // Begins anew with `Data`, its first skin and animation. All listeners and all changes to slots are gone.
    void Initialize();

    // --- animations. Track 0 keeps its last pose; a track above lies over it as long as it plays.
    const SkeletonAnimation* FindAnimation(std::string_view name) const {
        return Data ? Data->FindAnimation(name) : nullptr;
    }
    // At once, from its begin; what was queued is dropped. False when there is no such animation.
    bool Play(std::string_view animation, bool loop, size_t track = 0);
    // After the present pass of what is playing.
    bool Queue(std::string_view animation, bool loop, size_t track = 0);
    void Stop() { tracks_.clear(); }
    // Name of what is playing or has ended last; empty when there is nothing.
    std::string Playing(size_t track = 0) const;
    // Seconds into the present pass; the animation's length once it has ended.
    float GetTime(size_t track = 0) const;
    // Takes the animation to this time without raising what lies between.
    void SetTime(float seconds, size_t track = 0);
    // Goes on by any time. With 0, or while the object is switched off, nothing happens.
    void Advance(float seconds);

    // --- skin and slots
    const std::string& Skin() const { return skin_; }
    // Slots return to the set-up pose.
    void SetSkin(std::string_view skin);
    // Takes back emptied and coloured slots; swapped pictures stay.
    void SetToSetupPose();
    // Shows another picture of the skeleton's first atlas in place of what the slot holds. Nothing changes
    // when the slot is empty or there is no such picture.
    void SwapPicture(std::string_view slot, std::string_view picture);
    void EmptySlot(std::string_view slot);

protected:
    explicit Puppet(const Component& self) : self_(self) {}
    virtual ~Puppet() = default;
    // Shows what the template or code has put into `Data`, unless something is shown already: what an owner
    // does before the object is switched on for the first time stays.
    void SetUp();
    void DescribePuppet(Fields& f);
    void DrawPuppet(Painter& painter, const Affine& place, engine::Color tint) const;

private:
    struct Queued {
        const SkeletonAnimation* animation;
        bool loop;
    };
    struct PlayingTrack {
        const SkeletonAnimation* animation = nullptr;
        bool loop = false, over = false;
        Playhead head;
        std::deque<Queued> queue;
        uint64_t turn = 0;  // changes when something else begins
    };
    struct SlotState {
        bool isEmptied = false;
        Sprite picture;
    };

    bool IsThere() const;
    void Show();
    void Begin(PlayingTrack& track, Queued next);
    void AdvanceTrack(size_t track, float seconds);
    SlotState* FindSlot(std::string_view name);

    const Component& self_;
    SkeletonAsset shown_;  // the data that the pointers below point into
    std::string skin_;
    std::vector<PlayingTrack> tracks_;
    std::vector<SlotState> slots_;
    uint64_t turns_ = 0;
};

}  // namespace engine
