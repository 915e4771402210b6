#pragma once

#include <algorithm>
#include <concepts>
#include <vector>

#include "engine/math/Ease.h"
#include "engine/templates/Fields.h"

namespace engine {

template <class T>
concept Blending = requires(T value) {
    { Lerp(value, value, 0.0f) } -> std::same_as<T>;
};

// What one value of a clip is at which time. Between two keys numbers and colours blend, slowly at both ends;
// all else stays until the next key. Written as [[0, "FFFFFFFF"], [0.5, "FFFFFF00"]]: time, then the value;
// places and scales as [time, x, y].
template <class T>
struct Track {
    struct Key {
        float time = 0;
        T value{};
    };
    std::vector<Key> Keys;  // by time

    bool IsEmpty() const { return Keys.empty(); }
    // Before the first and after the last key: their values. Not to be asked when it is empty.
    T At(float time, Ease ease = Ease::InOutSine) const {
        auto next = std::ranges::upper_bound(Keys, time, {}, &Key::time);
        if (next == Keys.begin()) return next->value;
        const Key& from = *(next - 1);
        if constexpr (Blending<T>) {
            if (next != Keys.end())
                return Lerp(from.value, next->value,
                            Eased(ease, (time - from.time) / (next->time - from.time)));
        }
        return from.value;
    }
};

template <class T>
struct FieldTraits<Track<T>> {
    static void Read(Track<T>& field, const Value& from, FieldContext& context) {
        if (!fields::Expect(from.IsList(), "a list of keys", from, context)) return;
        field.Keys.clear();
        for (const Value& key : from.GetList()) {
            const ValueList& parts = key.GetList();
            if (!fields::Expect(parts.size() > 1 && parts[0].IsNumber(), "a time with a value", key, context))
                continue;
            auto& read = field.Keys.emplace_back();
            read.time = parts[0].AsFloat();
            Value value = parts.size() == 2 ? parts[1] : Value(ValueList(parts.begin() + 1, parts.end()));
            FieldTraits<T>::Read(read.value, value, context);
        }
        std::ranges::stable_sort(field.Keys, {}, &Track<T>::Key::time);
    }
};

}  // namespace engine
