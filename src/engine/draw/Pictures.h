#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/App.h"
#include "engine/draw/Sprite.h"

namespace engine {

// Knows every picture of the built content by its address, and the files that their pixels lie in.
class Pictures final : public Service {
public:
    // Nothing, and no line in the log, when there is no such picture.
    Sprite Find(std::string_view address);
    void TellMiss(std::string_view address);  // once
    const std::filesystem::path& PageFile(int page) const { return pages_[static_cast<size_t>(page)]; }
    // The pages of all atlases, by their numbers.
    std::vector<std::pair<int, std::filesystem::path>> AtlasPages();

private:
    bool ReadAtlas(const std::string& address);
    Sprite ReadSingle(const std::string& address);
    int AddPage(std::filesystem::path file);

    std::vector<std::filesystem::path> pages_;
    std::map<std::string, Sprite, std::less<>> known_;
    std::set<std::string, std::less<>> atlases_;  // that have been read
    std::set<std::string, std::less<>> told_;     // misses
};

}  // namespace engine
