#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace engine {

// A new unique id. In runs with a seed the ids are the same each time, but never those of an earlier run in
// the same data folder.
struct Guid {
    std::array<uint8_t, 16> bytes{};

    static Guid Make();
    std::string Text() const;    // 36 characters, lower case
    int64_t FirstEight() const;  // the first eight bytes as a little-endian number
};

}  // namespace engine
