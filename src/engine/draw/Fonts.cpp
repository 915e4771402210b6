#include "engine/draw/Fonts.h"

#include <ft2build.h>

#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/data/Texts.h"
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

namespace engine {

namespace {

// Where there is no face: wide letters of East Asia, narrow ones elsewhere.
float EstimatedAdvance(char32_t letter) {
    if (letter == ' ') return 0.3f;
    return letter >= 0x1100 ? 0.92f : 0.56f;
}

bool IsKana(char32_t letter) { return letter >= 0x3040 && letter < 0x3100; }
// What makes letters of a regular face as bold as the Korean and Latin ones, as a share of the size.
constexpr float BoldStrokes = 0.014f;

// The faces of Korean and Latin letters.
bool IsUsual(std::string_view address) { return address == "Font/Bold" || address == "Font/Regular"; }

FT_F26Dot6 ToFixed(float pixels) { return static_cast<FT_F26Dot6>(std::lround(pixels * 64)); }

}  // namespace

struct Fonts::Impl {
    struct Letter {
        FT_Face face = nullptr;
        FT_UInt index = 0;
        float advance = 0;
        float fatter = 0;  // than in its face, as a share of the size
    };

    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    struct Face {
        std::string address;
        FT_Face data;
    };
    std::vector<Face> faces[2];  // regular, bold
    std::string language;        // for which the faces are in order
    std::string_view own;        // the face of that language alone
    std::unordered_map<char32_t, Letter> letters[2];

    // A Chinese or Japanese text is written with one face: they write some letters apart, and letters of two
    // faces side by side differ in weight.
    void Arrange() {
        if (language == Texts::Language()) return;
        language = Texts::Language();
        own = language == "JA"      ? "Font/Japanese"
              : language == "ZH_CH" ? "Font/SimplifiedChinese"
              : language == "ZH_TW" ? "Font/TraditionalChinese"
                                    : "";
        for (auto& kind : faces)
            std::ranges::sort(kind, {}, [&](const Face& face) {
                int place = !own.empty() && face.address.starts_with(own) ? 0 : IsUsual(face.address) ? 1 : 2;
                return std::pair(place, face.address);
            });
        for (auto& known : letters) known.clear();
    }

    const Letter& Find(char32_t letter, bool bold) {
        Arrange();
        auto [place, isNew] = letters[bold].try_emplace(letter);
        Letter& found = place->second;
        if (!isNew) return found;
        found.advance = EstimatedAdvance(letter);
        for (bool kind : {bold, !bold})
            for (const auto& [address, face] : faces[kind]) {
                // Kana come from the face that has the other letters of their words as well.
                if (IsKana(letter) && IsUsual(address) && faces[kind].size() > 1) continue;
                // Their bold letters are too heavy beside Korean and Latin ones.
                if (kind && own.empty() && !IsUsual(address)) continue;
                if (FT_UInt index = FT_Get_Char_Index(face, letter)) {
                    found.face = face;
                    found.index = index;
                    found.fatter = bold && !kind ? BoldStrokes : 0;
                    if (!FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE))
                        found.advance = static_cast<float>(face->glyph->metrics.horiAdvance) /
                                        static_cast<float>(face->units_per_EM);
                    return found;
                }
            }
        return found;
    }
};

Fonts::Fonts() : impl_(std::make_unique<Impl>()) {
    if (FT_Init_FreeType(&impl_->library)) throw std::runtime_error("the font library does not start");
    FT_Stroker_New(impl_->library, &impl_->stroker);
    auto& catalogue = Get<Catalogue>();
    for (const std::string& address : catalogue.Addresses("font")) {
        FT_Face face = nullptr;
        int number = catalogue.Find(address)->details["face"].AsInt();  // in a file of several faces
        if (FT_New_Face(impl_->library, catalogue.FileOf(address).c_str(), number, &face))
            Log::Error("Font", address + ": cannot be read");
        else
            impl_->faces[!address.ends_with("Regular")].push_back({address, face});
    }
}

Fonts::~Fonts() {
    FT_Stroker_Done(impl_->stroker);
    FT_Done_FreeType(impl_->library);  // with all faces
}

float Fonts::Advance(char32_t letter, bool bold) { return impl_->Find(letter, bold).advance; }

Fonts::Drawing Fonts::DrawLetter(char32_t letter, bool bold, float size, float outline) {
    Drawing drawing;
    const Impl::Letter& found = impl_->Find(letter, bold);
    if (!found.face) return drawing;
    FT_Set_Char_Size(found.face, 0, ToFixed(size), 72, 72);
    FT_Glyph glyph = nullptr;
    if (FT_Load_Glyph(found.face, found.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return drawing;
    if (FT_F26Dot6 fatter = ToFixed(found.fatter * size)) {
        FT_Outline& shape = found.face->glyph->outline;
        FT_Outline_Embolden(&shape, fatter);
        FT_Outline_Translate(&shape, -fatter / 2, -fatter / 2);  // it has grown to the upper right
    }
    if (FT_Get_Glyph(found.face->glyph, &glyph)) return drawing;
    if (outline > 0) {
        FT_Stroker_Set(impl_->stroker, ToFixed(outline), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND,
                       0);
        FT_Glyph_StrokeBorder(&glyph, impl_->stroker, false, true);
    }
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        auto* shape = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = shape->bitmap;
        drawing.width = static_cast<int>(bitmap.width);
        drawing.height = static_cast<int>(bitmap.rows);
        drawing.left = shape->left;
        drawing.top = shape->top;
        drawing.alpha.reserve(bitmap.width * bitmap.rows);
        for (unsigned row = 0; row < bitmap.rows; ++row) {
            const uint8_t* from = bitmap.buffer + static_cast<ptrdiff_t>(row) * bitmap.pitch;
            drawing.alpha.insert(drawing.alpha.end(), from, from + bitmap.width);
        }
    }
    FT_Done_Glyph(glyph);
    return drawing;
}

}  // namespace engine
