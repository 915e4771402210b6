#include "foundation/KZLocalization.h"

#include <array>

#include "foundation/enums/ESelectLanguage.h"

namespace Kazven::KZLocalization {

namespace {

constexpr std::array<std::string_view, 5> LanguageNames{"Korean", "English", "Japanese", "Simplified Chinese",
                                                        "Traditional Chinese"};
static_assert(LanguageNames.size() == CountOf(ESelectLanguage()), "a language without a name speaks Korean");

std::string ScriptTerm(std::string_view key) {
    bool hasCategory = key.empty() || key.find('/') != std::string_view::npos;
    return hasCategory ? std::string(key) : "Script/" + std::string(key);
}

}  // namespace

std::string GetConstString(std::string_view key) {
    std::string term = ScriptTerm(key);
    const std::string& text = engine::Texts::Find(term);
    return text.empty() ? term : text;
}

std::string Get(std::string_view key) {
    const std::string& text = engine::Texts::Find(key);
    if (text.empty()) return std::string(key);
    // A key without a category only proves by its own text that it exists; the text to show is that of
    // "Script".
    const std::string& shown = engine::Texts::Find(ScriptTerm(key));
    return shown.empty() ? std::string(key) : shown;
}

std::string Get(std::string_view category, std::string_view key) {
    return Get(std::string(category) + "/" + std::string(key));
}
std::string Get(EKZLoc category, std::string_view key) { return Get(engine::EnumName(category), key); }
std::string Get(std::string_view category1, std::string_view category2, std::string_view key) {
    return Get(std::string(category1) + "/" + std::string(category2), key);
}
std::string Get(EKZLoc category1, EKZLoc category2, std::string_view key) {
    return Get(engine::EnumName(category1), engine::EnumName(category2), key);
}

void ChangeLanguage(std::string_view languageName) {
    for (size_t i = 0; i < LanguageNames.size(); ++i)
        if (LanguageNames[i] == languageName)
            engine::Texts::SetLanguage(engine::EnumName(static_cast<ESelectLanguage>(i)));
}

std::string GetLanguageStr(int type) {
    bool known = type > 0 && type < static_cast<int>(LanguageNames.size());
    return std::string(LanguageNames[known ? static_cast<size_t>(type) : 0]);
}

}  // namespace Kazven::KZLocalization
