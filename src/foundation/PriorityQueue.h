#pragma once

#include <algorithm>
#include <mutex>
#include <stdexcept>
#include <utility>
#include <vector>

#include "foundation/CompareTo.h"

namespace Kazven::Utils {

// The smallest item is always in front. Equal items do not leave in the order in which they came, but always
// in the same one. Push and Pop lock the queue; who mixes them with the rest on several threads locks it
// himself: `std::scoped_lock hold(queue)`.
template <class T>
class PriorityQueue {
public:
    bool Empty() const { return items.empty(); }
    const T& First() const { return items.at(0); }
    bool Contains(const T& item) const { return std::ranges::find(items, item) != items.end(); }

    void Push(T item) {
        std::scoped_lock hold(*this);
        items.push_back(std::move(item));
        SiftDown(0, items.size() - 1);
    }
    T Pop() {
        std::scoped_lock hold(*this);
        if (items.empty()) throw std::out_of_range("PriorityQueue: there is nothing to pop");
        T last = std::move(items.back());
        items.pop_back();
        if (items.empty()) return last;
        T first = std::exchange(items.front(), std::move(last));
        SiftUp(0);
        return first;
    }
    void Clear() { items.clear(); }

    void lock() { lock_.lock(); }
    void unlock() { lock_.unlock(); }

private:
    // Moves an item towards the front, as long as what stands there is larger.
    void SiftDown(size_t startpos, size_t pos) {
        T moving = std::move(items[pos]);
        while (pos > startpos) {
            size_t parent = (pos - 1) / 2;
            if (CompareTo(items[parent], moving) <= 0) break;
            items[pos] = std::move(items[parent]);
            pos = parent;
        }
        items[pos] = std::move(moving);
    }
    // Lets the smaller children move up to the very end and puts the item there; from there it finds its
    // place. That takes fewer comparisons than looking for the place on the way.
    void SiftUp(size_t pos) {
        size_t start = pos;
        T moving = std::move(items[pos]);
        for (size_t child = 2 * pos + 1; child < items.size(); child = 2 * pos + 1) {
            if (child + 1 < items.size() && CompareTo(items[child + 1], items[child]) <= 0) ++child;
            items[pos] = std::move(items[child]);
            pos = child;
        }
        items[pos] = std::move(moving);
        SiftDown(start, pos);
    }

    std::vector<T> items;  // a heap: the children of i are 2i + 1 and 2i + 2
    std::recursive_mutex lock_;
};

}  // namespace Kazven::Utils
