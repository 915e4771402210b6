#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/math/Vec.h"
#include "engine/templates/Fields.h"

namespace engine {

// One picture: a region of an atlas or a picture file. Sizes are in reference pixels (1920 × 1080). The data
// is there in headless runs as well; only the texture behind it is not.
struct SpriteData {
    std::string name;  // "button-primary"
    Vec2 size;         // of the untrimmed picture
    Rect region;       // of the trimmed picture inside it, from its lower left corner
    struct Insets {
        float top = 0, right = 0, bottom = 0, left = 0;
        bool operator==(const Insets&) const = default;
    } border;          // of a nine-slice panel
    float bleed = 0;   // shadow outside the box, on every side
    int texture = -1;  // page; known to the painter
    Rect pixels;       // on the page, from its upper left corner
};

// From which side a part of a picture is shown: bars and cooldowns.
ENGINE_ENUM(FillKind, Whole, Right, Left, Up, Down, Clockwise)

// A light handle; empty when there is no such picture.
class Sprite {
public:
    Sprite() = default;
    explicit Sprite(std::shared_ptr<const SpriteData> data) : data_(std::move(data)) {}

    // "AtlasKit/button-primary", or the address of a single picture. A miss gives an empty one and one log
    // line.
    static Sprite Find(std::string_view address);

    explicit operator bool() const { return data_ != nullptr; }
    const SpriteData* operator->() const { return data_.get(); }
    const SpriteData& operator*() const { return *data_; }
    friend bool operator==(const Sprite&, const Sprite&) = default;

private:
    std::shared_ptr<const SpriteData> data_;
};

template <>
struct FieldTraits<Sprite> {
    static void Read(Sprite& field, const Value& from, FieldContext& context);
};

}  // namespace engine
