#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/App.h"

namespace engine {

// The faces of the built content, in the order of their addresses: a letter comes from the first one that has
// it, so Korean, Latin, Japanese and Chinese may stand in one line. Faces with "Bold" in their address serve
// bold text. Without content, letters have estimated widths, so that texts can be measured anyway.
class Fonts final : public Service {
public:
    Fonts();
    ~Fonts() override;

    // Width of the letter as a share of the text's size.
    float Advance(char32_t letter, bool bold);

    // Opacity of a drawn letter. `left` and `top` lead from the base line's pen position to its upper left
    // corner.
    struct Drawing {
        int width = 0, height = 0, left = 0, top = 0;
        std::vector<uint8_t> alpha;
    };
    // `size` and `outline` in pixels; with an outline the shape is that much fatter on every side.
    Drawing DrawLetter(char32_t letter, bool bold, float size, float outline);

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine
