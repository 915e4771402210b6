#include "app/CommandLine.h"

#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>

#include "engine/data/Value.h"

namespace Kazven {

namespace {

// The player's own folder for what programs keep.
std::filesystem::path DefaultDataFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return std::filesystem::path(data) / "witch";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home && *home ? home : ".") / ".local/share/witch";
}

// The content lies beside the folder that the program was built in, or beside the program.
std::filesystem::path ContentFolder() {
    std::error_code failed;
    auto folder = std::filesystem::read_symlink("/proc/self/exe", failed).parent_path();
    for (const auto& candidate : {folder.parent_path() / "content", folder / "content"})
        if (std::filesystem::exists(candidate / "manifest.json", failed)) return candidate;
    return {};
}

// A number of at least `least`; false when the text is none.
bool ReadNumber(const std::string& text, double least, double& number) {
    char* end = nullptr;
    number = std::strtod(text.c_str(), &end);
    return !text.empty() && !*end && number >= least;
}

}  // namespace

const char* const CommandLine::Help =
    R"(Opens the game. F11 and Alt+Enter switch between its window and the full screen.

  --data DIR             keep everything that outlives a run in DIR
  --size WxH             size of the window in pixels (as it was left; without a window 1920x1080)
  --offscreen            draw without a window, for pictures
  --headless             draw nothing and run as fast as possible
  --seconds N            end after N seconds of game time (without a window: after script and pictures)
  --picture FILE@N       write a PNG after N seconds of game time (may be repeated)
  --script FILE          do what the file says: taps, texts, waits, pictures
  --seed N               the same chance in every run
  --language KOR|ENG|JA|ZH_CH|ZH_TW
  --help                 show this text

A script has one step a line:

)";

CommandLine CommandLine::Read(const std::vector<std::string>& arguments) {
    CommandLine line;
    line.app.mode = engine::ShowMode::Window;
    line.app.data = DefaultDataFolder();
    line.app.content = ContentFolder();
    line.app.width = 0;

    double number = 0;
    // Each option takes the argument after it and tells whether it makes sense.
    const std::map<std::string, std::function<bool(const std::string&)>> withValue{
        {"--data", [&](const std::string& value) { return line.app.data = value, !value.empty(); }},
        {"--size",
         [&](const std::string& value) {
             char rest = 0;
             return std::sscanf(value.c_str(), "%dx%d%c", &line.app.width, &line.app.height, &rest) == 2 &&
                    line.app.width > 0 && line.app.height > 0 && line.app.width <= 16384 &&
                    line.app.height <= 16384;
         }},
        {"--seconds", [&](const std::string& value) { return ReadNumber(value, 0, line.seconds); }},
        {"--picture",
         [&](const std::string& value) {
             size_t at = value.rfind('@');
             if (at == 0 || at == std::string::npos || !ReadNumber(value.substr(at + 1), 0, number))
                 return false;
             line.pictures.push_back({value.substr(0, at), number});
             return true;
         }},
        {"--script", [&](const std::string& value) { return line.script = value, !value.empty(); }},
        {"--seed",
         [&](const std::string& value) {
             engine::Value seed(value);
             line.app.seed = static_cast<uint64_t>(seed.AsLong());
             return seed.AsLong() > 0;
         }},
        {"--language",
         [&](const std::string& value) {
             line.language = engine::EnumValue<ESelectLanguage>(value);
             return line.language.has_value();
         }},
    };

    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        if (option == "--help") {
            line.help = true;
        } else if (option == "--offscreen") {
            line.app.mode = engine::ShowMode::Offscreen;
        } else if (option == "--headless") {
            line.app.mode = engine::ShowMode::Headless;
        } else if (auto found = withValue.find(option); found == withValue.end()) {
            line.error = "there is no option " + option;
        } else if (i + 1 == arguments.size()) {
            line.error = option + " needs a value";
        } else if (!found->second(arguments[++i])) {
            line.error = option + " cannot be " + arguments[i];
        }
        if (!line.error.empty()) return line;
    }
    for (const Picture& picture : line.pictures) {
        if (line.app.mode == engine::ShowMode::Headless)
            line.error = "--headless draws nothing for --picture " + picture.file.string();
        else if (line.seconds > 0 && picture.at > line.seconds)
            line.error = "--seconds ends the game before --picture " + picture.file.string();
    }
    if (line.app.width == 0 && line.app.mode != engine::ShowMode::Window) {
        line.app.width = 1920;
        line.app.height = 1080;
    }
    return line;
}

}  // namespace Kazven
