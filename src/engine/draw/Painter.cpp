#include "engine/draw/Painter.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <array>
#include <optional>

#include "engine/core/Log.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Textures.h"
#include "engine/draw/Window.h"
#include "engine/draw/WorldView.h"
#include "engine/routines/Waits.h"

namespace engine {

namespace {

// A part of a picture and where it is shown: `from` in pixels of its page, y down; `at` in the drawer's
// units, y up.
struct Piece {
    Rect at, from;
};

Rect Overlap(const Rect& a, const Rect& b) {
    Vec2 low{std::max(a.Min().x, b.Min().x), std::max(a.Min().y, b.Min().y)};
    Vec2 high{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)};
    return {low, {std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)}};
}

bool IsEmpty(const Rect& rect) { return rect.size.x <= 0 || rect.size.y <= 0; }

// What is left of the piece inside `limit`.
Piece CutTo(const Piece& piece, const Rect& limit) {
    Rect at = Overlap(piece.at, limit);
    if (IsEmpty(at) || IsEmpty(piece.at)) return {{}, {}};
    Vec2 scale{piece.from.size.x / piece.at.size.x, piece.from.size.y / piece.at.size.y};
    Vec2 from{piece.from.position.x + (at.Min().x - piece.at.Min().x) * scale.x,
              piece.from.position.y + (piece.at.Max().y - at.Max().y) * scale.y};
    return {at, {from, at.size * scale}};
}

// The whole picture, untrimmed, fills `box`: where its drawn part lies then.
Piece PlaceIn(const Rect& box, const SpriteData& sprite) {
    Vec2 scale{sprite.size.x > 0 ? box.size.x / sprite.size.x : 0,
               sprite.size.y > 0 ? box.size.y / sprite.size.y : 0};
    return {{box.position + sprite.region.position * scale, sprite.region.size * scale}, sprite.pixels};
}

// The shown part of a box that is filled from one side.
Rect FilledPart(const Rect& box, FillKind fill, float amount) {
    Vec2 part = box.size * amount;
    switch (fill) {
        case FillKind::Right: return {box.position, {part.x, box.size.y}};
        case FillKind::Left: return {{box.Max().x - part.x, box.position.y}, {part.x, box.size.y}};
        case FillKind::Up: return {box.position, {box.size.x, part.y}};
        case FillKind::Down: return {{box.position.x, box.Max().y - part.y}, {box.size.x, part.y}};
        default: return box;
    }
}

// How one axis of a nine-slice panel is laid out: positions in the picture and where they are shown.
struct Slices {
    std::array<float, 4> picture, shown;
};

Slices Slice(float regionLow, float regionSize, float size, float lowInset, float highInset, float boxLow,
             float boxSize) {
    float insets = lowInset + highInset;
    float squeeze = insets > boxSize && insets > 0 ? boxSize / insets : 1;
    auto show = [&](float at) {
        if (at <= lowInset) return boxLow + at * squeeze;
        if (at >= size - highInset) return boxLow + boxSize - (size - at) * squeeze;
        return boxLow + lowInset * squeeze + (at - lowInset) / (size - insets) * (boxSize - insets * squeeze);
    };
    float high = regionLow + regionSize;
    Slices slices{{regionLow, std::clamp(lowInset, regionLow, high),
                   std::clamp(size - highInset, regionLow, high), high},
                  {}};
    std::ranges::transform(slices.picture, slices.shown.begin(), show);
    return slices;
}

// The sides of a piece where its picture ends.
struct Edges {
    bool left = true, right = true, bottom = true, top = true;
};

bool IsTurned(const Affine& place) {
    auto [less, more] = std::minmax({std::abs(place.a), std::abs(place.b)});
    return less > more * 0.001f;
}

