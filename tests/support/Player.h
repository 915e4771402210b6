#pragma once

#include <map>
#include <string>

#include "data/framework/KazvenData.h"
#include "engine/data/DateTime.h"
#include "support/World.h"

using Tables = std::map<std::string, std::string>;  // CSV texts by name

// A new player of the shipped game, headless, with all data loaded and nothing saved yet.
class Player : public World {
public:
    // `tables` replaces shipped ones by name. `content`: built content, for tests that need more than tables.
    explicit Player(const Tables& tables = {}, const std::filesystem::path& content = {});

    // What a save would write and delete, as "kind/key", and forgets it.
    std::vector<std::string> TakeMarks();
    // Saves, and loads everything with new managers, as the next start does.
    void Restart();

private:
    void SignIn();
    void Load();
    // Runs a step of start-up while the clock stands still.
    template <class T>
    T Finish(engine::Task<T> step) {
        step.Start();
        for (int frame = 0; frame < 1000 && !step.IsDone(); ++frame) Frame(0);
        return step.IsDone() ? step.Result() : T();
    }
};
