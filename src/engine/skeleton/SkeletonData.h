#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/math/Color.h"
#include "engine/motion/Track.h"

namespace engine {

class SkeletonData;
using SkeletonAsset = std::shared_ptr<const SkeletonData>;

// Something that happens at a moment of an animation. One object for each name of a skeleton: compare by
// address.
struct SkeletonEvent {
    std::string Name;
};

struct SkeletonAnimation {
    struct BoneMotion {
        size_t bone;
        Track<Vec2> move, scale;  // on top of the set-up pose
        Track<float> rotate;      // degrees
        Ease ease;
    };
    struct SlotMotion {
        size_t slot;
        Track<Color> color;
        Track<std::string> attachment;
    };
    struct Moment {
        float Time;
        const SkeletonEvent* event;
    };

    std::string Name;
    float Length = 0;  // seconds
    std::vector<BoneMotion> bones;
    std::vector<SlotMotion> slots;
    std::vector<Moment> moments;  // by time
};

// A puppet as the art gives it, shared by all that show it: bones, pictures in slots from behind to the
// front, skins and animations. Lengths are reference pixels, y up. Asking for a name that is not there gives
// nothing.
class SkeletonData {
public:
    // "witch_SkeletonData". A miss gives nothing and one log line.
    static SkeletonAsset Find(std::string_view address);
    static SkeletonAsset Parse(std::string_view name, std::string_view json);

    const SkeletonAnimation* FindAnimation(std::string_view name) const;
    const SkeletonEvent* FindEvent(std::string_view name) const;
    bool HasSkin(std::string_view name) const { return skins_.contains(name); }
    bool HasSlot(std::string_view name) const { return FindSlot(name) != slots_.size(); }
    const std::vector<SkeletonAnimation>& Animations() const { return animations_; }
    // What the set-up pose covers.
    Rect Bounds() const { return bounds_; }

private:
    friend class Puppet;

    struct Bone {
        std::string name;
        size_t parent;  // a smaller index; its own for a root
        Vec2 place, scale;
        float turn;
        Affine ToParent(Vec2 move, float rotate, Vec2 grow) const {
            return Affine::Of(place + move, turn + rotate, scale * grow);
        }
    };
    struct Slot {
        std::string name;
        size_t bone;
        std::string attachment;  // empty: nothing is shown
        Color color;
    };
    struct Attachment {
        Sprite picture;
        Affine place;  // of its middle, below the bone
        Vec2 size;
        Color color;
    };
    // Attachments by slot and name.
    using Skin = std::map<std::string, std::map<std::string, Attachment, std::less<>>, std::less<>>;

    class Reader;

    size_t FindSlot(std::string_view name) const;
    // From the skin, else from "default".
    const Attachment* FindAttachment(const std::string& skin, const Slot& slot,
                                     const std::string& name) const;

    std::string firstAtlas_;
    std::vector<Bone> bones_;
    std::vector<Slot> slots_;
    std::map<std::string, Skin, std::less<>> skins_;
    std::vector<std::unique_ptr<SkeletonEvent>> events_;
    std::vector<SkeletonAnimation> animations_;
    Rect bounds_;
};

template <>
struct FieldTraits<SkeletonAsset> {
    static void Read(SkeletonAsset& field, const Value& from, FieldContext& context);
};

}  // namespace engine
