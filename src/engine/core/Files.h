#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The whole file; nothing when it cannot be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Replaces the file as a whole: whoever reads it, also after a crash at any moment, finds the old or the new
// text. Makes missing folders. False, and one log line, when it fails.
bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes, bool onlyForOwner = false);

}  // namespace engine
