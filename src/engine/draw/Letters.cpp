#include "engine/draw/Letters.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/core/App.h"
#include "engine/data/Texts.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Textures.h"

namespace engine {

namespace {

constexpr int PageSize = 2048;
constexpr size_t MostPages = 4;
constexpr int Gap = 2;         // between letters
constexpr float Oversize = 2;  // drawn larger than shown
constexpr float StepsPerDouble = 8;
constexpr float LargestDrawing = 320;

}  // namespace

Letters::~Letters() { Clear(); }

void Letters::Clear() {
    for (SDL_Texture* page : pages_) SDL_DestroyTexture(page);
    pages_.clear();
    known_.clear();
    plain_ = {};
}

void Letters::Tidy() {
    if (pages_.size() <= MostPages && language_ == Texts::Language()) return;
    Clear();
    language_ = Texts::Language();
}

void Letters::AddPage() {
    SDL_Texture* page =
        SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, PageSize, PageSize);
    std::vector<uint32_t> empty(static_cast<size_t>(PageSize) * PageSize);
    SDL_UpdateTexture(page, nullptr, empty.data(), PageSize * 4);
    UseLayering(page);
    pages_.push_back(page);
    penX_ = penY_ = Gap;
    rowHeight_ = 0;
}

Letters::Letter Letters::Keep(const std::vector<uint8_t>& alpha, int width, int height) {
    Letter letter;
    if (width <= 0 || height <= 0 || width > PageSize - 2 * Gap || height > PageSize - 2 * Gap) return letter;
    if (pages_.empty()) AddPage();
    if (penX_ + width + Gap > PageSize) {
        penX_ = Gap;
        penY_ += rowHeight_ + Gap;
        rowHeight_ = 0;
    }
    if (penY_ + height + Gap > PageSize) AddPage();
    std::vector<uint32_t> pixels(alpha.size());
    std::ranges::transform(alpha, pixels.begin(), [whole = !ColorsHoldOpacity(renderer_)](uint8_t a) {
        return whole ? a << 24 | 0xFFFFFFu : a * 0x01010101u;
    });
    SDL_Rect place{penX_, penY_, width, height};
    SDL_UpdateTexture(pages_.back(), &place, pixels.data(), width * 4);
    letter.texture = pages_.back();
    letter.from = {Vec2{static_cast<float>(penX_), static_cast<float>(penY_)} / PageSize,
                   Vec2{static_cast<float>(width), static_cast<float>(height)} / PageSize};
    penX_ += width + Gap;
    rowHeight_ = std::max(rowHeight_, height);
    return letter;
}

const Letters::Letter& Letters::Find(char32_t letter, bool bold, float pixels, float outline) {
    float wanted = std::clamp(pixels * Oversize, 8.0f, LargestDrawing);
    auto step = static_cast<uint64_t>(std::lround(std::log2(wanted) * StepsPerDouble));
    float size = std::exp2(static_cast<float>(step) / StepsPerDouble);
    auto fatness = static_cast<uint64_t>(std::lround(outline * 1000));
    uint64_t key = letter | static_cast<uint64_t>(bold) << 21 | step << 22 | fatness << 32;
    auto [place, isNew] = known_.try_emplace(key);
    if (!isNew) return place->second;
    Fonts::Drawing drawing = Get<Fonts>().DrawLetter(letter, bold, size, outline * size);
    Letter made = Keep(drawing.alpha, drawing.width, drawing.height);
    made.at = {
        Vec2{static_cast<float>(drawing.left), static_cast<float>(drawing.top - drawing.height)} / size,
        Vec2{static_cast<float>(drawing.width), static_cast<float>(drawing.height)} / size};
    return place->second = made;
}

const Letters::Letter& Letters::Plain() {
    if (!plain_.texture) {
        plain_ = Keep(std::vector<uint8_t>(16, 255), 4, 4);
        plain_.from = {plain_.from.Center(), {}};
    }
    return plain_;
}

}  // namespace engine