// Where a ray from inside the rectangle leaves it.
Vec2 RimPoint(const Rect& rect, Vec2 from, float angle) {  // clockwise from the top
    Vec2 way{std::sin(angle), std::cos(angle)};
    auto distance = [](float part, float low, float high) {
        return part > 1e-5f ? high / part : part < -1e-5f ? low / part : 1e9f;
    };
    float x = distance(way.x, rect.Min().x - from.x, rect.Max().x - from.x);
    float y = distance(way.y, rect.Min().y - from.y, rect.Max().y - from.y);
    return from + way * std::min(x, y);
}

// The outline of what a hand sweeps over in `rect`, clockwise from the top around `middle`.
std::vector<Vec2> SweptPart(const Rect& rect, Vec2 middle, float amount) {
    constexpr float Whole = 360 * DegreesToRadians;
    std::vector<std::pair<float, Vec2>> corners;
    for (Vec2 corner :
         {rect.Min(), rect.Max(), Vec2{rect.Min().x, rect.Max().y}, Vec2{rect.Max().x, rect.Min().y}}) {
        float angle = std::atan2(corner.x - middle.x, corner.y - middle.y);
        corners.push_back({angle < 0 ? angle + Whole : angle, corner});
    }
    std::ranges::sort(corners, {}, [](const auto& corner) { return corner.first; });
    std::vector<Vec2> outline{middle, RimPoint(rect, middle, 0)};
    for (const auto& [angle, corner] : corners)
        if (angle < amount * Whole) outline.push_back(corner);
    outline.push_back(RimPoint(rect, middle, amount * Whole));
    return outline;
}

}  // namespace

struct Painter::Impl {
    explicit Impl(Window& window)
        : window(window), renderer(window.GetRenderer()), textures(renderer), letters(renderer) {}

    Window& window;
    SDL_Renderer* renderer;
    Textures textures;
    Letters letters;
    const bool holdsOpacity = ColorsHoldOpacity(renderer);

    // What goes to the graphics card in one step: all from one texture, inside one clip.
    SDL_Texture* texture = nullptr;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;
    std::vector<Rect> clips;  // in pixels, y down
    bool isDrawn = false;     // the present frame

    // `light`: without their opacity colours add their light to what lies below.
    SDL_Color ToVertexColor(Color color, float light = 0) const {
        auto part = [](float value) {
            return static_cast<uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
        };
        if (!holdsOpacity) return {part(color.r), part(color.g), part(color.b), part(color.a)};
        return {part(color.r * color.a), part(color.g * color.a), part(color.b * color.a),
                part(color.a * (1 - light))};
    }

    Affine ToPixels(const Affine& place) const {
        float unit = window.PixelsPerUnit();
        Vec2 middle = window.PixelSize() * 0.5f;
        return Affine{unit, 0, 0, -unit, middle.x, middle.y} * place;
    }
    Rect Clip() const { return clips.empty() ? Rect{{}, window.PixelSize()} : clips.back(); }

    // A narrower clip, or back to the one before.
    void SetClip(std::optional<Rect> narrower) {
        Flush();
        if (narrower)
            clips.push_back(*narrower);
        else if (!clips.empty())
            clips.pop_back();
        if (clips.empty()) return void(SDL_RenderSetClipRect(renderer, nullptr));
        // Whole pixels; a clip without area hides everything.
        Vec2 low = clips.back().Min(), high = clips.back().Max();
        int x = static_cast<int>(std::lround(low.x)), y = static_cast<int>(std::lround(low.y));
        SDL_Rect pixels{x, y, static_cast<int>(std::lround(high.x)) - x,
                        static_cast<int>(std::lround(high.y)) - y};
        SDL_RenderSetClipRect(renderer, &pixels);
    }

    void Flush() {
        if (!indices.empty())
            SDL_RenderGeometry(renderer, texture, vertices.data(), static_cast<int>(vertices.size()),
                               indices.data(), static_cast<int>(indices.size()));
        vertices.clear();
        indices.clear();
    }

