/*
 * Holds the settings as one map in memory, with a JSON file as its copy on disk. The file is read
 * when the service is made; the free functions at the end reach that service through File() and
 * work on the map. Setters and deletions just mark the map as changed, and a flush, a pause or the
 * end of the program writes it out whole.
 */
#include "engine/settings/StoredSettings.h"

#include "engine/core/App.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Value.h"

namespace engine {

namespace {

class SettingsFile final : public Service {
public:
    SettingsFile() {
        // Without a data folder path_ stays empty, and Flush then writes nothing.
        if (const auto& data = App::Current().Options().data; !data.empty()) path_ = data / "settings.json";
        auto text = ReadFile(path_);
        std::error_code failed;
        // A missing file is normal and passes quietly. One that exists but gives no text, or whose
        // presence cannot be checked, clears path_, so that no later flush replaces it with a
        // nearly empty map.
        if (!text && (std::filesystem::exists(path_, failed) || failed)) {
            Log::Error("Settings", "the disk fails to read the stored settings; they stay as they are");
            path_.clear();
        }
        if (!text) return;
        std::string error;
        if (auto json = ParseJson(*text, &error))
            values = json->GetMap();
        else
            Log::Error("Settings", "the stored settings cannot be read: " + error);
    }

    const Value& Get(std::string_view key) const {
        static const Value Absent;
        const Value* found = values.Find(std::string(key));
        return found ? *found : Absent;
    }
    void Set(std::string_view key, Value value) {
        // Storing an equal value leaves `changed` alone and so costs no write.
        if (Get(key) == value) return;
        values.Set(std::string(key), std::move(value));
        changed = true;
    }
    bool Flush() {
        if (!changed || path_.empty()) return true;
        // A failed write leaves `changed` set, so the next flush tries again.
        changed = !WriteFileSafely(path_, WriteJson(values, true));
        return !changed;
    }
    void Pause(bool paused) override {
        if (paused) Flush();
    }
    void Quit() override { Flush(); }

    ValueMap values;
    bool changed = false;

private:
    std::filesystem::path path_;
};

SettingsFile& File() { return Get<SettingsFile>(); }

}  // namespace

namespace StoredSettings {

bool Has(std::string_view key) { return !File().Get(key).IsNothing(); }
int GetInt(std::string_view key, int fallback) {
    const Value& value = File().Get(key);
    return value.IsWhole() ? value.AsInt(fallback) : fallback;
}
float GetFloat(std::string_view key, float fallback) {
    const Value& value = File().Get(key);
    return value.IsNumber() ? value.AsFloat(fallback) : fallback;
}
std::string GetText(std::string_view key, std::string_view fallback) {
    const Value& value = File().Get(key);
    return value.IsText() ? value.GetText() : std::string(fallback);
}

void SetInt(std::string_view key, int value) { File().Set(key, value); }
void SetFloat(std::string_view key, float value) { File().Set(key, value); }
void SetText(std::string_view key, std::string_view value) { File().Set(key, value); }

void Delete(std::string_view key) {
    if (File().values.Remove(std::string(key))) File().changed = true;
}
void DeleteAll() {
    File().values = {};
    File().changed = true;
}
bool Flush() { return File().Flush(); }

}  // namespace StoredSettings

}  // namespace engine
