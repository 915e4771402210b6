#include <algorithm>
#include <iostream>

#include "app/CommandLine.h"
#include "data/profile/SettingData.h"
#include "engine/assets/Catalogue.h"
#include "engine/core/Files.h"
#include "engine/core/Time.h"
#include "engine/data/Texts.h"
#include "engine/device/Device.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "engine/input/Script.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "local/LocalServices.h"
#include "local/time/FramePace.h"
#include "startup/SceneLogo.h"

using namespace Kazven;

namespace {

constexpr double Frame = 1.0 / 60;   // seconds; the length of every frame where no player watches
constexpr double LongestWait = 0.5;  // seconds between two looks at a game that was put aside

void UseLanguage(ESelectLanguage language) {
    const std::string& name = engine::EnumName(language);
    engine::Get<engine::Device>().Language = Data::SettingData::CodeOf(language);
    Data::SettingData::Set(Data::PrefsKey::Language, name);  // else the player's last choice would win
    engine::Texts::SetLanguage(name);
}

// Of the first frame that shows at that time or later.
engine::Task<bool> TakePicture(CommandLine::Picture picture) {
    co_await engine::Until([at = picture.at] { return engine::Time::SinceStart() >= at; });
    co_await engine::EndOfFrame();
    co_return engine::Get<engine::Painter>().SavePicture(picture.file);
}

int Run(const CommandLine& line) {
    engine::App app(line.app);
    bool watched = line.app.mode == engine::ShowMode::Window;
    auto& window = app.Get<engine::Window>();
    if (line.app.mode != engine::ShowMode::Headless && !window.IsOpen()) {
        if (watched)
            std::cerr << "Without a window, ./play --offscreen --picture first.png@14 shows how the "
                         "game begins, and ./play --headless --script FILE plays it.\n";
        return 1;
    }
    window.SetIcon(app.Get<engine::Catalogue>().FileOf("icon"));
    if (line.language) UseLanguage(*line.language);
    OpenLocalServices();
    DefineScenes();
    engine::Scenes::Load("SceneLogo");

    engine::Task<> script;
    if (!line.script.empty()) script = engine::RunScript(line.script).Start();

    std::vector<engine::Task<bool>> pictures;
    for (const auto& picture : line.pictures) pictures.push_back(TakePicture(picture).Start());
    FramePace pace;
    while (!app.QuitRequested()) {
        if (window.IsAway()) {
            window.Wait(LongestWait);
            pace.Begin();
            continue;
        }
        if (watched)
            pace.Step();
        else
            app.Step(Frame);

        if (script.HasFailed()) script.Result();  // throws what went wrong
        bool isThrough = (script.IsValid() || !pictures.empty()) && script.IsDone() &&
                         std::ranges::all_of(pictures, &engine::Task<bool>::IsDone);
        if (line.seconds > 0 ? engine::Time::SinceStart() >= line.seconds : isThrough && !watched)
            app.RequestQuit();
    }
    return std::ranges::all_of(pictures, [](const auto& taken) { return !taken.IsDone() || taken.Result(); })
               ? 0
               : 1;
}

}  // namespace

int main(int count, char** arguments) {
    CommandLine line = CommandLine::Read({arguments + 1, arguments + count});
    if (line.help) {
        std::cout << CommandLine::Help << engine::ScriptSteps;
        return 0;
    }
    if (!line.error.empty()) {
        std::cerr << line.error << "; --help tells what there is\n";
        return 2;
    }
    if (line.app.content.empty()) {
        std::cerr << "The content is not built; ./play builds it.\n";
        return 1;
    }
    try {
        std::filesystem::create_directories(line.app.data);
        // Two games on one folder would save over each other.
        engine::FolderLock folder(line.app.data);
        if (!folder.IsHeld()) {
            std::cerr << "The game is open already with " << line.app.data.string()
                      << "; --data names another folder.\n";
            return 1;
        }
        return Run(line);
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 1;
    }
}
