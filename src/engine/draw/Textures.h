#pragma once

#include <array>
#include <map>
#include <memory>
#include <set>

#include "engine/draw/PageReader.h"
#include "engine/math/Vec.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// A picture file on the graphics card.
struct PageTexture {
    std::array<SDL_Texture*, PagePixels::Copies> copies{};
    Vec2 size;  // of the whole one

    // `shrink`: picture pixels for one pixel of the screen.
    SDL_Texture* For(float shrink) const { return copies[shrink < 2.1f ? 0 : shrink < 4.2f ? 1 : 2]; }
    // The same page with that copy alone.
    PageTexture Only(float shrink) const {
        PageTexture page = *this;
        page.copies.fill(For(shrink));
        return page;
    }
};

class Textures {
public:
    explicit Textures(SDL_Renderer* renderer);
    ~Textures();

    // Loaded when it is first asked for. A file that cannot be read gives an empty one and one log line; for a
    // twin the coloured page stands in.
    const PageTexture& Page(int page, TextureKind kind);
    bool IsThere(int page, TextureKind kind) const {
        auto known = pages_.find({page, kind});
        return known != pages_.end() && known->second.copies[0];
    }

    // From here on another thread reads what will be shown: first the pictures that are found, then all others,
    // and twins when they are first asked for. Until a twin is there the coloured page stands in for it.
    void ReadAhead();
    // Takes over a part of what has been read; between frames.
    void TakeRead();
    // Pictures that were found, or twins that were asked for, are still to come.
    bool IsWaiting() const { return !awaited_.empty(); }

private:
    using Key = PageReader::Page;
    struct Upload;
    void Await(Key key);
    const PageTexture& Finish(std::unique_ptr<Upload> upload);

    SDL_Renderer* renderer_;
    std::map<Key, PageTexture> pages_;
    std::set<Key> awaited_;
    std::unique_ptr<PageReader> reader_;
    std::unique_ptr<Upload> upload_;  // goes on a little in every frame
};

// How all pictures are laid over what is below.
void UseLayering(SDL_Texture* texture);
// Colours are multiplied by their opacity, of pictures as well as of corners. Only the renderer for machines
// without a graphics card wants them apart.
bool ColorsHoldOpacity(SDL_Renderer* renderer);

}  // namespace engine
