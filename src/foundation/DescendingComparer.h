#pragma once

#include "foundation/CompareTo.h"

namespace Kazven::Data {

// Orders from largest to smallest.
template <class T>
struct DescendingComparer {
    int Compare(const T& x, const T& y) const { return CompareTo(y, x); }
    bool operator()(const T& x, const T& y) const { return Compare(x, y) < 0; }
};

}  // namespace Kazven::Data
