#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/App.h"
#include "foundation/enums/ESelectLanguage.h"

namespace Kazven {

// What the command line asks for.
struct CommandLine {
    engine::AppOptions app;
    double seconds = 0;  // of game time; 0: until the player ends it, or script and pictures are through
    std::filesystem::path script;
    std::optional<ESelectLanguage> language;  // else the player's own

    struct Picture {
        std::filesystem::path file;
        double at = 0;  // game time in seconds
    };
    std::vector<Picture> pictures;

    bool help = false;
    std::string error;  // what is wrong; empty when all is well

    static CommandLine Read(const std::vector<std::string>& arguments);
    static const char* const Help;
};

}  // namespace Kazven
