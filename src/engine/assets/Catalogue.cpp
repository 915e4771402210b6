#include "engine/assets/Catalogue.h"

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/routines/Waits.h"

namespace engine {

Catalogue::Catalogue() : content_(App::Current().Options().content) {
    if (const auto& data = App::Current().Options().data; !data.empty()) fetchedFile_ = data / "fetched.json";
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
    if (auto fetched = ReadFile(fetchedFile_))
        if (auto json = ParseJson(*fetched))
            for (const auto& [address, mark] : json->GetMap()) fetched_[address] = mark.GetText();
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

std::string Catalogue::MarkOf(const AssetInfo& asset) const {
    return asset.details["hash"].IsText() ? asset.details["hash"].GetText() : std::to_string(asset.size);
}

int64_t Catalogue::MissingSize(std::string_view label) const {
    int64_t size = 0;
    for (const auto& [address, asset] : assets_) {
        if (asset.label != label) continue;
        auto fetched = fetched_.find(address);
        if (fetched == fetched_.end() || fetched->second != MarkOf(asset)) size += asset.size;
    }
    return size;
}

Task<bool> Catalogue::Fetch(std::string label, std::function<void(float)> progress) {
    // Content lies on this machine: fetching makes sure that every file is there, at the pace of a good line.
    constexpr int64_t BytesPerFrame = 512 << 10;
    const int64_t total = MissingSize(label);
    int64_t done = 0, inFrame = 0;
    bool complete = true;
    for (const auto& [address, asset] : assets_) {
        if (asset.label != label) continue;
        std::string mark = MarkOf(asset);
        if (auto known = fetched_.find(address); known != fetched_.end() && known->second == mark) continue;
        std::error_code missing;
        if (!std::filesystem::exists(content_ / asset.file, missing)) {
            Log::Error("Catalogue", "cannot fetch '" + address + "'");
            complete = false;
            continue;
        }
        fetched_[address] = mark;
        done += asset.size;
        inFrame += asset.size;
        if (inFrame < BytesPerFrame) continue;
        inFrame = 0;
        progress(total > 0 ? static_cast<float>(done) / static_cast<float>(total) : 1);
        co_await NextFrame();
    }
    KeepFetched();
    progress(1);
    co_return complete;
}

void Catalogue::KeepFetched() const {
    if (fetchedFile_.empty()) return;
    ValueMap marks;
    for (const auto& [address, mark] : fetched_) marks.Set(address, mark);
    WriteFileSafely(fetchedFile_, WriteJson(marks));
}

}  // namespace engine
