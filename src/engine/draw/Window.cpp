#include "engine/draw/Window.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <array>
#include <csignal>
#include <string_view>
#include <utility>

#include "engine/core/Log.h"
#include "engine/settings/StoredSettings.h"

namespace engine {

namespace {

constexpr Vec2 Reference{1920, 1080}, SmallWindow{1280, 720};

constexpr const char *Width = "window_width", *Height = "window_height", *Filling = "window_filling";
constexpr Uint32 Fills = SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN_DESKTOP;

// As the player left it, where that fits today's display; otherwise two thirds of the display.
Vec2 WindowSize() {
    SDL_Rect room{};
    if (SDL_GetDisplayUsableBounds(0, &room)) return SmallWindow;
    Vec2 display{static_cast<float>(room.w), static_cast<float>(room.h)};
    Vec2 last{StoredSettings::GetFloat(Width), StoredSettings::GetFloat(Height)};
    if (last.x > 0 && last.y > 0 && last.x <= display.x && last.y <= display.y) return last;
    Vec2 fair = SmallWindow * std::max(std::min(display.x / Reference.x, display.y / Reference.y), 1.0f);
    return {std::min(fair.x, display.x), std::min(fair.y, display.y)};
}

// SDL takes the other signals that end a program. The terminal or the session that runs this one may close,
// unless it was started to outlive them.
void EndWithTheTerminal() {
    struct sigaction present{};
    if (sigaction(SIGHUP, nullptr, &present) == 0 && present.sa_handler == SIG_DFL)
        std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
}

// An X server that goes, as when the player logs out of the desktop, ends the program within whatever call it
// is in.
void QuitWithTheDisplay() {
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return;
    using Handler = int (*)(void* display);
    auto setHandler = reinterpret_cast<Handler (*)(Handler)>(
        SDL_LoadFunction(SDL_LoadObject("libX11.so.6"), "XSetIOErrorHandler"));
    if (setHandler) setHandler([](void*) { return App::Current().Quit(), 0; });
}

bool IsForFullScreen(const SDL_KeyboardEvent& key) {
    return key.keysym.sym == SDLK_F11 || (key.keysym.sym == SDLK_RETURN && key.keysym.mod & KMOD_ALT);
}

}  // namespace

Window::Window() {
    const AppOptions& options = App::Current().Options();
    pixels_ = {static_cast<float>(options.width), static_cast<float>(options.height)};
    if (options.mode == ShowMode::Headless) return;
    if (std::string failure = Open(options); !failure.empty()) Log::Error("Window", failure);
}

std::string Window::Open(const AppOptions& options) {
    bool offscreen = options.mode == ShowMode::Offscreen;
    if (offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    // The click that brings the player back is meant for what it hits.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) return std::string("there is no display: ") + SDL_GetError();
    // Without a display SDL falls back to drivers that show nothing; only who names one himself wants that.
    static constexpr std::array<std::string_view, 3> Unseen{"offscreen", "dummy", "evdev"};
    if (!offscreen && !SDL_getenv("SDL_VIDEODRIVER") &&
        std::ranges::find(Unseen, SDL_GetCurrentVideoDriver()) != Unseen.end())
        return "there is no display to open a window on";

    EndWithTheTerminal();
    QuitWithTheDisplay();

    Uint32 filling = 0;
    if (options.width == 0) {
        pixels_ = opened_ = WindowSize();
        filling = static_cast<Uint32>(StoredSettings::GetInt(Filling)) & Fills;
    }
    window_ = SDL_CreateWindow("달무리 마녀", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                               static_cast<int>(pixels_.x), static_cast<int>(pixels_.y),
                               offscreen ? 0 : SDL_WINDOW_RESIZABLE | filling);
    if (window_) renderer_ = SDL_CreateRenderer(window_, -1, offscreen ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (!renderer_) return std::string("the game cannot be drawn here: ") + SDL_GetError();
    if (!offscreen) SDL_SetWindowMinimumSize(window_, 640, 360);
    return {};
}

Window::~Window() {
    if (renderer_) SDL_DestroyRenderer(renderer_);
    if (window_) SDL_DestroyWindow(window_);
    if (App::Current().Options().mode != ShowMode::Headless) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Quit() {
    if (!window_ || App::Current().Options().width != 0) return;
    Uint32 filling = SDL_GetWindowFlags(window_) & Fills;
    StoredSettings::SetInt(Filling, static_cast<int>(filling));
    int width = 0, height = 0;
    SDL_GetWindowSize(window_, &width, &height);
    Vec2 size{static_cast<float>(width), static_cast<float>(height)};
    if (!filling && size != opened_) {  // else the size that was left on a larger display stays
        StoredSettings::SetFloat(Width, size.x);
        StoredSettings::SetFloat(Height, size.y);
    }
    StoredSettings::Flush();
}

void Window::SetTitle(const std::string& title) {
    if (window_) SDL_SetWindowTitle(window_, title.c_str());
}
void Window::SetIcon(const std::filesystem::path& picture) {
    if (!window_) return;
    SDL_Surface* icon = IMG_Load(picture.c_str());
    if (!icon) Log::Warn("Window", picture.string() + ": " + SDL_GetError());
    if (icon) SDL_SetWindowIcon(window_, icon);
    SDL_FreeSurface(icon);
}
void Window::SetMouse(MouseShape shape) {
    if (!window_ || shape == mouse_) return;
    mouse_ = shape;
    SDL_Cursor* cursor = SDL_CreateSystemCursor(shape == MouseShape::Hand    ? SDL_SYSTEM_CURSOR_HAND
                                                : shape == MouseShape::Caret ? SDL_SYSTEM_CURSOR_IBEAM
                                                                             : SDL_SYSTEM_CURSOR_ARROW);
    SDL_SetCursor(cursor);
    SDL_FreeCursor(std::exchange(cursor_, cursor));
}

float Window::PixelsPerUnit() const {
    return std::max(std::min(pixels_.x / Reference.x, pixels_.y / Reference.y), 0.01f);
}

Vec2 Window::ToScreen(Vec2 pixel) const {
    return Vec2{pixel.x - pixels_.x / 2, pixels_.y / 2 - pixel.y} / PixelsPerUnit();
}

Vec2 Window::ToPixel(Vec2 screen) const {
    return Vec2{pixels_.x / 2, pixels_.y / 2} + Vec2{screen.x, -screen.y} * PixelsPerUnit();
}

void Window::BeginFrame() {
    if (!renderer_) return;
    SDL_Event event;
    while (SDL_PollEvent(&event)) Hear(event);
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer_, &width, &height);
    if (width > 0 && height > 0) pixels_ = {static_cast<float>(width), static_cast<float>(height)};
}

void Window::Wait(double seconds) {
    SDL_Event event;
    if (renderer_ && SDL_WaitEventTimeout(&event, static_cast<int>(seconds * 1000))) Hear(event);
}

void Window::Hear(const SDL_Event& event) {
    if (event.type == SDL_QUIT) App::Current().RequestQuit();
    if (event.type == SDL_WINDOWEVENT && App::Current().Options().mode == ShowMode::Window) {
        switch (event.window.event) {
            case SDL_WINDOWEVENT_MINIMIZED:
            case SDL_WINDOWEVENT_HIDDEN: SetAway(true); break;
            case SDL_WINDOWEVENT_SHOWN:
            case SDL_WINDOWEVENT_RESTORED:
            case SDL_WINDOWEVENT_FOCUS_GAINED: SetAway(false); break;
            default: break;
        }
    }
    if (event.type == SDL_KEYDOWN && IsForFullScreen(event.key)) {
        if (!event.key.repeat) SwitchFullScreen();
        return;  // no text field shall take it for the end of a line
    }
    for (size_t i = 0; i < listeners_.size(); ++i) listeners_[i](event);
}

void Window::SwitchFullScreen() {
    bool isFull = SDL_GetWindowFlags(window_) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(window_, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::SetAway(bool away) {
    if (away_ == away) return;
    away_ = away;
    App::Current().Pause(away);
}

}  // namespace engine
