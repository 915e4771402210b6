#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/DateTime.h"
#include "engine/objects/Scenes.h"

// A headless world for one test: its own data folder, time stepped by hand. An error in the log that the test
// did not expect fails it.
class World {
public:
    // `content`: built content, for tests of what the game ships.
    explicit World(const std::filesystem::path& content = {});
    ~World();

    void Run(double seconds) { app->Run(seconds); }
    void Frame(double seconds = 1.0 / 60) { app->Step(seconds); }

    // A game-data table: "id,type\n600001,Currency". Replaces one of that name.
    void Table(const std::string& name, const std::string& csv);
    // Sets the game's clock: "2026-01-05" or "2026-01-05 10:30:00". It runs on with the frames.
    static void SetClock(const std::string& now);

    // Runs a task to its end, frame by frame. Its failure is the test's.
    void Await(engine::Task<> task);

    // What a player's finger does. A widget that does not show, or lies below something else, fails the test.
    void Tap(const std::string& path);                                    // "UILogin/Guest"
    void Drag(engine::Vec2 from, engine::Vec2 to, double seconds = 0.3);  // screen units
    void Type(const std::string& path, const std::string& text);
    void Back();

    // From here on errors are collected instead of failing the test.
    void ExpectErrors() { expectErrors = true; }

    std::vector<std::string> Errors;  // "source: message"
    std::filesystem::path Folder;     // removed at the end
    std::unique_ptr<engine::App> app;

private:
    void Play(engine::Task<> action);

    bool expectErrors = false;
    engine::Log::Listening listening;
};
