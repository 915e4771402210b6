#pragma once

#include <vector>

namespace engine {

class FieldContext;
class Value;
template <class T>
struct FieldTraits;

// A value over time, drawn smoothly through its keys and never beyond them. Templates write it as
// [[0, 1], [0.2, 1.3], [1, 1]]: pairs of time and value.
struct Curve {
    struct Key {
        float time = 0, value = 0;
    };
    std::vector<Key> Keys;  // by time

    // Before the first and after the last key: their values. Without keys: 0.
    float Evaluate(float time) const;
    // Time of the last key.
    float Length() const { return Keys.empty() ? 0 : Keys.back().time; }
};

template <>
struct FieldTraits<Curve> {
    static void Read(Curve& field, const Value& from, FieldContext& context);
};

}  // namespace engine
