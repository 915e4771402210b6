#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The translated texts: one file a language in the built content, shipped with the program, because texts
// show before anything else is ready. A term is "Category/Key".
namespace Texts {

// "KOR", "ENG", "JA", "ZH_CH", "ZH_TW". False, and nothing changes, when there is no such language.
bool SetLanguage(std::string_view code);
const std::string& Language();

// The text of a term in the current language; empty when it has none.
const std::string& Find(std::string_view term);

// Adds or replaces a text of the current language; for tests.
void Set(std::string term, std::string text);

}  // namespace Texts

}  // namespace engine
