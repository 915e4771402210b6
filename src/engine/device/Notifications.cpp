#include "engine/device/Notifications.h"

#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <chrono>

#include "engine/core/App.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/crypto/Guid.h"
#include "engine/data/Value.h"

extern char** environ;

namespace engine {

namespace {

// Each message is a file. A small shell waits for its time in the background and shows it if the file is
// still there, so that taking it back means deleting the file, whoever scheduled it.
constexpr const char* WaitingScript = R"sh((
    while [ -e "$1" ] && [ "$(date +%s)" -lt "$2" ]; do sleep 15; done
    rm "$1" && notify-send -- "$3" "$4"
) </dev/null >/dev/null 2>&1 &)sh";

std::filesystem::path Folder() { return App::Current().Options().data / "notifications"; }

void StartWaiting(const std::filesystem::path& file, const Notifications::Scheduled& message) {
    std::string path = file.string(), time = std::to_string(message.time), title = message.title,
                text = message.text;
    std::string shell = "sh", option = "-c", script = WaitingScript, name = "notification";
    char* arguments[]{shell.data(), option.data(), script.data(), name.data(), path.data(),
                      time.data(),  title.data(),  text.data(),   nullptr};
    posix_spawnattr_t own;
    posix_spawnattr_init(&own);
    posix_spawnattr_setflags(&own, POSIX_SPAWN_SETSID);  // outlives the game's terminal
    pid_t child = 0;
    int error = posix_spawn(&child, "/bin/sh", nullptr, &own, arguments, environ);
    posix_spawnattr_destroy(&own);
    if (error)
        Log::Warn("Notifications", "a message cannot be scheduled");
    else
        waitpid(child, nullptr, 0);  // it leaves the waiting to its background and ends at once
}

}  // namespace

namespace Notifications {

void Schedule(double secondsFromNow, const std::string& title, const std::string& text) {
    using namespace std::chrono;
    int64_t now = duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
    Scheduled message{now + static_cast<int64_t>(std::max(secondsFromNow, 0.0)), title, text};
    auto file = Folder() / (Guid::Make().Text() + ".json");
    Value json = ValueMap{{"time", message.time}, {"title", title}, {"text", text}};
    if (!WriteFileSafely(file, WriteJson(json))) return;
    if (App::Current().Options().mode == ShowMode::Window) StartWaiting(file, message);
}

void CancelAll() {
    std::error_code error;
    std::filesystem::remove_all(Folder(), error);
}

std::vector<Scheduled> All() {
    std::vector<Scheduled> all;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(Folder(), error))
        if (auto text = ReadFile(entry.path()))
            if (auto json = ParseJson(*text))
                all.push_back(
                    {(*json)["time"].AsLong(), (*json)["title"].GetText(), (*json)["text"].GetText()});
    std::ranges::sort(all, {}, &Scheduled::time);
    return all;
}

}  // namespace Notifications

}  // namespace engine
