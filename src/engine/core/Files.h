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

// From now on the content of the file, or the list of files in the folder, outlives a power cut. False when it
// fails.
bool Sync(const std::filesystem::path& path);

// Keeps a folder for one program at a time, until it ends in whatever way.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    // False while another program holds the folder.
    bool IsHeld() const { return held_; }

private:
    int folder_ = -1;
    bool held_ = true;
};

}  // namespace engine