    // A shape that is seen whole from its first point, if no triangles are given; `uv` are shares of the
    // texture.
    struct Point {
        Vec2 at, uv;
        SDL_Color color;
    };
    void Shape(SDL_Texture* from, std::span<const Point> points, std::span<const int> triangles = {}) {
        if (!from || points.size() < 3) return;
        Vec2 low = points[0].at, high = low;
        for (const Point& point : points) {
            low = {std::min(low.x, point.at.x), std::min(low.y, point.at.y)};
            high = {std::max(high.x, point.at.x), std::max(high.y, point.at.y)};
        }
        Rect clip = Clip();
        if (low.x >= clip.Max().x || low.y >= clip.Max().y || high.x <= clip.Min().x ||
            high.y <= clip.Min().y)
            return;
        if (from != texture) {
            Flush();
            texture = from;
        }
        int first = static_cast<int>(vertices.size());
        // SDL refuses everything when one point lies outside the texture, be it by a rounding.
        auto share = [](float value) { return std::clamp(value, 0.0f, 1.0f); };
        for (const Point& point : points)
            vertices.push_back(
                {{point.at.x, point.at.y}, point.color, {share(point.uv.x), share(point.uv.y)}});
        for (int corner : triangles) indices.push_back(first + corner);
        if (!triangles.empty()) return;
        for (int i = 2; i < static_cast<int>(points.size()); ++i)
            indices.insert(indices.end(), {first, first + i - 1, first + i});
    }

    // A piece, or the part of it that `outline` encloses.
    void Piecewise(const Affine& toPixels, const Piece& piece, const PageTexture& page, SDL_Color color,
                   const Edges& edges, std::span<const Vec2> outline = {}) {
        if (IsEmpty(piece.at) || page.size.x <= 0) return;
        Vec2 shown{toPixels.Direction({piece.at.size.x, 0}).Length(),
                   toPixels.Direction({0, piece.at.size.y}).Length()};
        // The middle of a panel may be squeezed in one direction; the other one tells how small it is drawn.
        SDL_Texture* texture = page.For(std::min(piece.from.size.x / std::max(shown.x, 0.01f),
                                                 piece.from.size.y / std::max(shown.y, 0.01f)));
        Vec2 scale{piece.from.size.x / piece.at.size.x, piece.from.size.y / piece.at.size.y};
        // Without a graphics card SDL copies upright pictures, to whole pixels: neighbours must agree on them. Of all
        // others it multiplies the area with a place in the texture, in 32 bits: large ones go out in halves.
        bool isUpright = toPixels.a > 0 && toPixels.b == 0 && toPixels.c == 0 && toPixels.d < 0;
        auto point = [&](Vec2 at, SDL_Color color) {
            Vec2 from = piece.from.position + Vec2{at.x - piece.at.Min().x, piece.at.Max().y - at.y} * scale;
            Vec2 to = toPixels.Point(at);
            if (!holdsOpacity && isUpright) to = {std::round(to.x), std::round(to.y)};
            return Point{to, {from.x / page.size.x, from.y / page.size.y}, color};
        };
        if (!holdsOpacity && !isUpright && outline.empty() &&
            shown.x * shown.y * std::max(page.size.x, page.size.y) > 5e8f) {
            bool isWide = shown.x > shown.y;
            Vec2 half = piece.at.size * (isWide ? Vec2{0.5f, 1} : Vec2{1, 0.5f});
            Vec2 next = piece.at.position + (isWide ? Vec2{half.x, 0} : Vec2{0, half.y});
            Edges low = edges, high = edges;
            (isWide ? low.right : low.top) = false;
            (isWide ? high.left : high.bottom) = false;
            Piecewise(toPixels, CutTo(piece, {piece.at.position, half}), page, color, low);
            return Piecewise(toPixels, CutTo(piece, {next, half}), page, color, high);
        }
        if (!outline.empty()) {
            std::array<Point, 8> points;
            size_t count = std::min(outline.size(), points.size());
            for (size_t i = 0; i < count; ++i) points[i] = point(outline[i], color);
            return Shape(texture, std::span(points).first(count));
        }
        // Turned edges fade over a pixel, or they would be jagged.
        Vec2 fade;
        if (IsTurned(toPixels))
            fade = piece.at.size * Vec2{0.5f / std::max(shown.x, 1.0f), 0.5f / std::max(shown.y, 1.0f)};
        auto corners = [&](float out) {
            Vec2 low = piece.at.Min() - Vec2{edges.left ? fade.x : 0, edges.bottom ? fade.y : 0} * out;
            Vec2 high = piece.at.Max() + Vec2{edges.right ? fade.x : 0, edges.top ? fade.y : 0} * out;
            return std::array{Vec2{low.x, high.y}, high, Vec2{high.x, low.y}, low};
        };
        auto inner = corners(-1), outer = corners(1);
        std::array<Point, 8> points;
        for (size_t i = 0; i < 4; ++i) points[i] = point(inner[i], color);
        if (fade == Vec2{}) return Shape(texture, std::span(points).first(4));
        SDL_Color clear = holdsOpacity ? SDL_Color{} : SDL_Color{color.r, color.g, color.b, 0};
        for (size_t i = 0; i < 4; ++i) points[4 + i] = point(outer[i], clear);
        static constexpr std::array Triangles{0, 1, 2, 0, 2, 3, 4, 5, 1, 4, 1, 0, 5, 6, 2,
                                              5, 2, 1, 6, 7, 3, 6, 3, 2, 7, 4, 0, 7, 0, 3};
        Shape(texture, points, Triangles);
    }

