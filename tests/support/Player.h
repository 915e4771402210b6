#pragma once

#include "data/framework/KazvenData.h"
#include "engine/data/DateTime.h"
#include "support/World.h"

#include <map>
#include <string>

using Tables = std::map<std::string, std::string>;  // CSV texts by name

// A new player of the shipped game, headless, with all data loaded and nothing saved yet.
class Player : public World {
public:
    // `tables` replaces shipped ones by name.
    explicit Player(const Tables& tables = {});

    // Sets the server clock: "2026-12-22 12:00:00".
    static void SetClock(const std::string& time);

    // What a save would write and delete, as "kind/key", and forgets it.
    std::vector<std::string> TakeMarks();
    // Writes everything to a store and loads it with new managers, as the next start does.
    void Restart();

private:
    void Load();

    std::map<Kazven::EDataType, engine::ValueMap> stored;
    engine::Value account;
};
