/*
 * Serves texts by name from the same rows that the header turns into constants.
 */
#include "foundation/ConstString.h"

#include <unordered_map>

namespace Kazven::ConstString {

std::string_view GetConstString(std::string_view key) {
    static const std::unordered_map<std::string_view, std::string_view> Texts = [] {
        std::unordered_map<std::string_view, std::string_view> served;
// The row's identifier itself becomes the key, so renaming a row also changes what callers must
// ask for.
#define ROW(Name, Served, Text) \
    if (Served) served.emplace(#Name, Text);
#include "foundation/ConstString.rows"
#undef ROW
        return served;
    }();
    auto text = Texts.find(key);
    return text == Texts.end() ? "" : text->second;
}

}  // namespace Kazven::ConstString
