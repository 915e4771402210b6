#pragma once

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/objects/Scenes.h"

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

// A headless world for one test: its own data folder, time stepped by hand. An error in the log that the test did not
// expect fails it.
class World {
public:
    World();
    ~World();

    void Run(double seconds) { app->Run(seconds); }
    void Frame(double seconds = 1.0 / 60) { app->Step(seconds); }

    // From here on errors are collected instead of failing the test.
    void ExpectErrors() { expectErrors = true; }

    std::vector<std::string> Errors;  // "source: message"
    std::filesystem::path Folder;     // removed at the end
    std::unique_ptr<engine::App> app;

private:
    bool expectErrors = false;
    engine::Log::Listening listening;
};
