#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace ChatFilter {

// Finds banned words in what players type and masks them with hearts. Case does not matter; at each place the longest
// word wins.
class SlangFilter {
public:
    void AddSlang(std::string_view slang);
    // True when something was masked.
    bool Filter(std::string_view original, std::string& filterString) const;
    // Letters of the longest banned word at the begin of an upper-cased text; 0 for none.
    size_t Match(std::u32string_view text) const;

private:
    struct SlangNode {
        std::map<char32_t, std::unique_ptr<SlangNode>> children;
        bool isWordEnd = false;
    };
    SlangNode root_;
};

}  // namespace ChatFilter
