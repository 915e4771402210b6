#include "engine/input/Script.h"

#include <fstream>
#include <functional>
#include <map>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Finger.h"

namespace engine {

const char* const ScriptSteps =
    R"(  tap UILogin/Guest        touch a widget: an object's name, then names below it
  type UILogin/Name Luna   write into a text field
  drag 960 800 960 300 0.5 pull from one place to another (pixels of a 1920x1080 picture) in so many seconds
  back                     press the back key
  wait 1.5                 let so many seconds of game time pass
  wait-for UIQuest 10      wait for an object to show, at most so many seconds (10)
  show Popup               put a template on the screen, above everything
  picture FILE             write a PNG of what shows
  # ...                    a note
)";

namespace {

constexpr double LongestSearch = 10;  // seconds until an object must have shown
constexpr int AboveEverything = 10000;

// A place in a picture of the reference size, counted from its upper left corner.
Vec2 FromPicture(Vec2 pixel) {
    constexpr Vec2 Middle{960, 540};
    return {pixel.x - Middle.x, Middle.y - pixel.y};
}

// The words of a line after its command.
class Words {
public:
    explicit Words(const std::string& text) : words_(text) {}

    std::string Word(const char* what) {
        std::string word;
        if (!(words_ >> word)) throw std::runtime_error(std::string("there is no ") + what);
        return word;
    }
    double Number(const char* what) {
        double number = 0;
        if (!(words_ >> number)) throw std::runtime_error(std::string("there is no ") + what);
        return number;
    }
    double NumberOr(double otherwise) {
        double number = 0;
        return words_ >> number ? number : otherwise;
    }
    std::string Rest() {
        std::string rest;
        std::getline(words_ >> std::ws, rest);
        return rest;
    }

private:
    std::istringstream words_;
};

Task<> WaitFor(std::string path, double seconds) {
    double end = Time::SinceStart() + seconds;
    while (!Finger::Find(path)) {
        if (Time::SinceStart() >= end) throw std::runtime_error(path + " does not show");
        co_await NextFrame();
    }
}

Task<> Wait(double seconds) { co_await Seconds(seconds); }

Task<> TakePicture(std::string file) {
    if (App::Current().Options().mode == ShowMode::Headless)
        throw std::runtime_error("a headless run draws nothing for " + file);
    co_await EndOfFrame();
    if (!Get<Painter>().SavePicture(file)) throw std::runtime_error(file + " cannot be written");
}

Task<> Show(std::string address) {
    const SceneObject* prototype = Templates::Find(address);
    if (!prototype) throw std::runtime_error("there is no template " + address);
    // The game goes on below, and may change its scene.
    SceneObject& screen = CreateObject("Shown");
    screen.KeepAcrossScenes();
    if (prototype->GetRect()) screen.AddComponent<Canvas>().SortingOrder = AboveEverything;
    // A screen that fails to start shows half of itself. Units are looked at without their battle.
    std::string failure;
    Log::Listening listening([&, inside = screen.Path() + "/"](LogLevel level, auto, std::string_view line) {
        if (level == LogLevel::Error && prototype->GetRect() && line.starts_with(inside)) failure = line;
    });
    Instantiate(*prototype, &screen).Name = address;
    co_await NextFrame();
    if (!failure.empty()) throw std::runtime_error(failure);
}

Task<> Drag(Words& words) {
    Vec2 places[2];
    for (Vec2& place : places) {
        float x = static_cast<float>(words.Number("place"));
        place = FromPicture({x, static_cast<float>(words.Number("place"))});
    }
    return Finger::Drag(places[0], places[1], words.NumberOr(0.3));
}

Task<> Type(Words& words) {
    std::string path = words.Word("path");
    return Finger::Type(path, words.Rest());
}

Task<> Do(const std::string& command, Words words) {
    static const std::map<std::string, std::function<Task<>(Words&)>> Commands{
        {"tap", [](Words& words) { return Finger::Tap(words.Rest()); }},
        {"type", Type},
        {"drag", Drag},
        {"back", [](Words&) { return Finger::Back(); }},
        {"wait", [](Words& words) { return Wait(words.Number("time")); }},
        {"wait-for",
         [](Words& words) {
             std::string path = words.Word("path");
             return WaitFor(path, words.NumberOr(LongestSearch));
         }},
        {"show", [](Words& words) { return Show(words.Rest()); }},
        {"picture", [](Words& words) { return TakePicture(words.Rest()); }},
    };
    auto found = Commands.find(command);
    if (found == Commands.end()) throw std::runtime_error("there is no step " + command);
    return found->second(words);
}

}  // namespace

Task<> RunScript(std::filesystem::path file) {
    std::ifstream text(file);
    if (!text) throw std::runtime_error(file.string() + ": cannot be read");
    std::string line;
    for (int number = 1; std::getline(text, line); ++number) {
        std::istringstream start(line);
        std::string command, rest;
        if (!(start >> command) || command.starts_with('#')) continue;
        std::getline(start, rest);
        std::string failure;
        try {
            Task<> step = Do(command, Words(rest));
            co_await step;
        } catch (const std::exception& error) {
            failure = error.what();
        }
        if (!failure.empty())
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + failure);
    }
}

}  // namespace engine
