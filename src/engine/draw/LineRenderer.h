#pragma once

#include <vector>

#include "engine/draw/Renderer.h"

namespace engine {

// A line through points, plain or with a picture that repeats along it: beams, trails, aims.
class LineRenderer final : public Renderer {
public:
    std::vector<Vec2> Points;
    bool InWorld = true;  // points in the world; else relative to the object
    float StartWidth = 0.1f, EndWidth = 0.1f;
    Color StartColor, EndColor;
    Sprite Picture;
    float Repeats = 1;  // of the picture over the whole length
    float Offset = 0;   // in pictures
    float Light = 0;    // 1 adds the line's light to what lies below

    void Draw(Painter& painter, const Affine& toScreen, Color tint) override;
    void Describe(Fields& f) override;
};

}  // namespace engine
