#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/App.h"
#include "engine/math/Vec.h"

union SDL_Event;
struct SDL_Cursor;
struct SDL_Renderer;
struct SDL_Window;

namespace engine {

enum class MouseShape { Arrow, Hand, Caret };

// What the game is seen through: a window, a picture without one, or only its measures in headless runs.
//
// Screen units are reference pixels from the middle of the screen, y up. 1920 × 1080 of them always fit in; a
// wider or higher window shows more.
class Window final : public Service {
public:
    Window();
    ~Window() override;

    // False when there is no display to open a window on; the log says why.
    bool IsOpen() const { return renderer_ != nullptr; }

    void SetTitle(const std::string& title);
    void SetIcon(const std::filesystem::path& picture);

    void SetMouse(MouseShape shape);

    Vec2 PixelSize() const { return pixels_; }
    Vec2 ScreenSize() const { return pixels_ / PixelsPerUnit(); }
    float PixelsPerUnit() const;
    // Between pixels, counted from the upper left corner of the window, and screen units.
    Vec2 ToScreen(Vec2 pixel) const;
    Vec2 ToPixel(Vec2 screen) const;

    // The player has put the game aside: it is minimised or hidden, and stands still until it shows again. A
    // game that is seen plays on, also beside the window that the player works in.
    bool IsAway() const { return away_; }
    // Sleeps until the window system tells something, at most so long.
    void Wait(double seconds);

    // Hears what the window system tells, at the begin of a frame. For the input of the engine.
    void Listen(std::function<void(const SDL_Event&)> listener) { listeners_.push_back(std::move(listener)); }

    void BeginFrame() override;
    void Quit() override;

    SDL_Renderer* GetRenderer() const { return renderer_; }

private:
    std::string Open(const AppOptions& options);  // what went wrong; empty when all is well
    void Hear(const SDL_Event& event);
    void SetAway(bool away);
    void SwitchFullScreen();  // and back

    SDL_Window* window_ = nullptr;
    SDL_Renderer* renderer_ = nullptr;
    SDL_Cursor* cursor_ = nullptr;
    MouseShape mouse_ = MouseShape::Arrow;
    Vec2 pixels_;
    Vec2 opened_;  // its first size in this run
    bool away_ = false;
    std::vector<std::function<void(const SDL_Event&)>> listeners_;
};

}  // namespace engine
