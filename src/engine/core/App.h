#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

enum class ShowMode {
    Window,     // in a window, with sound
    Offscreen,  // drawn without a window, for pictures
    Headless,   // not drawn; time is stepped by the caller as fast as it can
};

struct AppOptions {
    ShowMode mode = ShowMode::Headless;
    int width = 1920, height = 1080;  // 0: a window as large as the player left it
    std::filesystem::path data;       // everything that outlives a run
    std::filesystem::path content;    // built content; empty: none
    uint64_t seed = 0;                // 0: a different run each time
};

// A part of the engine that lives as long as the program: drawing, input, bodies, sound … It is made when it
// is first asked for and takes part in every frame.
class Service {
public:
    Service() = default;
    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;
    virtual ~Service() = default;
    virtual void BeginFrame() {}               // input, answers of other threads
    virtual void FixedStep(float /*step*/) {}  // after the components' FixedUpdate
    virtual void Animate(float /*delta*/) {}   // after Update and the routines, before LateUpdate
    virtual void Draw() {}
    virtual void EndFrame() {}
    // The player leaves the program or comes back; after the components.
    virtual void Pause(bool /*paused*/) {}
    virtual void Quit() {}  // before anything is torn down
};

// The running program. Step drives everything; nothing else measures game time.
class App {
public:
    explicit App(AppOptions options);
    ~App();
    App(const App&) = delete;
    App& operator=(const App&) = delete;

    static App& Current();
    static bool IsRunning();  // an App exists

    const AppOptions& Options() const { return options_; }

    // One frame of that length in seconds.
    void Step(double seconds);
    // Runs frames of 1/60 s.
    void Run(double seconds);

    // Draws what shows now. In a window every frame is drawn; without one only those that a picture is taken
    // of.
    void Draw();

    // The player leaves the program or comes back: tells all components.
    void Pause(bool paused);
    // Asks to end after this frame. The quit hooks run once, before anything is torn down; from then on
    // nothing is created any more.
    void RequestQuit() { quitRequested_ = true; }
    bool QuitRequested() const { return quitRequested_; }
    void Quit();
    static bool IsQuitting();

    template <class S>
    S& Get() {
        static const size_t place = NewPlace();
        if (place < places_.size() && places_[place]) return static_cast<S&>(*places_[place]);
        auto made = std::make_unique<S>();
        S& service = *made;
        Add(place, std::move(made));
        return service;
    }

private:
    static size_t NewPlace();
    void Add(size_t place, std::unique_ptr<Service> service);
    void ForServices(const std::function<void(Service&)>& action);

    AppOptions options_;
    std::vector<std::unique_ptr<Service>> services_;  // in the order of their making
    std::vector<Service*> places_;                    // one for each class: they are asked for all the time
    bool quitRequested_ = false;
    bool quitDone_ = false;
};

// The service of the running program.
template <class S>
S& Get() {
    return App::Current().Get<S>();
}

// How other threads hand over their results: runs on the main thread at the begin of the next frame.
namespace MainThread {
void Post(std::function<void()> action);
// Runs what has been posted now, for hooks that wait while no frame follows.
void Drain();
}  // namespace MainThread

}  // namespace engine
