#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/App.h"
#include "engine/data/Value.h"
#include "engine/routines/Task.h"

namespace engine {

// What the built content says of one asset.
struct AssetInfo {
    std::string file;   // below the content folder
    std::string kind;   // "table", "json", "atlas", "sprite", "skeleton", "template", "sound" …
    std::string label;  // group by which assets are fetched
    int64_t size = 0;   // bytes
    Value details;      // the whole entry
};

using AssetText = std::shared_ptr<const std::string>;

// The list of everything the game can load, by address. An address is looked up, never joined to a path.
//
// Loading takes until the next frame, also when steps run faster than real time, so that a run gives the same
// result on any machine. What is loaded stays in memory until it has been released as often as it was loaded.
class Catalogue final : public Service {
public:
    Catalogue();

    const AssetInfo* Find(std::string_view address) const;
    std::vector<std::string> Addresses(std::string_view kind) const;
    std::vector<std::string> AddressesOfLabel(std::string_view label) const;
    // The asset's file; empty when there is no such asset.
    std::filesystem::path FileOf(std::string_view address) const;

    // The bytes of an asset. Nothing, and one log line, when it is missing.
    Task<AssetText> Load(std::string address);
    // The same at once, for what shows before anything else.
    AssetText LoadNow(std::string_view address);
    void Release(std::string_view address);

    // Puts an asset made in memory in place of the built one.
    void Put(std::string address, std::string text, std::string kind = "text");

    // --- content that does not come with the program

    // Brings the file of an asset and tells whether it could be had. Without a deliverer nothing can.
    std::function<Task<bool>(AssetInfo asset, std::filesystem::path file)> Deliver;
    // Bytes of the label's assets that are not on this machine.
    int64_t MissingSize(std::string_view label) const;
    // Fetches them and tells the share that is done, 0 to 1. False when something could not be had.
    Task<bool> Fetch(std::string label, std::function<void(float)> progress);

private:
    struct Loaded {
        AssetText text;
        int holds = 0;
    };
    AssetText Read(std::string_view address);
    bool IsHere(const AssetInfo& asset) const;

    std::filesystem::path content_;
    std::map<std::string, AssetInfo, std::less<>> assets_;
    std::map<std::string, Loaded, std::less<>> loaded_;
    std::map<std::string, AssetText, std::less<>> put_;
};

}  // namespace engine
