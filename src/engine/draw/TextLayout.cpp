#include "engine/draw/TextLayout.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/data/Utf8.h"
#include "engine/draw/Fonts.h"

namespace engine {

namespace {

// From the middle of a line down to its base line, as a share of the size: capitals and Korean syllables
// stand in the middle then.
constexpr float BaseLineDrop = 0.29f;

struct Tag {
    std::string name;   // "color", "/color"
    std::string value;  // "#FF0000"
    size_t length = 0;  // in the text
};

// The tag that begins at `at`; nothing when the angle bracket is only a letter. A tag without its closing
// bracket ends with its word.
std::optional<Tag> ReadTag(std::u32string_view text, size_t at) {
    static constexpr std::array Known{"color", "b", "i", "u", "s", "size", "br"};
    Tag tag;
    size_t end = at + 1;
    bool inValue = false;
    for (; end < text.size() && text[end] != '>' && text[end] != '<' && text[end] != ' ' && text[end] != '\n';
         ++end) {
        char32_t letter = text[end];
        if (letter >= 0x80) break;
        if (letter == '=' && !inValue)
            inValue = true;
        else if (letter != '"' && letter != '\'')
            (inValue ? tag.value : tag.name) += static_cast<char>(letter);
    }
    std::ranges::transform(tag.name, tag.name.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; });
    std::string_view plain = tag.name;
    if (plain.starts_with('/')) plain.remove_prefix(1);
    bool closed = end < text.size() && text[end] == '>';
    if (std::ranges::find(Known, plain) == Known.end() || (!closed && plain.size() < 2)) return std::nullopt;
    tag.length = end - at + (closed ? 1 : 0);
    return tag;
}

bool IsBlank(char32_t letter) { return letter == ' ' || letter == '\t' || letter == 0x3000; }

// Chinese breaks between any two letters, and so does Japanese where words are long; Korean only between words.
bool BreaksAnywhere(char32_t letter) {
    return (letter >= 0x3040 && letter < 0x3130) || (letter >= 0x31F0 && letter < 0xA000) ||
           (letter >= 0xF900 && letter < 0xFB00) || (letter >= 0x20000 && letter < 0x32000);
}

bool IsHiragana(char32_t letter) { return letter >= 0x3040 && letter < 0x30A0; }

// These never begin a line.
bool ClingsToWord(char32_t letter) {
    static constexpr std::u32string_view Clinging =
        U"、。，．：；？！）」』】》〉ー…·ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    return Clinging.find(letter) != Clinging.npos;
}

struct Letter {
    TextLayout::Glyph glyph;
    bool breaksLine = false;
};

std::vector<Letter> ReadLetters(std::string_view text, const TextStyle& style) {
    std::vector<Letter> letters;
    std::u32string all = FromUtf8(text);
    std::vector<Color> colors;
    int bold = 0;
    for (size_t at = 0; at < all.size(); ++at) {
        char32_t letter = all[at];
        if (letter == '\r') continue;
        if (letter == '<' && style.tags) {
            if (auto tag = ReadTag(all, at)) {
                at += tag->length - 1;
                if (tag->name == "color")
                    colors.push_back(
                        Color::Parse(tag->value).value_or(colors.empty() ? style.color : colors.back()));
                else if (tag->name == "/color" && !colors.empty())
                    colors.pop_back();
                else if (tag->name == "b")
                    ++bold;
                else if (tag->name == "/b")
                    bold = std::max(bold - 1, 0);
                else if (tag->name == "br")
                    letters.push_back({{}, true});
                continue;
            }
        }
        Letter next;
        next.breaksLine = letter == '\n';
        next.glyph.letter = letter;
        next.glyph.bold = style.bold || bold > 0;
        if ((next.glyph.colored = !colors.empty())) next.glyph.color = colors.back();
        letters.push_back(next);
    }
    return letters;
}

void Measure(std::vector<Letter>& letters, const TextStyle& style) {
    auto& fonts = Get<Fonts>();
    for (Letter& letter : letters) {
        if (letter.breaksLine) continue;
        letter.glyph.advance = (fonts.Advance(letter.glyph.letter, letter.glyph.bold) + style.letterSpacing +
                                (IsBlank(letter.glyph.letter) ? style.wordSpacing : 0)) *
                               style.size;
    }
}

struct Line {
    size_t begin, end;  // of the letters
    float top, width;
};

// Blanks at the end take no part in aligning.
float WidthOf(const std::vector<Letter>& letters, size_t begin, size_t end) {
    float pen = 0, width = 0;
    for (size_t i = begin; i < end; ++i) {
        pen += letters[i].glyph.advance;
        if (!IsBlank(letters[i].glyph.letter)) width = pen;
    }
    return width;
}

bool MayBreakBefore(const std::vector<Letter>& letters, size_t at) {
    char32_t letter = letters[at].glyph.letter, before = letters[at - 1].glyph.letter;
    return !ClingsToWord(letter) && (IsBlank(before) || BreaksAnywhere(letter) || BreaksAnywhere(before));
}

// Japanese has no blanks, but most of its words end in hiragana and begin with another kind of letter. The
// hiragana of `Joining` rather stand within words: お知らせ, 受け取る.
bool BeginsJapaneseWord(const std::vector<Letter>& letters, size_t at) {
    static constexpr std::u32string_view Pauses = U"、。！？…", Joining = U"おごきけしちり";
    char32_t letter = letters[at].glyph.letter, before = letters[at - 1].glyph.letter;
    if (ClingsToWord(letter)) return false;
    return IsBlank(before) || Pauses.find(before) != Pauses.npos ||
           (IsHiragana(before) && !IsHiragana(letter) && Joining.find(before) == Joining.npos);
}

// Where the line before the last one should end, so that Japanese and Chinese leave no letter or two alone.
size_t SpareLoneLetters(const std::vector<Letter>& letters, const Line& line, size_t end) {
    const size_t least = std::min<size_t>(4, (end - line.begin) / 2);
    if (end - line.end >= least) return line.end;
    size_t at = end - least;
    while (at > line.begin + 1 && !MayBreakBefore(letters, at)) --at;
    return BreaksAnywhere(letters[at].glyph.letter) ? at : line.end;
}

// `room` 0: lines break only where the text says so.
std::vector<Line> BreakLines(const std::vector<Letter>& letters, const TextStyle& style, float room) {
    std::vector<Line> lines;
    float top = 0;
    // Where the line may end, and where it ends between Japanese words and is not too short; nowhere when they
    // equal `begin`.
    size_t begin = 0, lastBreak = 0, lastWord = 0;
    float pen = 0;
    bool isJapanese =
        std::ranges::any_of(letters, [](const Letter& letter) { return IsHiragana(letter.glyph.letter); });
    auto take = [&](size_t end, size_t next) {
        bool endsParagraph = next > end || end == letters.size();
        if (endsParagraph && end > begin && !lines.empty() && lines.back().end == begin &&
            !(isJapanese && BeginsJapaneseWord(letters, begin))) {
            Line& before = lines.back();
            begin = before.end = SpareLoneLetters(letters, before, end);
            before.width = WidthOf(letters, before.begin, before.end);
        }
        lines.push_back({begin, end, top, WidthOf(letters, begin, end)});
        top += style.lineSpacing * style.size;
        begin = lastBreak = lastWord = next;
        pen = 0;
    };
    for (size_t i = 0; i < letters.size(); ++i) {
        if (letters[i].breaksLine) {
            take(i, i + 1);
            top += style.paragraphSpacing * style.size;
            continue;
        }
        char32_t letter = letters[i].glyph.letter;
        if (i > begin && MayBreakBefore(letters, i)) lastBreak = i;
        if (isJapanese && pen > room / 3 && BeginsJapaneseWord(letters, i)) lastWord = i;
        pen += letters[i].glyph.advance;
        if (room <= 0 || pen <= room + 0.01f || IsBlank(letter) || i == begin) continue;
        size_t end = lastWord > begin ? lastWord : lastBreak > begin ? lastBreak : i;
        take(end, end);
        i = end - 1;  // its rest begins the next line
    }
    take(letters.size(), letters.size());
    return lines;
}

}  // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width) {
    std::vector<Letter> letters = ReadLetters(text, style);
    Measure(letters, style);
    std::vector<Line> lines = BreakLines(letters, style, style.wrap ? width : 0);
    lineCount_ = lines.size();
    size_.y = lines.back().top + style.lineSpacing * style.size;
    for (const Line& line : lines) size_.x = std::max(size_.x, line.width);

    glyphs_.reserve(letters.size());
    for (const Line& line : lines) {
        float room = size_.x - line.width, pen = 0;
        float shift = style.align == TextAlign::Left ? 0 : style.align == TextAlign::Center ? room / 2 : room;
        float baseLine = line.top + (style.lineSpacing / 2 + BaseLineDrop) * style.size;
        for (size_t i = line.begin; i < line.end; ++i) {
            Glyph glyph = letters[i].glyph;
            glyph.position = {pen + shift, baseLine};
            pen += glyph.advance;
            glyphs_.push_back(glyph);
        }
    }
}

Vec2 TextLayout::PlaceIn(const Rect& box, const TextStyle& style) const {
    Vec2 room = box.size - size_;
    float right = style.align == TextAlign::Left ? 0 : style.align == TextAlign::Center ? room.x / 2 : room.x;
    float down = style.vertical == TextVertical::Top      ? 0
                 : style.vertical == TextVertical::Middle ? room.y / 2
                                                          : room.y;
    return {box.Min().x + right, box.Max().y - down};
}

}  // namespace engine
