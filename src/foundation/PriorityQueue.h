#pragma once

#include <algorithm>
#include <vector>

namespace Kazven::Utils {

// The smallest item is always in front. `Before(a, b)` tells that a leaves before b; equal items leave in no fixed order.
template <class T, class Before = std::less<T>>
class PriorityQueue {
public:
    bool Empty() const { return items.empty(); }
    const T& First() const { return items.front(); }
    bool Contains(const T& item) const { return std::ranges::find(items, item) != items.end(); }
    void Push(T item) {
        items.push_back(std::move(item));
        std::push_heap(items.begin(), items.end(), After());
    }
    T Pop() {
        std::pop_heap(items.begin(), items.end(), After());
        T first = std::move(items.back());
        items.pop_back();
        return first;
    }
    void Clear() { items.clear(); }

private:
    struct After {
        bool operator()(const T& a, const T& b) const { return Before()(b, a); }
    };
    std::vector<T> items;
};

}  // namespace Kazven::Utils
