/*
 * Turns the JSON of a built skeleton into a SkeletonData and shares it by address. Find first asks
 * the store for a skeleton that is still held, else loads the text through the catalogue and has
 * Parse read it. Parse runs the Reader once over all sections. A mistake inside a section is
 * logged and reading goes on, while JSON that does not parse gives null. Later lookups by name
 * search what the Reader filled.
 */
#include "engine/skeleton/SkeletonData.h"

#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

// Skeletons that somebody shows; the others are read anew.
class SkeletonStore final : public Service {
public:
    // An entry stays after its skeleton has gone; lock() then gives null and Find fills it again.
    std::map<std::string, std::weak_ptr<const SkeletonData>, std::less<>> known;
};

Vec2 Pair(const Value& x, const Value& y, float otherwise = 0) {
    return {x.AsFloat(otherwise), y.AsFloat(otherwise)};
}

}  // namespace

// Reads the built form and tells what is wrong with it.
class SkeletonData::Reader final : public FieldContext {
public:
    Reader(std::string_view name, SkeletonData& data) : name_(name), data_(data) {}

    // The order counts: slots ask for bones, animations for bones, slots and events, and Measure
    // for bones, slots and the default skin.
    void Read(const Value& json) {
        data_.firstAtlas_ = json["atlases"][0].GetText();
        for (const Value& bone : json["bones"].GetList()) ReadBone(bone);
        for (const Value& slot : json["slots"].GetList())
            data_.slots_.push_back({slot["name"].GetText(), FindBone(slot["bone"].GetText()),
                                    slot["attachment"].GetText(), ReadColor(slot["color"])});
        for (const auto& [name, skin] : json["skins"].GetMap()) ReadSkin(data_.skins_[name], skin);
        // Each event is a heap object of its own, so the pointers kept in the moments stay right
        // while the vector grows.
        for (const Value& event : json["events"].GetList())
            data_.events_.push_back(std::make_unique<SkeletonEvent>(SkeletonEvent{event.GetText()}));
        for (const auto& [name, animation] : json["animations"].GetMap()) ReadAnimation(name, animation);
        Measure();
    }

    SceneObject* FindObject(const std::string&) override { return nullptr; }
    void Error(const std::string& message) override { Log::Error("Skeleton", name_ + ": " + message); }

private:
    void ReadBone(const Value& json) {
        const std::string& parent = json["parent"].GetText();
        // A root takes the index it is about to get: with two bones read, a third without a parent
        // gets 2, its own.
        size_t above = parent.empty() ? data_.bones_.size() : FindBone(parent);
        data_.bones_.push_back({json["name"].GetText(), above, Pair(json["x"], json["y"]),
                                Pair(json["scaleX"], json["scaleY"], 1), json["rotation"].AsFloat()});
    }

    size_t FindBone(const std::string& name) {
        auto found = std::ranges::find(data_.bones_, name, &Bone::name);
        if (found != data_.bones_.end()) return static_cast<size_t>(found - data_.bones_.begin());
        Error("there is no bone '" + name + "' so far");
        // Callers use index 0 unchecked, so it has to exist. If the very first bone names a
        // missing parent, a root of that name is put in at 0 and the bone itself lands at 1.
        if (data_.bones_.empty()) data_.bones_.push_back({name, 0, {}, {1, 1}, 0});
        return 0;
    }

    Color ReadColor(const Value& json) {
        Color color;
        if (!json.IsNothing()) FieldTraits<Color>::Read(color, json, *this);
        return color;
    }

    void ReadSkin(Skin& skin, const Value& json) {
        for (const auto& [slot, attachments] : json.GetMap())
            for (const auto& [name, entry] : attachments.GetMap())
                skin[slot][name] = {
                    Sprite::Find(entry["atlas"].GetText() + "/" + entry["region"].GetText()),
                    Affine::Of(Pair(entry["x"], entry["y"]), entry["rotation"].AsFloat(), {1, 1}),
                    Pair(entry["width"], entry["height"]), ReadColor(entry["color"])};
    }

    template <class T>
    void ReadTrack(Track<T>& track, const Value& json) {
        if (!json.IsNothing()) FieldTraits<Track<T>>::Read(track, json, *this);
    }

    void ReadAnimation(const std::string& name, const Value& json) {
        SkeletonAnimation& animation = data_.animations_.emplace_back();
        animation.Name = name;
        animation.Length = json["length"].AsFloat();
        for (const auto& [bone, tracks] : json["bones"].GetMap()) {
            auto& motion = animation.bones.emplace_back();
            motion.bone = FindBone(bone);
            // Anything but "linear", a missing ease too, gives InOutSine.
            motion.ease = tracks["ease"].GetText() == "linear" ? Ease::Linear : Ease::InOutSine;
            ReadTrack(motion.move, tracks["move"]);
            ReadTrack(motion.scale, tracks["scale"]);
            ReadTrack(motion.rotate, tracks["rotate"]);
        }
        for (const auto& [slot, tracks] : json["slots"].GetMap()) {
            // FindSlot answers a miss with the number of slots, an index past the end, so an
            // unknown slot must be skipped here.
            if (!data_.HasSlot(slot)) {
                Error("there is no slot '" + slot + "'");
                continue;
            }
            auto& motion = animation.slots.emplace_back();
            motion.slot = data_.FindSlot(slot);
            ReadTrack(motion.color, tracks["color"]);
            ReadTrack(motion.attachment, tracks["attachment"]);
        }
        for (const Value& moment : json["events"].GetList()) {
            const SkeletonEvent* event = data_.FindEvent(moment[1].GetText());
            // One after the end would never come.
            float time = std::clamp(moment[0].AsFloat(), 0.0f, animation.Length);
            if (event)
                animation.moments.push_back({time, event});
            else
                Error("there is no event '" + moment[1].AsText() + "'");
        }
        // Stable, so that moments at one time keep the order of the list: with a Length of 2,
        // events at 2.5 and 3 both move to 2 and still come in that order.
        std::ranges::stable_sort(animation.moments, {}, &SkeletonAnimation::Moment::Time);
    }

