#pragma once

#include <filesystem>

#include "engine/routines/Task.h"

namespace engine {

// Plays a file of steps like a player would, one step a line. Fails with file, line and reason at the first
// step that cannot be done.
Task<> RunScript(std::filesystem::path file);

// What the steps are, for the help of programs.
extern const char* const ScriptSteps;

}  // namespace engine
