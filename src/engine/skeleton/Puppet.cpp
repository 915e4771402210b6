/*
 * Plays animations on numbered tracks and draws bones and slots in the pose that results. Advance
 * moves the playheads, raises the events they pass and begins what is queued; DrawPuppet works out
 * the pose afresh from the playheads and stores nothing. Tracks point into the data in shown_, so
 * Show drops them whenever it takes new data. Skeleton and SkeletonGraphic add the time step, the
 * place and the tint.
 */
#include "engine/skeleton/Puppet.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/RectTransform.h"

namespace engine {

ENGINE_COMPONENT(Skeleton);
ENGINE_COMPONENT(SkeletonGraphic);

void Puppet::DescribePuppet(Fields& f) {
    f("Data", Data)("InitialSkin", InitialSkin)("StartAnimation", StartAnimation)("StartLoop", StartLoop)(
        "TimeScale", TimeScale)("OwnUpdate", OwnUpdate)("FlipX", FlipX)("Grey", Grey)("FillColor", FillColor)(
        "FillPhase", FillPhase)("OnEvent", OnEvent)("OnComplete", OnComplete);
}

void Puppet::Initialize() {
    OnEvent.RemoveAll();
    OnComplete.RemoveAll();
    Show();
}

void Puppet::SetUp() {
    // Play, SetSkin and FindSlot call this first, so they work before the object has begun. Once
    // something is shown, a new `Data` waits for Initialize.
    if (!shown_ && Data) Show();
}

void Puppet::Show() {
    // The tracks go before shown_ lets go of the data they point into.
    tracks_.clear();
    shown_ = Data;
    slots_.assign(shown_ ? shown_->slots_.size() : 0, {});
    skin_ = shown_ && shown_->HasSkin(InitialSkin) ? InitialSkin : "default";
    // Those that begin together must not breathe in one rhythm.
    if (Play(StartAnimation, StartLoop) && StartLoop)
        SetTime(Random::Look(0, FindAnimation(StartAnimation)->Length));
}

// --- animations

void Puppet::Begin(PlayingTrack& track, Queued next) {
    track.animation = next.animation;
    track.loop = next.loop;
    track.over = false;
    track.head = {};
    // turns_ counts for the whole puppet and is not reset, so a track that was cleared and filled
    // again has another turn than before. AdvanceTrack relies on this.
    track.turn = ++turns_;
}

bool Puppet::Play(std::string_view name, bool loop, size_t track) {
    SetUp();
    const SkeletonAnimation* animation = shown_ ? shown_->FindAnimation(name) : nullptr;
    if (!animation) return false;
    if (track >= tracks_.size()) tracks_.resize(track + 1);
    tracks_[track].queue.clear();
    Begin(tracks_[track], {animation, loop});
    return true;
}

bool Puppet::Queue(std::string_view name, bool loop, size_t track) {
    if (track >= tracks_.size() || !tracks_[track].animation) return Play(name, loop, track);
    const SkeletonAnimation* animation = shown_->FindAnimation(name);
    if (animation) tracks_[track].queue.push_back({animation, loop});
    return animation;
}

std::string Puppet::Playing(size_t track) const {
    return track < tracks_.size() && tracks_[track].animation ? tracks_[track].animation->Name : "";
}

float Puppet::GetTime(size_t track) const { return track < tracks_.size() ? tracks_[track].head.Time : 0; }

void Puppet::SetTime(float seconds, size_t track) {
    if (Playing(track).empty()) return;
    const SkeletonAnimation& animation = *tracks_[track].animation;
    // Starting from a fresh head and passing the moments here uses them up, so the next Advance
    // does not raise them. A looping animation of 2 seconds sent to 5 stands at 1.
    Playhead& head = tracks_[track].head = {};
    if (tracks_[track].loop && animation.Length > 0) seconds = std::fmod(seconds, animation.Length);
    head.Advance(seconds, animation.Length);
    while (head.Pass(animation.moments)) {
    }
}

bool Puppet::IsThere() const { return !self_.IsGone() && self_.Owner().IsActive(); }

void Puppet::Advance(float seconds) {
    seconds *= TimeScale;
    if (!(seconds > 0) || !IsThere()) return;
    SkeletonAsset alive = shown_;  // listeners may change it
    for (size_t track = 0; track < tracks_.size(); ++track) AdvanceTrack(track, seconds);
}

void Puppet::AdvanceTrack(size_t track, float left) {
    // The turn tells whether a listener began something else or cleared the track; the rest of the
    // time is then dropped. One call can cover several passes: a looping animation of 1 second
    // given 2.5 completes twice and stands at 0.5.
    uint64_t turn = tracks_[track].turn;
    auto hasChanged = [&] { return !IsThere() || track >= tracks_.size() || tracks_[track].turn != turn; };
    while (tracks_[track].animation && left > 0) {
        if (tracks_[track].over) {
            if (tracks_[track].queue.empty()) return;
        } else {
            const SkeletonAnimation& animation = *tracks_[track].animation;
            bool ends = tracks_[track].head.Advance(left, animation.Length);
            // Listeners may do anything; then the track is not what it was.
            while (const auto* moment = tracks_[track].head.Pass(animation.moments)) {
                OnEvent(*moment->event);
                if (hasChanged()) return;
            }
            if (!ends) return;
            // Set before the listeners hear of it. One that calls Queue leaves the turn as it is,
            // and its animation begins below with the time that is left.
            tracks_[track].over = true;
            OnComplete(animation.Name);
            if (hasChanged()) return;
        }
        PlayingTrack& now = tracks_[track];
        if (!now.queue.empty()) {
            Queued next = now.queue.front();
            now.queue.pop_front();
            Begin(now, next);
        } else if (now.loop) {
            Begin(now, {now.animation, true});
            // A pass without length takes nothing from `left`, so another round would never end.
            if (now.animation->Length <= 0) return;  // once a step
        } else if (track > 0) {
            // Emptying an upper track uncovers the pose below. Track 0 has no branch: it stays
            // over and keeps its last pose.
            now = {};
            return;
        }
        // Begin has changed the turn here; without this hasChanged would take it for a listener's
        // doing.
        turn = now.turn;
    }
}

// --- skin and slots

void Puppet::SetSkin(std::string_view skin) {
    SetUp();
    if (!shown_ || !shown_->HasSkin(skin)) return;
    skin_ = skin;
    SetToSetupPose();
}

void Puppet::SetToSetupPose() {
    for (SlotState& slot : slots_) slot.isEmptied = false;
}

Puppet::SlotState* Puppet::FindSlot(std::string_view name) {
    SetUp();
    // With nothing shown slots_ is empty, so index 0 is out of range as well and gives null.
    size_t slot = shown_ ? shown_->FindSlot(name) : 0;
    return slot < slots_.size() ? &slots_[slot] : nullptr;
}

void Puppet::SwapPicture(std::string_view name, std::string_view picture) {
    SlotState* state = FindSlot(name);
    if (!state || state->isEmptied || picture.empty()) return;
    const auto& slot = shown_->slots_[shown_->FindSlot(name)];
    const auto* held = shown_->FindAttachment(skin_, slot, slot.attachment);
    if (!held) return;
    const Sprite& present = state->picture ? state->picture : held->picture;
    if (present && present->name == picture) return;
    if (Sprite found = Sprite::Find(shown_->firstAtlas_ + "/" + std::string(picture))) state->picture = found;
}

void Puppet::EmptySlot(std::string_view slot) {
    if (SlotState* state = FindSlot(slot)) state->isEmptied = true;
}

// --- drawing

void Puppet::DrawPuppet(Painter& painter, const Affine& place, engine::Color tint) const {
    if (!shown_ || tint.a <= 0) return;
    const auto& bones = shown_->bones_;
    struct Pose {
        Vec2 move, scale{1, 1};
        float rotate = 0;
    };
    std::vector<Pose> poses(bones.size());
    struct Shown {
        engine::Color color;
        std::string attachment;
    };
    std::vector<Shown> shown;
    for (const auto& slot : shown_->slots_) shown.push_back({slot.color, slot.attachment});

    for (const PlayingTrack& track : tracks_) {
        if (!track.animation) continue;
        for (const auto& motion : track.animation->bones) {
            Pose& pose = poses[motion.bone];
            // Higher tracks replace values channel by channel: if track 1 has only rotation for a
            // bone, its move and scale still come from track 0.
            if (!motion.move.IsEmpty()) pose.move = motion.move.At(track.head.Time, motion.ease);
            if (!motion.scale.IsEmpty()) pose.scale = motion.scale.At(track.head.Time, motion.ease);
            if (!motion.rotate.IsEmpty()) pose.rotate = motion.rotate.At(track.head.Time, motion.ease);
        }
        for (const auto& motion : track.animation->slots) {
            if (!motion.color.IsEmpty()) shown[motion.slot].color = motion.color.At(track.head.Time);
            if (!motion.attachment.IsEmpty())
                shown[motion.slot].attachment = motion.attachment.At(track.head.Time);
        }
    }

    // The mirror comes innermost, so the figure flips about its own origin wherever it is placed.
    Affine all = place * Affine{FlipX ? -1.0f : 1.0f, 0, 0, 1};
    std::vector<Affine> places(bones.size());
    // A parent must stand before its children, as its place is read from this same array. A bone
    // whose parent index is not below its own counts as a root and hangs on `all`.
    for (size_t i = 0; i < bones.size(); ++i)
        places[i] = (bones[i].parent < i ? places[bones[i].parent] : all) *
                    bones[i].ToParent(poses[i].move, poses[i].rotate, poses[i].scale);

    for (size_t i = 0; i < shown.size(); ++i) {
        const SlotState& state = slots_[i];
        const auto& slot = shown_->slots_[i];
        if (state.isEmptied || shown[i].attachment.empty()) continue;
        const auto* attachment = shown_->FindAttachment(skin_, slot, shown[i].attachment);
        if (!attachment) continue;
        // A swapped picture stands in for whatever attachment the slot shows, but keeps that
        // attachment's size, place and colour.
        const Sprite& picture = state.picture ? state.picture : attachment->picture;
        PictureLook look;
        look.tint = shown[i].color * attachment->color * tint;
        look.grey = Grey;
        look.flash = FillColor;
        look.flashPhase = FillPhase;
        if (!picture || look.tint.a <= 0) continue;
        painter.Picture(places[slot.bone] * attachment->place, {attachment->size * -0.5f, attachment->size},
                        picture, look);
    }
}

// --- in the world

void Skeleton::Update() {
    if (OwnUpdate) Advance(Time::Delta());
}
void Skeleton::Describe(Fields& f) {
    Renderer::Describe(f);
    f("Color", Color);
    DescribePuppet(f);
}
void Skeleton::Draw(Painter& painter, const Affine& toScreen, engine::Color tint) {
    constexpr float Scale = 1 / SpriteRenderer::PixelsPerUnit;
    DrawPuppet(painter, toScreen * GetTransform().ToWorld() * Affine{Scale, 0, 0, Scale}, Color * tint);
}

// --- between widgets

void SkeletonGraphic::Update() {
    if (OwnUpdate) Advance(Time::Delta());
}
void SkeletonGraphic::Describe(Fields& f) {
    Graphic::Describe(f);
    f("Scale", Scale)("Fit", Fit);
    DescribePuppet(f);
}
void SkeletonGraphic::Draw(Painter& painter, const Affine& place, engine::Color tint) {
    Rect box = GetRect()->LocalRect();
    Vec2 middle = box.Center();
    float scale = Scale;
    // The smaller ratio keeps the whole figure inside: bounds of 100 by 100 in a box of 200 by 300
    // give 2. Bounds without width or height would divide by zero.
    if (Rect bounds = Data ? Data->Bounds() : Rect(); Fit && bounds.size.x > 0 && bounds.size.y > 0) {
        scale *= std::min(box.size.x / bounds.size.x, box.size.y / bounds.size.y);
        // Brings the centre of the bounds to the middle of the box. With a centre at 10, 50 and
        // scale 2 the origin moves by -20, -100, or by 20, -100 when flipped.
        middle = middle - bounds.Center() * Vec2{FlipX ? -scale : scale, scale};
    }
    DrawPuppet(painter, place * Affine{scale, 0, 0, scale, middle.x, middle.y}, Color * tint);
}

}  // namespace engine
