#include "engine/draw/Textures.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <condition_variable>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/core/Log.h"
#include "engine/draw/Pictures.h"

namespace engine {

namespace {

// Pixels as 0xAARRGGBB.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t> data;
};

uint32_t Pack(uint32_t a, uint32_t r, uint32_t g, uint32_t b) { return a << 24 | r << 16 | g << 8 | b; }
uint32_t Share(uint32_t value, uint32_t alpha) { return (value * alpha + 127) / 255; }

uint32_t Convert(uint32_t pixel, TextureKind kind) {
    uint32_t a = pixel >> 24, r = pixel >> 16 & 255, g = pixel >> 8 & 255, b = pixel & 255;
    if (kind == TextureKind::White) return Pack(a, a, a, a);
    if (kind == TextureKind::Grey) r = g = b = (r * 77 + g * 150 + b * 29) >> 8;
    return a == 255 ? Pack(a, r, g, b) : Pack(a, Share(r, a), Share(g, a), Share(b, a));
}

// Widths and heights are multiples of 4, so that the smaller copies lie exactly on the whole one.
Pixels Read(const SDL_Surface& surface, TextureKind kind) {
    Pixels pixels{(surface.w + 3) & ~3, (surface.h + 3) & ~3, {}};
    pixels.data.resize(static_cast<size_t>(pixels.width) * pixels.height);
    for (int y = 0; y < surface.h; ++y) {
        auto* from = reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(surface.pixels) +
                                                       y * surface.pitch);
        uint32_t* to = &pixels.data[static_cast<size_t>(y) * pixels.width];
        for (int x = 0; x < surface.w; ++x) to[x] = Convert(from[x], kind);
        // The rim repeats: the last pixel must not fade into the empty room beside it.
        for (int x = surface.w; x < pixels.width; ++x) to[x] = to[surface.w - 1];
    }
    for (int y = surface.h; y < pixels.height; ++y)
        std::copy_n(&pixels.data[static_cast<size_t>(surface.h - 1) * pixels.width], pixels.width,
                    &pixels.data[static_cast<size_t>(y) * pixels.width]);
    return pixels;
}

Pixels Halve(const Pixels& from) {
    Pixels half{from.width / 2, from.height / 2, {}};
    half.data.resize(static_cast<size_t>(half.width) * half.height);
    for (int y = 0; y < half.height; ++y) {
        const uint32_t* upper = &from.data[static_cast<size_t>(y) * 2 * from.width];
        const uint32_t* lower = upper + from.width;
        uint32_t* to = &half.data[static_cast<size_t>(y) * half.width];
        for (int x = 0; x < half.width; ++x) {
            // Two colours at a time: there is room for a sum of four between them.
            uint32_t even = 0x00020002, odd = 0x00020002;
            for (uint32_t pixel : {upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]}) {
                even += pixel & 0x00FF00FF;
                odd += pixel >> 8 & 0x00FF00FF;
            }
            to[x] = (even >> 2 & 0x00FF00FF) | (odd >> 2 & 0x00FF00FF) << 8;
        }
    }
    return half;
}

}  // namespace

void UseLayering(SDL_Texture* texture) {
    static const SDL_BlendMode Layering = SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
        SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    SDL_SetTextureBlendMode(texture, Layering);
}

struct PagePixels {
    std::string file;  // for messages
    std::array<Pixels, PageTexture::Copies> copies;
};

namespace {

// Runs on any thread. Without pixels when the file cannot be read.
PagePixels ReadPage(const std::filesystem::path& file, TextureKind kind) {
    PagePixels page{file.filename().string(), {}};
    SDL_Surface* read = IMG_Load(file.c_str());
    SDL_Surface* surface = read ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_ARGB8888, 0) : nullptr;
    SDL_FreeSurface(read);
    if (!surface) return page;
    page.copies[0] = Read(*surface, kind);
    SDL_FreeSurface(surface);
    for (size_t i = 1; i < page.copies.size(); ++i) page.copies[i] = Halve(page.copies[i - 1]);
    return page;
}

}  // namespace

// One page at a time: the next is read when the last has been taken.
struct Textures::Reader {
    std::mutex lock;
    std::condition_variable_any taken;
    std::optional<std::pair<int, PagePixels>> ready;
    std::jthread thread;  // ends first
};

Textures::Textures(SDL_Renderer* renderer) : renderer_(renderer) {
    IMG_Init(IMG_INIT_PNG);  // not left to the first of two threads
}

Textures::~Textures() {
    reader_.reset();
    for (auto& [key, page] : pages_)
        for (SDL_Texture* copy : page.copies)
            if (copy) SDL_DestroyTexture(copy);
}

const PageTexture& Textures::Page(int page, TextureKind kind) {
    auto [place, isNew] = pages_.try_emplace({page, kind});
    if (isNew) place->second = Upload(ReadPage(Get<Pictures>().PageFile(page), kind));
    return place->second;
}

PageTexture Textures::Upload(const PagePixels& pixels) const {
    PageTexture page;
    if (pixels.copies[0].data.empty()) {
        Log::Error("Picture", pixels.file + ": cannot be read");
        return page;
    }
    page.size = {static_cast<float>(pixels.copies[0].width), static_cast<float>(pixels.copies[0].height)};
    for (size_t i = 0; i < page.copies.size(); ++i) {
        const Pixels& copy = pixels.copies[i];
        page.copies[i] = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                           copy.width, copy.height);
        if (!page.copies[i]) {
            Log::Error("Picture", pixels.file + ": " + SDL_GetError());
            break;
        }
        SDL_UpdateTexture(page.copies[i], nullptr, copy.data.data(), copy.width * 4);
        UseLayering(page.copies[i]);
    }
    return page;
}

void Textures::ReadAhead(std::vector<std::pair<int, std::filesystem::path>> pages) {
    reader_ = std::make_unique<Reader>();
    reader_->thread = std::jthread([reader = reader_.get(), pages = std::move(pages)](std::stop_token stop) {
        for (const auto& [number, file] : pages) {
            PagePixels page = ReadPage(file, TextureKind::Colored);
            std::unique_lock guard(reader->lock);
            reader->ready.emplace(number, std::move(page));
            if (!reader->taken.wait(guard, stop, [&] { return !reader->ready; })) return;
        }
    });
}

void Textures::TakeRead() {
    if (!reader_) return;
    std::optional<std::pair<int, PagePixels>> read;
    {
        std::lock_guard guard(reader_->lock);
        read.swap(reader_->ready);
    }
    if (!read) return;
    reader_->taken.notify_one();
    auto [place, isNew] = pages_.try_emplace({read->first, TextureKind::Colored});
    if (isNew) place->second = Upload(read->second);
}

}  // namespace engine
