#pragma once

#include <memory>
#include <string>

#include "engine/data/Enum.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

ENGINE_ENUM(TextPlace, UpperLeft, Upper, UpperRight, Left, Center, Right, LowerLeft, Lower, LowerRight);

// A text in its rectangle.
class Text final : public Graphic, public LayoutContent {
public:
    Text() { Touchable = false; }

    const std::string& GetText() const { return text_; }
    void SetText(std::string text);

    std::string Term;  // key of a translated text that it shows from the start
    float Size = 24;
    bool Bold = true;
    TextPlace Place = TextPlace::Center;
    bool Wrap = true;
    bool Tags = true;  // off for what other people have written
    float Shrink = 0;  // the smallest size to which it may shrink until it fits; 0: never
    engine::Color Outline{0, 0, 0, 0};
    float OutlineWidth = 0, OutlineDrop = 0;
    // From line to line, and more room after every letter, word and paragraph: shares of the size.
    float LineSpacing = 1.2f, LetterSpacing = 0, WordSpacing = 0, ParagraphSpacing = 0;
    int Visible = -1;  // so many letters show; -1: all

    size_t Length() const { return Layout().Length(); }
    // The room that the text takes in its present rectangle.
    Vec2 Extent() const { return Layout().Size(); }
    Vec2 PreferredSize(float width = 0) const override;
    // Where a letter begins, from the rectangle's lower left corner; for carets.
    Vec2 LetterPlace(size_t index) const;

    void Awake() override;
    void Draw(Painter& painter, const Affine& place, engine::Color tint) override;
    void Describe(Fields& f) override;

private:
    TextStyle Style() const;
    // Set for the present text, style and rectangle.
    const TextLayout& Layout() const;

    std::string text_;
    struct Set;
    mutable std::shared_ptr<const Set> set_;
};

}  // namespace engine
