#pragma once

#include <string>
#include <string_view>

#include "engine/data/Enum.h"
#include "engine/data/Format.h"
#include "engine/data/Texts.h"

namespace Kazven {

ENGINE_ENUM(EKZLoc, Dragon, Skill, Contents)

// Every text that the player reads. Texts of the code lie in the category "Script" and are asked for without
// it; keys in tables carry their category. A text that is missing shows as its term, so that it is noticed.
namespace KZLocalization {

// The text of "Script/<key>", or of the key itself when it holds a "/".
std::string GetConstString(std::string_view key);
// The text of a key from a table.
std::string Get(std::string_view key);
std::string Get(std::string_view category, std::string_view key);
std::string Get(EKZLoc category, std::string_view key);
std::string Get(std::string_view category1, std::string_view category2, std::string_view key);
std::string Get(EKZLoc category1, EKZLoc category2, std::string_view key);

template <class... Arguments>
std::string Format(std::string_view key, Arguments&&... arguments) {
    return engine::Format(key.empty() ? std::string(key) : Get(key), std::forward<Arguments>(arguments)...);
}
template <class... Arguments>
std::string Format(EKZLoc category, std::string_view key, Arguments&&... arguments) {
    return Format(engine::EnumName(category) + "/" + std::string(key), std::forward<Arguments>(arguments)...);
}
template <class... Arguments>
std::string Format(EKZLoc category1, EKZLoc category2, std::string_view key, Arguments&&... arguments) {
    return Format(category1, engine::EnumName(category2) + "/" + std::string(key),
                  std::forward<Arguments>(arguments)...);
}
template <class... Arguments>
std::string ConstFormat(std::string_view key, Arguments&&... arguments) {
    return engine::Format(key.empty() ? std::string(key) : GetConstString(key),
                          std::forward<Arguments>(arguments)...);
}

// "Korean", "English", "Japanese", "Simplified Chinese", "Traditional Chinese". Others change nothing.
void ChangeLanguage(std::string_view languageName);
// The name of a language by its `ESelectLanguage` number.
std::string GetLanguageStr(int type);

}  // namespace KZLocalization

}  // namespace Kazven
