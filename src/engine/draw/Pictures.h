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

struct AssetInfo;

// Knows every picture of the built content by its address, and the files that their pixels lie in.
class Pictures final : public Service {
public:
    // Nothing, and no line in the log, when there is no such picture.
    Sprite Find(std::string_view address);
    void TellMiss(std::string_view address);  // once
    const std::filesystem::path& PageFile(int page) const { return pages_[static_cast<size_t>(page)].file; }
    std::vector<int> AllPages();
    // Of those known so far with a label of the catalogue.
    std::vector<int> PagesOf(std::string_view label) const;
    // Those of which a picture was found for the first time since the last call: they will be shown soon.
    std::vector<int> TakeFound() { return std::exchange(found_, {}); }

private:
    Sprite Look(std::string_view address);
    bool ReadAtlas(const std::string& address);
    Sprite ReadSingle(const std::string& address);
    int AddPage(std::filesystem::path file, const AssetInfo& asset);

    struct Page {
        std::filesystem::path file;
        std::string label;
        bool isFound = false;
    };
    std::vector<Page> pages_;
    std::vector<int> found_;
    std::map<std::string, Sprite, std::less<>> known_;
    std::set<std::string, std::less<>> atlases_;  // that have been read
    std::set<std::string, std::less<>> told_;     // misses
};

}  // namespace engine
