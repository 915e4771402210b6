#include "foundation/SlangFilter.h"

#include "engine/data/Utf8.h"

namespace ChatFilter {

namespace {

constexpr char32_t Mask = U'\u2661';

// One letter stays one letter, so that both texts keep the same length.
std::u32string UpperCased(std::u32string text) {
    for (char32_t& letter : text) letter = engine::ToUpper(letter);
    return text;
}

}  // namespace

void SlangFilter::AddSlang(std::string_view slang) {
    if (slang.empty()) return;
    SlangNode* node = &root_;
    for (char32_t letter : UpperCased(engine::FromUtf8(slang))) {
        auto& child = node->children[letter];
        if (!child) child = std::make_unique<SlangNode>();
        node = child.get();
    }
    node->isWordEnd = true;
}

size_t SlangFilter::Match(std::u32string_view text) const {
    const SlangNode* node = &root_;
    size_t longest = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        auto child = node->children.find(text[i]);
        if (child == node->children.end()) break;
        node = child->second.get();
        if (node->isWordEnd) longest = i + 1;
    }
    return longest;
}

bool SlangFilter::Filter(std::string_view original, std::string& filterString) const {
    std::u32string text = engine::FromUtf8(original);
    std::u32string upper = UpperCased(text);
    bool masked = false;
    for (size_t i = 0; i < upper.size();) {
        size_t length = Match(std::u32string_view(upper).substr(i));
        text.replace(i, length, length, Mask);
        masked |= length > 0;
        i += std::max<size_t>(length, 1);
    }
    filterString = masked ? engine::ToUtf8(text) : std::string(original);
    return masked;
}

}  // namespace ChatFilter