    // Runs `draw` once for each layer that the look takes: the picture, its grey twin over it, its white one
    // on top.
    template <class Draw>
    void Layers(const Sprite& sprite, const PictureLook& look, Draw draw) {
        if (!sprite || sprite->texture < 0) return;
        float grey = std::clamp(look.grey, 0.0f, 1.0f), flash = std::clamp(look.flashPhase, 0.0f, 1.0f);
        auto layer = [&](TextureKind kind, Color color) {
            if (color.a <= 0) return;
            const PageTexture& page = textures.Page(sprite->texture, kind);
            // What is locked must not look owned: it lies in the shadow until the grey twin is there.
            if (kind == TextureKind::Grey && !textures.IsThere(sprite->texture, kind))
                color = color * Color{0.25f, 0.25f, 0.25f, 1};
            draw(page, ToVertexColor(color, look.light));
        };
        if (grey < 1 && flash < 1) layer(TextureKind::Colored, look.tint);
        if (grey > 0 && flash < 1) layer(TextureKind::Grey, look.tint.WithAlpha(look.tint.a * grey));
        if (flash > 0) layer(TextureKind::White, look.flash.WithAlpha(look.tint.a * look.flash.a * flash));
    }

    void Plain(const Affine& toPixels, std::span<const Vec2> at, std::span<const SDL_Color> colors) {
        const Letters::Letter& plain = letters.Plain();
        std::array<Point, 4> points;
        for (size_t i = 0; i < 4; ++i) points[i] = {toPixels.Point(at[i]), plain.from.position, colors[i]};
        Shape(plain.texture, points);
    }
};

Painter::Painter() {
    // The world lies behind all widgets: its part of the drawing comes first.
    Get<WorldView>();
    auto& window = Get<Window>();
    if (!window.IsOpen()) return;
    impl_ = std::make_unique<Impl>(window);
    if (App::Current().Options().mode == ShowMode::Window) impl_->textures.ReadAhead();
}

Painter::~Painter() = default;

Vec2 Painter::ScreenSize() const { return Get<Window>().ScreenSize(); }

