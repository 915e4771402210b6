/*
 * Holds the texts of one language in a service that the free functions share. Switching replaces
 * the whole table, so texts added with Set are lost and references that Find returned into it
 * become invalid.
 */
#include "engine/data/Texts.h"

#include "engine/assets/Catalogue.h"
#include "engine/core/App.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Value.h"

namespace engine::Texts {

namespace {

class Store final : public Service {
public:
    Store() { Load("KOR"); }

    static std::string AddressOf(std::string_view code) { return "Text/" + std::string(code) + ".json"; }

    bool Load(std::string_view code) {
        auto& catalogue = Get<Catalogue>();
        if (!catalogue.Find(AddressOf(code))) return false;
        std::string error = "cannot be read";
        auto json = ReadFile(catalogue.FileOf(AddressOf(code)));
        auto parsed = json ? ParseJson(*json, &error) : std::nullopt;
        if (!parsed) {
            Log::Error("Texts", std::string(code) + ": " + error);
            return false;
        }
        // The old table is dropped only after the new file has been parsed, so a failed load
        // leaves both language and texts as they were.
        terms.clear();
        for (const auto& [term, text] : parsed->GetMap()) terms[term] = text.GetText();
        language = code;
        return true;
    }

    std::string language = "KOR";
    std::unordered_map<std::string, std::string> terms;
};

}  // namespace

bool SetLanguage(std::string_view code) {
    auto& store = Get<Store>();
    // The current language counts as success and is not loaded again.
    return store.language == code || store.Load(code);
}
const std::string& Language() { return Get<Store>().language; }

const std::string& Find(std::string_view term) {
    // Static, because the caller receives a reference that must outlive the call.
    static const std::string Missing;
    auto& terms = Get<Store>().terms;
    auto found = terms.find(std::string(term));
    return found == terms.end() ? Missing : found->second;
}

void Set(std::string term, std::string text) { Get<Store>().terms[std::move(term)] = std::move(text); }

}  // namespace engine::Texts
