#include "foundation/KZLocalization.h"

#include "foundation/enums/ESelectLanguage.h"

#include <array>

namespace Kazven::KZLocalization {

namespace {

constexpr std::array<std::string_view, 5> LanguageNames{"Korean", "English", "Japanese", "Simplified Chinese",
                                                        "Traditional Chinese"};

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
    if (engine::Texts::Find(key).empty()) return std::string(key);
    return engine::Texts::Find(ScriptTerm(key));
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
