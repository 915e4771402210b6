#pragma once

#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// A map that keeps the order in which its keys came in. Replacing a value keeps the key's place; removing a
// key keeps the order of the others. Game rules depend on this order.
template <class K, class V>
class OrderedMap {
public:
    using value_type = std::pair<K, V>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries) Set(key, value);
    }

    V* Find(const K& key) {
        auto found = index_.find(key);
        return found == index_.end() ? nullptr : &entries_[found->second].second;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    // Of a map of pointers: what the one of that key points to; nothing without it.
    auto* FindPointee(const K& key) const {
        const V* pointer = Find(key);
        return pointer ? pointer->get() : nullptr;
    }
    // A copy of that key's value; an empty one without it.
    V Get(const K& key) const {
        const V* value = Find(key);
        return value ? *value : V();
    }
    bool Contains(const K& key) const { return index_.contains(key); }

    // The value of a key that must exist.
    V& At(const K& key) {
        if (V* value = Find(key)) return *value;
        throw std::out_of_range("OrderedMap: no such key");
    }
    const V& At(const K& key) const { return const_cast<OrderedMap*>(this)->At(key); }

    V& operator[](const K& key) {
        if (V* value = Find(key)) return *value;
        index_.emplace(key, entries_.size());
        return entries_.emplace_back(key, V()).second;
    }
    V& Set(const K& key, V value) { return (*this)[key] = std::move(value); }
    // Adds a key that is not there yet; false and unchanged when it is.
    bool Add(const K& key, V value) {
        if (!index_.emplace(key, entries_.size()).second) return false;
        entries_.emplace_back(key, std::move(value));
        return true;
    }

    bool Remove(const K& key) {
        auto found = index_.find(key);
        if (found == index_.end()) return false;
        size_t at = found->second;
        index_.erase(found);
        entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(at));
        for (size_t i = at; i < entries_.size(); ++i) index_[entries_[i].first] = i;
        return true;
    }
    void Clear() {
        entries_.clear();
        index_.clear();
    }

    size_t Size() const { return entries_.size(); }
    bool Empty() const { return entries_.empty(); }

    // Entries in order. The key of an entry must not be changed.
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

    friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries_ == b.entries_; }

private:
    std::vector<value_type> entries_;
    std::unordered_map<K, size_t> index_;
};

}  // namespace engine
