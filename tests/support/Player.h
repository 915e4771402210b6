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
    // Writes everything to a store and loads it with new managers, as the next start does.
    void Restart();

private:
    void Load();

    std::map<Kazven::EDataType, engine::ValueMap> stored;
    engine::Value account;
};