void Painter::Picture(const Affine& place, const Rect& box, const Sprite& sprite, const PictureLook& look,
                      FillKind fill, float amount) {
    if (!impl_ || !sprite || amount <= 0) return;
    Affine toPixels = impl_->ToPixels(place);
    Piece piece = PlaceIn(box, *sprite);
    std::vector<Vec2> outline;
    if (amount < 1 && fill == FillKind::Clockwise)
        outline = SweptPart(piece.at, box.Center(), amount);
    else if (amount < 1)
        piece = CutTo(piece, FilledPart(box, fill, amount));
    impl_->Layers(sprite, look, [&](const PageTexture& page, SDL_Color color) {
        impl_->Piecewise(toPixels, piece, page, color, {}, outline);
    });
}

void Painter::Panel(const Affine& place, const Rect& box, const Sprite& sprite, const PictureLook& look) {
    if (!impl_ || !sprite) return;
    const SpriteData& s = *sprite;
    Vec2 bleed{s.bleed, s.bleed};
    Rect limit{box.position - bleed, box.size + bleed * 2};
    Rect whole = limit;
    // A bar keeps its round ends; what does not fit is cut off.
    if (s.border.top == 0 && s.border.bottom == 0)
        whole.size.x = std::max(whole.size.x, s.border.left + s.border.right);
    Slices across = Slice(s.region.position.x, s.region.size.x, s.size.x, s.border.left, s.border.right,
                          whole.position.x, whole.size.x);
    Slices up = Slice(s.region.position.y, s.region.size.y, s.size.y, s.border.bottom, s.border.top,
                      whole.position.y, whole.size.y);
    Affine toPixels = impl_->ToPixels(place);
    Vec2 density{s.region.size.x > 0 ? s.pixels.size.x / s.region.size.x : 1,
                 s.region.size.y > 0 ? s.pixels.size.y / s.region.size.y : 1};
    // The texture would change from part to part if each chose its copy. In a smaller one a thin middle takes on
    // the colours beside it.
    constexpr float ThinMiddle = 8;  // pixels
    Vec2 middle = Vec2{across.picture[2] - across.picture[1], up.picture[2] - up.picture[1]} * density;
    bool takesOne = std::min(middle.x, middle.y) >= ThinMiddle;
    float shrink = std::min(density.x / toPixels.Direction({1, 0}).Length(),
                            density.y / toPixels.Direction({0, 1}).Length());
    impl_->Layers(sprite, look, [&](const PageTexture& whole, SDL_Color color) {
        PageTexture page = takesOne ? whole.Only(shrink) : whole;
        for (size_t row = 0; row < 3; ++row)
            for (size_t column = 0; column < 3; ++column) {
                Vec2 low{across.picture[column], up.picture[row]},
                    high{across.picture[column + 1], up.picture[row + 1]};
                Piece piece;
                piece.at = {
                    {across.shown[column], up.shown[row]},
                    {across.shown[column + 1] - across.shown[column], up.shown[row + 1] - up.shown[row]}};
                piece.from = {
                    s.pixels.position + Vec2{low.x - s.region.Min().x, s.region.Max().y - high.y} * density,
                    (high - low) * density};
                impl_->Piecewise(toPixels, CutTo(piece, limit), page, color,
                                 {low.x == across.picture.front(), high.x == across.picture.back(),
                                  low.y == up.picture.front(), high.y == up.picture.back()});
            }
    });
}

void Painter::Tiles(const Affine& place, const Rect& box, const Sprite& sprite, Vec2 offset,
                    const PictureLook& look) {
    if (!impl_ || !sprite || sprite->size.x < 1 || sprite->size.y < 1) return;
    Affine toPixels = impl_->ToPixels(place);
    Vec2 size = sprite->size;
    Vec2 first{box.Min().x + std::fmod(offset.x, size.x), box.Min().y + std::fmod(offset.y, size.y)};
    if (first.x > box.Min().x) first.x -= size.x;
    if (first.y > box.Min().y) first.y -= size.y;
    impl_->Layers(sprite, look, [&](const PageTexture& page, SDL_Color color) {
        for (float y = first.y; y < box.Max().y; y += size.y)
            for (float x = first.x; x < box.Max().x; x += size.x)
                impl_->Piecewise(toPixels, CutTo(PlaceIn({{x, y}, size}, *sprite), box), page, color,
                                 {false, false, false, false});
    });
}

