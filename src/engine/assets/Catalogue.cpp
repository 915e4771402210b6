#include "engine/assets/Catalogue.h"

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/routines/Waits.h"

namespace engine {

Catalogue::Catalogue() : content_(App::Current().Options().content) {
    if (auto manifest = content_.empty() ? std::nullopt : ReadFile(content_ / "manifest.json")) {
        std::string error;
        auto json = ParseJson(*manifest, &error);
        if (!json) Log::Error("Catalogue", "the manifest is broken: " + error);
        if (json)
            for (const auto& [address, entry] : (*json)["assets"].GetMap())
                assets_[address] = {entry["file"].GetText(), entry["kind"].GetText(),
                                    entry["label"].GetText(), entry["size"].AsLong(), entry};
    } else if (!content_.empty()) {
        Log::Error("Catalogue", "there is no built content in " + content_.string());
    }
}

const AssetInfo* Catalogue::Find(std::string_view address) const {
    auto found = assets_.find(address);
    return found == assets_.end() ? nullptr : &found->second;
}

std::vector<std::string> Catalogue::Addresses(std::string_view kind) const {
    std::vector<std::string> addresses;
    for (const auto& [address, asset] : assets_)
        if (asset.kind == kind) addresses.push_back(address);
    return addresses;
}

std::vector<std::string> Catalogue::AddressesOfLabel(std::string_view label) const {
    std::vector<std::string> addresses;
    for (const auto& [address, asset] : assets_)
        if (asset.label == label) addresses.push_back(address);
    return addresses;
}

std::filesystem::path Catalogue::FileOf(std::string_view address) const {
    const AssetInfo* asset = Find(address);
    return asset && !asset->file.empty() ? content_ / asset->file : std::filesystem::path();
}

AssetText Catalogue::Read(std::string_view address) {
    if (auto put = put_.find(address); put != put_.end()) return put->second;
    const AssetInfo* asset = Find(address);
    auto bytes = asset ? ReadFile(content_ / asset->file) : std::nullopt;
    if (bytes) return std::make_shared<const std::string>(std::move(*bytes));
    Log::Error("Catalogue",
               (asset ? "cannot read " : "there is no asset ") + ("'" + std::string(address) + "'"));
    return nullptr;
}

AssetText Catalogue::LoadNow(std::string_view address) {
    Loaded& loaded = loaded_[std::string(address)];
    if (!loaded.text) loaded.text = Read(address);
    AssetText text = loaded.text;
    if (text)
        ++loaded.holds;
    else
        loaded_.erase(std::string(address));
    return text;
}

Task<AssetText> Catalogue::Load(std::string address) {
    co_await NextFrame();
    co_return LoadNow(address);
}

void Catalogue::Release(std::string_view address) {
    auto loaded = loaded_.find(address);
    if (loaded != loaded_.end() && --loaded->second.holds <= 0) loaded_.erase(loaded);
}

void Catalogue::Put(std::string address, std::string text, std::string kind) {
    loaded_.erase(address);
    assets_[address].kind = std::move(kind);
    put_[std::move(address)] = std::make_shared<const std::string>(std::move(text));
}

bool Catalogue::IsHere(const AssetInfo& asset) const {
    std::error_code unreadable;
    return asset.file.empty() || std::filesystem::exists(content_ / asset.file, unreadable);
}

int64_t Catalogue::MissingSize(std::string_view label) const {
    int64_t size = 0;
    for (const auto& [address, asset] : assets_)
        if (asset.label == label && !IsHere(asset)) size += asset.size;
    return size;
}

Task<bool> Catalogue::Fetch(std::string label, std::function<void(float)> progress) {
    const int64_t total = MissingSize(label);
    int64_t done = 0;
    bool complete = true;
    std::vector<std::string> missing;
    for (const auto& [address, asset] : assets_)
        if (asset.label == label && !IsHere(asset)) missing.push_back(address);
    for (const std::string& address : missing) {
        const AssetInfo& asset = assets_[address];
        bool delivered = false;
        if (Deliver) {
            Task<bool> delivery = Deliver(asset, content_ / asset.file);
            delivered = co_await delivery;
        }
        if (delivered)
            done += asset.size;
        else
            Log::Error("Catalogue", "cannot fetch '" + address + "'");
        complete &= delivered;
        progress(static_cast<float>(done) / static_cast<float>(total));
    }
    progress(1);
    co_return complete;
}

}  // namespace engine
