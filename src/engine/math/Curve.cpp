#include "engine/math/Curve.h"

#include <algorithm>

#include "engine/templates/Fields.h"

namespace engine {

namespace {

// Slope of the stretch that ends at a key.
float SlopeBefore(const std::vector<Curve::Key>& keys, size_t key) {
    float length = keys[key].time - keys[key - 1].time;
    return length > 0 ? (keys[key].value - keys[key - 1].value) / length : 0;
}

// At a key the curve takes the gentler mean of both sides; at turning points it lies flat. So it stays
// between its keys.
float SlopeAt(const std::vector<Curve::Key>& keys, size_t key) {
    if (key == 0) return SlopeBefore(keys, 1);
    if (key + 1 == keys.size()) return SlopeBefore(keys, key);
    float before = SlopeBefore(keys, key), after = SlopeBefore(keys, key + 1);
    return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

}  // namespace

float Curve::Evaluate(float time) const {
    if (Keys.empty()) return 0;
    auto next = std::ranges::upper_bound(Keys, time, {}, &Key::time);
    if (next == Keys.begin()) return next->value;
    if (next == Keys.end()) return Keys.back().value;
    auto to = static_cast<size_t>(next - Keys.begin());
    const Key &a = Keys[to - 1], &b = Keys[to];
    float length = b.time - a.time, t = (time - a.time) / length, s = 1 - t;
    return a.value * s * s * (1 + 2 * t) + b.value * t * t * (3 - 2 * t) +
           length * s * t * (SlopeAt(Keys, to - 1) * s - SlopeAt(Keys, to) * t);
}

void FieldTraits<Curve>::Read(Curve& field, const Value& from, FieldContext& context) {
    if (!fields::Expect(from.IsList(), "a list of pairs", from, context)) return;
    field.Keys.clear();
    for (const Value& pair : from.GetList()) {
        float key[2] = {};
        fields::ReadVec(key, 2, pair, context);
        field.Keys.push_back({key[0], key[1]});
    }
    std::ranges::stable_sort(field.Keys, {}, &Curve::Key::time);
}

}  // namespace engine