void Painter::Text(const Affine& place, const Rect& box, const TextLayout& layout, const TextStyle& style,
                   size_t visible, float alpha) {
    if (!impl_ || alpha <= 0 || style.size <= 0) return;
    Affine toPixels = impl_->ToPixels(place);
    Vec2 corner = layout.PlaceIn(box, style);
    float pixels = toPixels.Direction({0, style.size}).Length();
    auto glyphs = std::span(layout.Glyphs()).first(std::min(visible, layout.Length()));
    auto draw = [&](const TextLayout::Glyph& glyph, float outline, Color color, float drop) {
        const Letters::Letter& letter =
            impl_->letters.Find(glyph.letter, glyph.bold, pixels, outline / style.size);
        if (!letter.texture) return;
        Vec2 pen{corner.x + glyph.position.x, corner.y - glyph.position.y - drop};
        Vec2 low = pen + letter.at.Min() * style.size, high = pen + letter.at.Max() * style.size;
        SDL_Color tint = impl_->ToVertexColor(color.WithAlpha(color.a * alpha));
        Vec2 u = letter.from.Min(), v = letter.from.Max();
        impl_->Shape(letter.texture, std::array{Impl::Point{toPixels.Point({low.x, high.y}), u, tint},
                                                Impl::Point{toPixels.Point(high), {v.x, u.y}, tint},
                                                Impl::Point{toPixels.Point({high.x, low.y}), v, tint},
                                                Impl::Point{toPixels.Point(low), {u.x, v.y}, tint}});
    };
    // Outlines first: none covers its neighbour.
    if (style.outlineWidth > 0 && style.outline.a > 0) {
        if (style.outlineDrop != 0)
            for (const auto& glyph : glyphs)
                draw(glyph, style.outlineWidth, style.outline, style.outlineDrop);
        for (const auto& glyph : glyphs) draw(glyph, style.outlineWidth, style.outline, 0);
    }
    for (const auto& glyph : glyphs)
        draw(glyph, 0, glyph.colored ? glyph.color.WithAlpha(glyph.color.a * style.color.a) : style.color, 0);
}

void Painter::Box(const Affine& place, const Rect& box, Color color) {
    if (!impl_ || color.a <= 0) return;
    const Letters::Letter& plain = impl_->letters.Plain();
    impl_->Piecewise(impl_->ToPixels(place), {box, plain.from}, {{plain.texture}, {1, 1}},
                     impl_->ToVertexColor(color), {});
}

void Painter::Line(const Affine& place, Vec2 from, Vec2 to, float width, Color color) {
    if (!impl_ || color.a <= 0) return;
    Affine toPixels = impl_->ToPixels(place);
    float unit = toPixels.Direction({0, 1}).Length();
    Vec2 way = (to - from).Normalized();
    if (unit <= 0 || way == Vec2{}) return;
    Vec2 side{-way.y, way.x};
    // The rim fades over one pixel of the screen; a line thinner than that is fainter instead.
    float fade = 1 / unit, inner = std::max(width - fade, 0.0f) / 2, outer = inner + fade;
    SDL_Color full = impl_->ToVertexColor(color.WithAlpha(color.a * std::min(width / fade, 1.0f))),
              none = impl_->ToVertexColor(color.WithAlpha(0));
    auto strip = [&](float a, float b, SDL_Color colorA, SDL_Color colorB) {
        impl_->Plain(toPixels, std::array{from + side * a, to + side * a, to + side * b, from + side * b},
                     std::array{colorA, colorA, colorB, colorB});
    };
    strip(outer, inner, none, full);
    if (inner > 0) strip(inner, -inner, full, full);
    strip(-inner, -outer, full, none);
}

