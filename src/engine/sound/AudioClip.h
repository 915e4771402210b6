#pragma once

#include <string>
#include <string_view>

#include "engine/templates/Fields.h"

namespace engine {

// A sound or a piece of music, by its address in the catalogue. Empty when there is none.
class AudioClip {
public:
    AudioClip() = default;
    // A miss gives an empty one and one log line.
    static AudioClip Find(std::string_view address);

    explicit operator bool() const { return !address_.empty(); }
    const std::string& Address() const { return address_; }
    friend bool operator==(const AudioClip&, const AudioClip&) = default;

private:
    std::string address_;
};

template <>
struct FieldTraits<AudioClip> {
    static void Read(AudioClip& field, const Value& from, FieldContext& context);
};

}  // namespace engine
