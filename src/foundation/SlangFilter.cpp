/*
 * Keeps the banned words in a tree with one node per upper-cased letter and masks them in a text.
 * AddSlang walks down from the root and marks the node of the last letter. Filter searches an
 * upper-cased copy through Match and masks the same range in the text as it was typed, so the rest
 * keeps its case.
 */
#include "foundation/SlangFilter.h"

#include <algorithm>

#include "engine/data/Utf8.h"

namespace ChatFilter {

SlangNode& SlangNode::AddChild(char32_t ch) {
    auto& child = m_Hash[ch];
    if (!child) child = std::make_unique<SlangNode>();
    return *child;
}
const SlangNode* SlangNode::FindChild(char32_t ch) const {
    auto child = m_Hash.find(ch);
    return child == m_Hash.end() ? nullptr : child->second.get();
}

void SlangFilter::AddSlang(std::string_view slang) {
    if (slang.empty()) return;
    SlangNode* node = &m_Root;
    for (char32_t letter : ConversionString(engine::FromUtf8(slang))) node = &node->AddChild(letter);
    node->IsLeafNode = true;
}

size_t SlangFilter::Match(std::u32string_view text) const {
    const SlangNode* node = &m_Root;
    size_t longest = 0;
    // A finished word does not end the walk: with AB and ABCD added, ABCX gives 2 and ABCD gives
    // 4.
    for (size_t i = 0; i < text.size() && (node = node->FindChild(text[i])); ++i)
        if (node->IsLeafNode) longest = i + 1;
    return longest;
}

bool SlangFilter::Filter(std::string_view original, std::string& filterString) const {
    std::u32string text = engine::FromUtf8(original);
    std::u32string upper = ConversionString(text);
    bool masked = false;
    for (size_t i = 0; i < upper.size();) {
        // Conversion and masking keep the length, so i means the same letter in both texts.
        size_t length = Match(std::u32string_view(upper).substr(i));
        if (length > 0) text = Replace(std::move(text), i, length);
        masked |= length > 0;
        i += std::max<size_t>(length, 1);
    }
    filterString = masked ? engine::ToUtf8(text) : std::string(original);
    return masked;
}

std::u32string SlangFilter::Replace(std::u32string charArray, size_t start, size_t count) {
    constexpr char32_t Mask = U'\u2661';
    return charArray.replace(start, count, count, Mask);
}

std::u32string SlangFilter::ConversionString(std::u32string text) {
    for (char32_t& letter : text) letter = engine::ToUpper(letter);
    return text;
}

}  // namespace ChatFilter