void Painter::Area(const Affine& place, std::span<const Corner, 4> corners, const Sprite& sprite,
                   float light) {
    if (!impl_) return;
    Affine toPixels = impl_->ToPixels(place);
    std::array<Impl::Point, 4> points;
    const Letters::Letter& plain = impl_->letters.Plain();
    for (size_t i = 0; i < 4; ++i)
        points[i] = {toPixels.Point(corners[i].at), plain.from.position,
                     impl_->ToVertexColor(corners[i].color, light)};
    if (!sprite || sprite->texture < 0) return impl_->Shape(plain.texture, points);
    const PageTexture& page = impl_->textures.Page(sprite->texture, TextureKind::Colored);
    for (size_t i = 0; i < 4; ++i) {
        Vec2 from =
            sprite->pixels.position + Vec2{corners[i].from.x, 1 - corners[i].from.y} * sprite->pixels.size;
        points[i].uv = {from.x / page.size.x, from.y / page.size.y};
    }
    impl_->Shape(page.copies[0], points);
}

void Painter::PushClip(const Rect& screen) {
    if (!impl_) return;
    Vec2 low = impl_->window.ToPixel({screen.Min().x, screen.Max().y});
    Vec2 high = impl_->window.ToPixel({screen.Max().x, screen.Min().y});
    impl_->SetClip(Overlap({low, high - low}, impl_->Clip()));
}

void Painter::PopClip() {
    if (impl_) impl_->SetClip(std::nullopt);
}

Task<> Painter::PicturesAreRead() {
    do co_await NextFrame();
    while (impl_ && impl_->textures.IsWaiting());
}

void Painter::BeginFrame() {
    if (!impl_) return;
    if (impl_->isDrawn && App::Current().Options().mode == ShowMode::Window)
        SDL_RenderPresent(impl_->renderer);
    impl_->isDrawn = false;
    impl_->textures.TakeRead();
}

void Painter::BeginPicture() {
    if (!impl_) return;
    impl_->letters.Tidy();
    SDL_SetRenderDrawColor(impl_->renderer, 0x17, 0x11, 0x2E, 0xFF);
    SDL_RenderClear(impl_->renderer);
}

void Painter::EndPicture() {
    if (!impl_) return;
    impl_->Flush();
    while (!impl_->clips.empty()) PopClip();
    impl_->isDrawn = true;
}

bool Painter::SavePicture(const std::filesystem::path& file) {
    if (!impl_) return false;
    if (!impl_->isDrawn) App::Current().Draw();
    Vec2 size = impl_->window.PixelSize();
    SDL_Surface* shot = SDL_CreateRGBSurfaceWithFormat(0, static_cast<int>(size.x), static_cast<int>(size.y),
                                                       24, SDL_PIXELFORMAT_RGB24);
    bool saved =
        shot &&
        !SDL_RenderReadPixels(impl_->renderer, nullptr, shot->format->format, shot->pixels, shot->pitch) &&
        !IMG_SavePNG(shot, file.c_str());
    if (!saved) Log::Error("Painter", file.string() + ": the picture cannot be written: " + SDL_GetError());
    SDL_FreeSurface(shot);
    return saved;
}

Color Painter::ColorAt(Vec2 screen) {
    uint8_t parts[4]{};
    if (impl_) {
        if (!impl_->isDrawn) App::Current().Draw();
        Vec2 pixel = impl_->window.ToPixel(screen);
        SDL_Rect place{static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1};
        SDL_RenderReadPixels(impl_->renderer, &place, SDL_PIXELFORMAT_RGBA32, parts, 4);
    }
    return {parts[0] / 255.0f, parts[1] / 255.0f, parts[2] / 255.0f, 1};
}

}  // namespace engine
