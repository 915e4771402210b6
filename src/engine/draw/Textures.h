#pragma once

#include <array>
#include <filesystem>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "engine/math/Vec.h"

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;

namespace engine {

// The same picture without colour, and its shape in white: what is drawn over it for grey and flashing
// pictures.
enum class TextureKind { Colored, Grey, White };

// A picture file on the graphics card. Smaller copies serve what is drawn much smaller than it is, or fine
// lines would flicker. Colours are multiplied by their opacity, so that edges stay clean when the picture is
// scaled.
struct PageTexture {
    static constexpr size_t Copies = 3;  // whole, half, quarter
    std::array<SDL_Texture*, Copies> copies{};
    Vec2 size;  // of the whole one

    // `shrink`: picture pixels for one pixel of the screen.
    SDL_Texture* For(float shrink) const { return copies[shrink < 2.1f ? 0 : shrink < 4.2f ? 1 : 2]; }
};

struct PagePixels;

class Textures {
public:
    explicit Textures(SDL_Renderer* renderer);
    ~Textures();

    // Loaded when it is first asked for. A file that cannot be read gives an empty one and one log line.
    const PageTexture& Page(int page, TextureKind kind);

    // Reads pages on another thread, so that the game does not stop when they are first shown.
    void ReadAhead(std::vector<std::pair<int, std::filesystem::path>> pages);
    // Takes over one page that has been read; between frames.
    void TakeRead();

private:
    struct Reader;
    PageTexture Upload(const PagePixels& pixels) const;

    SDL_Renderer* renderer_;
    std::map<std::pair<int, TextureKind>, PageTexture> pages_;
    std::unique_ptr<Reader> reader_;
};

// How all pictures are laid over what is below: their colours hold the opacity already.
void UseLayering(SDL_Texture* texture);

}  // namespace engine
