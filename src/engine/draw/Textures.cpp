#include "engine/draw/Textures.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "engine/draw/Pictures.h"

namespace engine {

namespace {

constexpr int64_t PixelsPerFrame = 1 << 20;  // that go to the graphics card beside the game

SDL_BlendMode Layering() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                      SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

void TakeOpacityOut(Pixels& pixels) {
    for (uint32_t& pixel : pixels.data)
        if (uint32_t a = pixel >> 24; a > 0 && a < 255) {
            uint32_t whole = a << 24;
            for (int shift = 0; shift < 24; shift += 8)
                whole |= std::min((pixel >> shift & 255) * 255 / a, 255u) << shift;
            pixel = whole;
        }
}

PageReader::File FileOf(PageReader::Page page) { return {page, Get<Pictures>().PageFile(page.number)}; }

}  // namespace

void UseLayering(SDL_Texture* texture) {
    if (SDL_SetTextureBlendMode(texture, Layering())) SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
}

bool ColorsHoldOpacity(SDL_Renderer* renderer) { return !SDL_SetRenderDrawBlendMode(renderer, Layering()); }

// A page on its way to the graphics card.
struct Textures::Upload {
    Key key;
    PagePixels pixels;
    PageTexture page;
    size_t copy = 0;
    int row = 0;

    Upload(SDL_Renderer* renderer, Key key, PagePixels read) : key(key), pixels(std::move(read)) {
        const Pixels& whole = pixels.copies[0];
        page.size = {static_cast<float>(whole.width), static_cast<float>(whole.height)};
        if (whole.data.empty()) Log::Error("Picture", pixels.file + ": cannot be read");
        for (size_t i = 0; i < page.copies.size() && !whole.data.empty(); ++i) {
            page.copies[i] = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                               pixels.copies[i].width, pixels.copies[i].height);
            if (!page.copies[i]) Log::Error("Picture", pixels.file + ": " + SDL_GetError());
            UseLayering(page.copies[i]);
            if (!ColorsHoldOpacity(renderer)) TakeOpacityOut(pixels.copies[i]);
        }
    }

    // Brings over so many pixels more; true when all are there.
    bool Continue(int64_t most) {
        while (copy < page.copies.size() && page.copies[copy]) {
            if (most <= 0) return false;
            const Pixels& from = pixels.copies[copy];
            int rows = static_cast<int>(std::clamp<int64_t>(most / from.width, 1, from.height - row));
            SDL_Rect part{0, row, from.width, rows};
            SDL_UpdateTexture(page.copies[copy], &part, &from.data[static_cast<size_t>(row) * from.width],
                              from.width * 4);
            most -= static_cast<int64_t>(rows) * from.width;
            row += rows;
            if (row < from.height) continue;
            row = 0;
            ++copy;
        }
        return true;
    }
};

Textures::Textures(SDL_Renderer* renderer) : renderer_(renderer) {}

Textures::~Textures() {
    if (upload_) pages_[upload_->key] = upload_->page;
    for (auto& [key, page] : pages_)
        for (SDL_Texture* copy : page.copies)
            if (copy) SDL_DestroyTexture(copy);
}

const PageTexture& Textures::Page(int page, TextureKind kind) {
    Key key{page, kind};
    if (auto known = pages_.find(key); known != pages_.end())
        return kind == TextureKind::Colored || IsThere(page, kind) ? known->second
                                                                   : Page(page, TextureKind::Colored);
    if (reader_ && kind != TextureKind::Colored) {
        Await(key);
        return Page(page, TextureKind::Colored);
    }
    // It shows in this very frame.
    if (upload_ && upload_->key == key) return Finish(std::move(upload_));
    PagePixels pixels =
        reader_ ? reader_->ReadNow(FileOf(key)) : ReadPage(Get<Pictures>().PageFile(page), kind);
    return Finish(std::make_unique<Upload>(renderer_, key, std::move(pixels)));
}

const PageTexture& Textures::Finish(std::unique_ptr<Upload> upload) {
    upload->Continue(std::numeric_limits<int64_t>::max());
    awaited_.erase(upload->key);
    return pages_[upload->key] = upload->page;
}

void Textures::ReadAhead() {
    reader_ = std::make_unique<PageReader>();
    auto& pictures = Get<Pictures>();
    for (int page : pictures.AllPages()) reader_->ReadLater(FileOf({page, TextureKind::Colored}));
    for (const char* units : {"character", "monster"})  // flash from the first hit on
        for (int page : pictures.PagesOf(units)) reader_->ReadLater(FileOf({page, TextureKind::White}));
}

void Textures::Await(Key key) {
    bool isComing = pages_.contains(key) || (upload_ && upload_->key == key);
    if (!isComing && awaited_.insert(key).second) reader_->ReadNext(FileOf(key));
}

void Textures::TakeRead() {
    if (!reader_) return;
    for (int page : Get<Pictures>().TakeFound()) Await({page, TextureKind::Colored});
    if (!upload_)
        if (auto read = reader_->Take())
            upload_ = std::make_unique<Upload>(renderer_, read->first, std::move(read->second));
    if (upload_ && upload_->Continue(PixelsPerFrame)) Finish(std::move(upload_));
}

}  // namespace engine
