#include "engine/draw/PageReader.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>

namespace engine {

namespace {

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

PageReader::PageReader() {
    IMG_Init(IMG_INIT_PNG);  // not left to the first of two threads
    thread_ = std::jthread([this](const std::stop_token& stop) { Run(stop); });
}

void PageReader::Run(const std::stop_token& stop) {
    std::unique_lock guard(lock_);
    while (changed_.wait(guard, stop, [this] { return !current_ && !files_.empty(); })) {
        auto [page, file] = std::move(files_.front());
        files_.pop_front();
        current_ = page;
        guard.unlock();
        PagePixels pixels = ReadPage(file, page.kind);
        guard.lock();
        read_ = std::move(pixels);
        changed_.notify_all();
    }
}

void PageReader::ReadLater(File file) {
    std::lock_guard guard(lock_);
    files_.push_back(std::move(file));
    changed_.notify_all();
}

void PageReader::ReadNext(File file) {
    std::lock_guard guard(lock_);
    if (current_ == file.first) return;
    std::erase_if(files_, [&](const File& other) { return other.first == file.first; });
    files_.push_front(std::move(file));
    changed_.notify_all();
}

std::optional<std::pair<PageReader::Page, PagePixels>> PageReader::Take() {
    std::lock_guard guard(lock_);
    if (!read_) return std::nullopt;
    std::pair taken{*std::exchange(current_, std::nullopt), *std::exchange(read_, std::nullopt)};
    changed_.notify_all();
    return taken;
}

PagePixels PageReader::ReadNow(const File& file) {
    {
        std::unique_lock guard(lock_);
        std::erase_if(files_, [&](const File& other) { return other.first == file.first; });
        if (current_ == file.first) {
            changed_.wait(guard, [this] { return read_.has_value(); });
            current_.reset();
            changed_.notify_all();
            return *std::exchange(read_, std::nullopt);
        }
    }
    return ReadPage(file.second, file.first.kind);
}

}  // namespace engine
