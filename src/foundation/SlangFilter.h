#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace ChatFilter {

// A letter of the banned words, reached by the letters before it.
class SlangNode {
public:
    SlangNode& AddChild(char32_t ch);  // the one that is there, else a new one
    const SlangNode* FindChild(char32_t ch) const;

    bool IsLeafNode = false;  // a word ends here; longer ones may go on

private:
    std::map<char32_t, std::unique_ptr<SlangNode>> m_Hash;
};

// Finds banned words in what players type and masks them with hearts. Case does not matter; at each place the
// longest word wins.
class SlangFilter {
public:
    void AddSlang(std::string_view slang);
    // True when something was masked.
    bool Filter(std::string_view original, std::string& filterString) const;
    // Letters of the longest banned word at the begin of an upper-cased text; 0 for none.
    size_t Match(std::u32string_view text) const;

    // `count` letters from `start` on become hearts.
    static std::u32string Replace(std::u32string charArray, size_t start, size_t count);
    // Upper case, letter by letter, so that the text keeps its length.
    static std::u32string ConversionString(std::u32string text);

private:
    SlangNode m_Root;
};

}  // namespace ChatFilter
