#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace Kazven::Utils {

// Every choice of `choose` elements out of up to 64, the lowest elements first.
template <class T>
class Combination {
public:
    Combination(std::vector<T> elems, int choose) : _sourceList(std::move(elems)), _choose(choose) {
        auto count = static_cast<int>(_sourceList.size());
        if (choose < 0 || choose > 31 || choose > count || count > 64) return;  // gives no subset
        mask_ = (uint64_t(1) << choose) - 1;
        _endElem = choose == 0 ? 0 : *mask_ << (count - choose);
    }

    // The next subset; nothing after the last one.
    std::optional<std::vector<T>> Successor() {
        if (!mask_) return std::nullopt;
        std::vector<T> subset;
        subset.reserve(static_cast<size_t>(_choose));
        for (size_t i = 0; i < _sourceList.size(); ++i)
            if (*mask_ >> i & 1) subset.push_back(_sourceList[i]);
        mask_ = *mask_ == _endElem ? std::nullopt : std::optional(snoob(*mask_));
        return subset;
    }

private:
    // The next larger number with as many one bits.
    static uint64_t snoob(uint64_t x) {
        uint64_t smallest = x & (~x + 1);
        uint64_t ripple = x + smallest;
        return ripple | ((x ^ ripple) >> 2) / smallest;
    }

    std::vector<T> _sourceList;
    int _choose;
    std::optional<uint64_t> mask_;
    uint64_t _endElem = 0;
};

}  // namespace Kazven::Utils
