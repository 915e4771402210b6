#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Vec.h"

namespace engine {

enum class TextAlign { Left, Center, Right };
enum class TextVertical { Top, Middle, Bottom };

struct TextStyle {
    float size = 24;   // reference pixels
    bool bold = true;  // the file of the face; <b> switches it on inside a text
    Color color;
    Color outline{0, 0, 0, 0};
    float outlineWidth = 0;
    float outlineDrop = 0;     // a second outline, that much lower
    float lineSpacing = 1.2f;  // from line to line, as a share of the size
    float letterSpacing = 0;   // more room after every letter, word and paragraph, as shares of the size
    float wordSpacing = 0;
    float paragraphSpacing = 0;
    bool tags = true;  // off for texts of other people
    bool wrap = true;
    TextAlign align = TextAlign::Center;
    TextVertical vertical = TextVertical::Middle;

    bool operator==(const TextStyle&) const = default;
};

// A text set into lines: measured and drawn from the same positions, also when nothing is drawn.
//
// Understood are <color=#RRGGBB>, <color=red>, <b> and their ends, in any order and also without an end; <i>,
// <u>, <s> and <size> change nothing. None of them is ever shown. "Line<br>break" breaks like "\n".
class TextLayout {
public:
    struct Glyph {
        char32_t letter = 0;
        bool bold = false;
        bool colored = false;  // a tag gave `color`; else the style's holds
        Color color;
        Vec2 position;  // left end of the base line, from the upper left corner of the text's block, y down
        float advance = 0;
    };

    // `width` 0: lines break only where the text says so.
    TextLayout(std::string_view text, const TextStyle& style, float width);

    // The block that the lines fill.
    Vec2 Size() const { return size_; }
    // Upper left corner of the block when the text stands in `box`, y up.
    Vec2 PlaceIn(const Rect& box, const TextStyle& style) const;

    const std::vector<Glyph>& Glyphs() const { return glyphs_; }
    // Visible characters, without tags; blanks count.
    size_t Length() const { return glyphs_.size(); }
    size_t LineCount() const { return lineCount_; }

private:
    std::vector<Glyph> glyphs_;
    Vec2 size_;
    size_t lineCount_ = 0;
};

}  // namespace engine
