#pragma once

namespace Kazven::Data {

// Orders from largest to smallest.
template <class T>
struct DescendingComparer {
    int Compare(const T& x, const T& y) const { return x < y ? 1 : y < x ? -1 : 0; }
    bool operator()(const T& x, const T& y) const { return y < x; }
};

}  // namespace Kazven::Data
