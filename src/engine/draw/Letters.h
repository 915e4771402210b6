#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/math/Vec.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// Drawn letters, kept on a few textures. They are drawn at about twice the size at which they are shown: so
// they stay sharp, move smoothly, and one drawing serves all sizes nearby.
class Letters {
public:
    explicit Letters(SDL_Renderer* renderer) : renderer_(renderer) {}
    ~Letters();

    struct Letter {
        SDL_Texture* texture = nullptr;  // nothing for blanks
        Rect from;                       // on the texture, as shares of its size, y down
        Rect at;  // around the pen's place on the base line, as shares of the text's size, y up
    };
    // `pixels`: size of the text on the screen; `outline` as a share of the size.
    const Letter& Find(char32_t letter, bool bold, float pixels, float outline);

    // A place without pattern, for boxes and lines: they go with the letters in one step.
    const Letter& Plain();

    // Begins anew when many sizes have been shown or the language has changed; between frames only.
    void Tidy();

private:
    Letter Keep(const std::vector<uint8_t>& alpha, int width, int height);
    void AddPage();
    void Clear();

    SDL_Renderer* renderer_;
    std::vector<SDL_Texture*> pages_;
    int penX_ = 0, penY_ = 0, rowHeight_ = 0;
    std::unordered_map<uint64_t, Letter> known_;
    Letter plain_;
    std::string language_;  // whose forms the letters have
};

}  // namespace engine
