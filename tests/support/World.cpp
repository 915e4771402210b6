#include "support/World.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/assets/Catalogue.h"
#include "engine/ui/Finger.h"
#include "foundation/ServerClock.h"

namespace {

std::filesystem::path MakeFolder() {
    std::string pattern = (std::filesystem::temp_directory_path() / "witch-test-XXXXXX").string();
    return mkdtemp(pattern.data());
}

}  // namespace

World::World(const std::filesystem::path& content)
    : Folder(MakeFolder()),
      listening([this](engine::LogLevel level, std::string_view source, std::string_view message) {
          if (level != engine::LogLevel::Error) return;
          Errors.push_back(std::string(source) + ": " + std::string(message));
          if (!expectErrors) ADD_FAILURE() << "unexpected error in the log: " << Errors.back();
      }) {
    engine::AppOptions options;
    options.data = Folder;
    options.content = content;
    options.seed = 1;
    app = std::make_unique<engine::App>(options);
}

World::~World() {
    app.reset();
    std::filesystem::remove_all(Folder);
}

void World::Table(const std::string& name, const std::string& csv) {
    engine::Get<engine::Catalogue>().Put(name, csv);
}

void World::SetClock(const std::string& now) {
    engine::Get<Kazven::ServerClock>().Set(engine::DateTime::Parse(now).value());
}

void World::Await(engine::Task<> task) {
    task.Start();
    for (int frames = 0; !task.IsDone() && frames < 10000; ++frames) Frame();
    if (!task.IsDone()) ADD_FAILURE() << "a task does not end";
    if (task.IsDone()) task.Result();
}

// The reason says what is in the way: no need to know where it was thrown.
void World::Play(engine::Task<> action) {
    try {
        Await(std::move(action));
    } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();
    }
}
void World::Tap(const std::string& path) { Play(engine::Finger::Tap(path)); }
void World::Drag(engine::Vec2 from, engine::Vec2 to, double seconds) {
    Play(engine::Finger::Drag(from, to, seconds));
}
void World::Type(const std::string& path, const std::string& text) { Play(engine::Finger::Type(path, text)); }
void World::Back() { Play(engine::Finger::Back()); }
