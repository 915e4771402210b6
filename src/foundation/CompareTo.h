#pragma once

#include <cmath>
#include <concepts>
#include <initializer_list>

namespace Kazven {

// Which of two items comes first: below 0 the first, above 0 the second, 0 neither. Items order themselves by
// their own `CompareTo`; pointers are compared by what they point to. "Not a number" comes before all numbers
// and equals itself, so that sorting by it is sound.
template <class T>
int CompareTo(const T& a, const T& b) {
    if constexpr (requires { a.CompareTo(b); }) {
        return a.CompareTo(b);
    } else if constexpr (requires { a->CompareTo(*b); }) {
        return a->CompareTo(*b);
    } else {
        if constexpr (std::floating_point<T>)
            if (std::isnan(a) || std::isnan(b)) return std::isnan(b) - std::isnan(a);
        return a < b ? -1 : b < a;
    }
}

// For orders with several keys: the first comparison that tells a difference counts.
inline int FirstDifference(std::initializer_list<int> comparisons) {
    for (int comparison : comparisons)
        if (comparison != 0) return comparison;
    return 0;
}

}  // namespace Kazven