    // Lays out the set-up pose with the default skin and takes the box around its pictures.
    // Without a picture the bounds stay as they were.
    void Measure() {
        std::vector<Affine> places;
        std::vector<Vec2> corners;
        for (const Bone& bone : data_.bones_) {
            Affine place = bone.ToParent({}, 0, {1, 1});
            // A parent has a smaller index, so its place is ready. The index of a root equals
            // places.size() at this point, so the test fails and it stands on its own.
            places.push_back(bone.parent < places.size() ? places[bone.parent] * place : place);
        }
        for (const Slot& slot : data_.slots_) {
            const Attachment* shown = data_.FindAttachment("default", slot, slot.attachment);
            if (!shown) continue;
            Affine place = places[slot.bone] * shown->place;
            // Corners of a unit square around the middle: a size of (40, 20) puts them 20 to
            // either side and 10 up and down, before the place turns and moves them.
            for (Vec2 corner : {Vec2{-0.5f, -0.5f}, Vec2{0.5f, -0.5f}, Vec2{0.5f, 0.5f}, Vec2{-0.5f, 0.5f}})
                corners.push_back(place.Point(shown->size * corner));
        }
        if (!corners.empty()) data_.bounds_ = Rect::Around(corners);
    }

    std::string name_;
    SkeletonData& data_;
};

// Null means that the JSON could not be parsed. Mistakes in the content are logged by the Reader,
// and the caller still gets a skeleton.
SkeletonAsset SkeletonData::Parse(std::string_view name, std::string_view json) {
    std::string error;
    auto parsed = ParseJson(json, &error);
    if (!parsed) {
        Log::Error("Skeleton", std::string(name) + ": " + error);
        return nullptr;
    }
    auto data = std::make_shared<SkeletonData>();
    Reader(name, *data).Read(*parsed);
    return data;
}

SkeletonAsset SkeletonData::Find(std::string_view address) {
    // This makes an entry if there is none. The reference stays right until it is written below,
    // even if the map grows meanwhile, as map nodes do not move.
    auto& known = Get<SkeletonStore>().known[std::string(address)];
    if (auto data = known.lock()) return data;
    auto& catalogue = Get<Catalogue>();
    // Without content every address has a skeleton that cannot do anything.
    if (!catalogue.Find(address) && App::Current().Options().content.empty())
        return std::make_shared<const SkeletonData>();
    AssetText text = catalogue.LoadNow(address);
    if (!text) return nullptr;
    catalogue.Release(address);
    SkeletonAsset data = Parse(address, *text);
    // A failed Parse leaves the entry empty, so the next Find loads and tries again.
    known = data;
    return data;
}

void FieldTraits<SkeletonAsset>::Read(SkeletonAsset& field, const Value& from, FieldContext& context) {
    field = {};
    if (from.IsNothing() || from == Value("")) return;
    if (!fields::Expect(from.IsText(), "the name of a skeleton", from, context)) return;
    // Asked before Find so that a miss is reported through the context. Without content Find still
    // gives its empty skeleton.
    if (!Get<Catalogue>().Find(from.GetText()) && !App::Current().Options().content.empty())
        return context.Error("there is no skeleton '" + from.GetText() + "'");
    field = SkeletonData::Find(from.GetText());
}

const SkeletonAnimation* SkeletonData::FindAnimation(std::string_view name) const {
    auto found = std::ranges::find(animations_, name, &SkeletonAnimation::Name);
    return found == animations_.end() ? nullptr : &*found;
}
const SkeletonEvent* SkeletonData::FindEvent(std::string_view name) const {
    auto found =
        std::ranges::find(events_, name, [](const auto& event) -> std::string_view { return event->Name; });
    return found == events_.end() ? nullptr : found->get();
}
size_t SkeletonData::FindSlot(std::string_view name) const {
    return static_cast<size_t>(std::ranges::find(slots_, name, &Slot::name) - slots_.begin());
}

// The fallback works for each attachment by itself: a skin that lacks the slot, or has it without
// this name, still gets the one from "default". So a skin need hold just what differs.
const SkeletonData::Attachment* SkeletonData::FindAttachment(const std::string& skin, const Slot& slot,
                                                             const std::string& name) const {
    for (std::string_view from : {std::string_view(skin), std::string_view("default")}) {
        auto worn = skins_.find(from);
        if (worn == skins_.end()) continue;
        auto ofSlot = worn->second.find(slot.name);
        if (ofSlot == worn->second.end()) continue;
        if (auto found = ofSlot->second.find(name); found != ofSlot->second.end()) return &found->second;
    }
    return nullptr;
}

}  // namespace engine
