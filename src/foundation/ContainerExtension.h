#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <stdexcept>
#include <type_traits>
#include <vector>

#include "engine/core/Random.h"
#include "engine/data/OrderedMap.h"

namespace Kazven::ContainerExtension {

// A random element; the default value of an empty list.
template <class T>
T GetRandom(const std::vector<T>& list) {
    return list.empty() ? T()
                        : list[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(list.size())))];
}
template <class K, class V>
V GetRandom(const engine::OrderedMap<K, V>& dic) {
    if (dic.Empty()) throw std::out_of_range("GetRandom: there is nothing to pick from");
    return (dic.begin() + engine::Random::Range(0, static_cast<int>(dic.Size())))->second;
}

// Endless random values of what the map held when the first one was asked for.
template <class K, class V>
class RandomValues {
public:
    explicit RandomValues(const engine::OrderedMap<K, V>& dict) : dict_(&dict) {}
    V Next() {
        if (dict_) {
            for (const auto& [key, value] : *dict_) values_.push_back(value);
            dict_ = nullptr;
        }
        if (values_.empty()) throw std::out_of_range("RandomValues: there is nothing to pick from");
        return GetRandom(values_);
    }

private:
    const engine::OrderedMap<K, V>* dict_;
    std::vector<V> values_;
};

// Adds to the total of a key. 32-bit totals stop at the type's limits, and one at the upper limit stays
// there.
template <class K, class Number>
void TryAppend(engine::OrderedMap<K, Number>& dic, const std::type_identity_t<K>& key,
               std::type_identity_t<Number> value) {
    Number* total = dic.Find(key);
    if (!total) {
        dic.Add(key, value);
    } else if constexpr (std::is_same_v<Number, int32_t>) {
        using Limits = std::numeric_limits<int32_t>;
        if (*total == Limits::max()) return;
        int64_t sum = int64_t(*total) + value;
        *total =
            static_cast<int32_t>(std::min<int64_t>(std::max<int64_t>(sum, Limits::min()), Limits::max()));
    } else {
        *total += value;
    }
}

template <class K, class V>
void TrySet(engine::OrderedMap<K, V>& dic, const std::type_identity_t<K>& key,
            std::type_identity_t<V> value) {
    dic.Set(key, std::move(value));
}

template <class K, class V>
engine::OrderedMap<K, V> Clone(const engine::OrderedMap<K, V>& dic) {
    return dic;
}

}  // namespace Kazven::ContainerExtension
