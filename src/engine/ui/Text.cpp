/*
 * Turns a string and its style into a layout and draws it. Layout is the centre: it keeps the last
 * result in set_ and builds a new one when the text, the style apart from colours, the room or
 * Shrink differs. Drawing, measuring in the present rectangle and finding a letter's place go
 * through it, while PreferredSize makes a layout of its own and ignores Shrink. SetText also
 * counts a layout change, because sizes may depend on the text.
 */
#include "engine/ui/Text.h"

#include <algorithm>

#include "engine/data/Texts.h"
#include "engine/draw/Painter.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

namespace engine {

ENGINE_COMPONENT(Text);

// A text as it was set; it is set anew when the text, its style or its room changes.
struct Text::Set {
    std::string text;
    TextStyle style;  // without colours: those change nothing
    Vec2 room;
    float shrink;
    TextLayout layout;
    float size;  // of the letters, so that the text fits
};

void Text::Describe(Fields& f) {
    Graphic::Describe(f);
    f("Text", text_)("Term", Term)("Size", Size)("Bold", Bold)("Place", Place)("Wrap", Wrap)("Tags", Tags)(
        "Shrink", Shrink)("Outline", Outline)("OutlineWidth", OutlineWidth)("OutlineDrop", OutlineDrop)(
        "LineSpacing", LineSpacing)("LetterSpacing", LetterSpacing)("WordSpacing", WordSpacing)(
        "ParagraphSpacing", ParagraphSpacing)("Visible", Visible);
}

void Text::Awake() {
    bool isWritten = !text_.empty();  // by whoever has filled the screen before it shows
    // A Term without a translation shows its own key.
    if (!Term.empty() && !isWritten) SetText(Texts::Find(Term).empty() ? Term : Texts::Find(Term));
}

void Text::SetText(std::string text) {
    if (text_ == text) return;
    text_ = std::move(text);
    LayoutChanged();
}

TextStyle Text::Style() const {
    int place = static_cast<int>(Place);
    TextStyle style;
    style.size = Size;
    style.bold = Bold;
    style.color = Color;
    style.outline = Outline;
    style.outlineWidth = OutlineWidth;
    style.outlineDrop = OutlineDrop;
    style.lineSpacing = LineSpacing;
    style.letterSpacing = LetterSpacing;
    style.wordSpacing = WordSpacing;
    style.paragraphSpacing = ParagraphSpacing;
    style.tags = Tags;
    style.wrap = Wrap;
    // Relies on TextPlace running row by row: LowerRight is 8, which gives column 2 and row 2.
    style.align = static_cast<TextAlign>(place % 3);
    style.vertical = static_cast<TextVertical>(place / 3);
    return style;
}

Vec2 Text::PreferredSize(float width) const { return TextLayout(text_, Style(), Wrap ? width : 0).Size(); }

const TextLayout& Text::Layout() const {
    Vec2 room = GetRect() ? GetRect()->Size() : Vec2();
    TextStyle style = Style(), key = style;
    // Colours are blanked in the key, so that a fading text keeps its layout; Draw supplies the
    // present ones.
    key.color = key.outline = {};
    if (set_ && set_->text == text_ && set_->style == key && set_->room == room && set_->shrink == Shrink)
        return set_->layout;
    float width = Wrap ? room.x : 0;
    TextLayout layout(text_, style, width);
    auto fits = [&] { return layout.Size().x <= room.x + 0.5f && layout.Size().y <= room.y + 0.5f; };
    // With Size 24 and Shrink 20 it tries 24, 23 and so on down to 20, and stays at 20 even if
    // that does not fit.
    while (Shrink > 0 && style.size > Shrink && !fits()) {
        style.size = std::max(style.size - 1, Shrink);
        layout = TextLayout(text_, style, width);
    }
    set_ = std::make_shared<const Set>(Set{text_, key, room, Shrink, std::move(layout), style.size});
    return set_->layout;
}

Vec2 Text::LetterPlace(size_t index) const {
    const TextLayout& layout = Layout();
    Vec2 corner = layout.PlaceIn({{0, 0}, GetRect()->Size()}, Style());
    // An empty text has no glyph to ask, so a caret stands one letter size below the corner.
    if (layout.Glyphs().empty()) return {corner.x, corner.y - set_->size};
    // An index past the end gives the place behind the last glyph, by adding its advance.
    bool isEnd = index >= layout.Glyphs().size();
    const auto& glyph = isEnd ? layout.Glyphs().back() : layout.Glyphs()[index];
    return {corner.x + glyph.position.x + (isEnd ? glyph.advance : 0), corner.y - glyph.position.y};
}

void Text::Draw(Painter& painter, const Affine& place, engine::Color tint) {
    if (text_.empty() || Visible == 0) return;
    const TextLayout& layout = Layout();
    TextStyle style = Style();
    // The size after shrinking, which set_ holds only once Layout has run.
    style.size = set_->size;
    // The tint's alpha goes to the painter separately, so it is left out of both colours. The
    // outline takes the letters' alpha and fades with them.
    style.color = Color * tint.WithAlpha(1);
    style.outline = Outline * tint.WithAlpha(Color.a);
    // A Visible of -1 becomes the greatest size_t, which shows the whole text.
    painter.Text(place, GetRect()->LocalRect(), layout, style, static_cast<size_t>(Visible), tint.a);
}

}  // namespace engine
