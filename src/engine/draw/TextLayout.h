#pragma once

#include "engine/math/Color.h"
#include "engine/math/Vec.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class TextAlign { Left, Center, Right };
enum class TextVertical { Top, Middle, Bottom };

struct TextStyle {
    float size = 24;        // reference pixels
    bool bold = true;       // the file of the face; <b> switches it on inside a text
    Color color;
    Color outline{0, 0, 0, 0};
    float outlineWidth = 0;
    float lineSpacing = 1.2f;  // of the size
    bool tags = true;          // off for texts of other people
    bool wrap = true;
    TextAlign align = TextAlign::Center;
    TextVertical vertical = TextVertical::Middle;
};

// A text set into lines: measured and drawn from the same positions, also when nothing is drawn. Glyphs come from the
// first font that has them, so Korean, Latin, Japanese and Chinese may stand in one line.
class TextLayout {
public:
    struct Glyph {
        char32_t letter = 0;
        bool bold = false;
        Color color;
        Vec2 position;  // left end of the base line, from the upper left corner of the text's box, y down
        float advance = 0;
    };

    // `width` 0: lines break only where the text says so.
    TextLayout(std::string_view text, const TextStyle& style, float width);

    Vec2 Size() const { return size_; }
    const std::vector<Glyph>& Glyphs() const { return glyphs_; }
    // Visible characters, without tags.
    size_t Length() const { return glyphs_.size(); }

private:
    std::vector<Glyph> glyphs_;
    Vec2 size_;
};

}  // namespace engine
