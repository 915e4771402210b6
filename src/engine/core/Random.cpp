#include "engine/core/Random.h"

#include <algorithm>
#include <deque>
#include <random>

namespace engine {

namespace {

std::mt19937_64 generator{std::random_device{}()};
std::deque<double> scripted;

double Next() {
    if (scripted.empty()) return static_cast<double>(generator() >> 11) * 0x1p-53;
    double value = scripted.front();
    scripted.pop_front();
    return value;
}

}  // namespace

float Random::Value() { return static_cast<float>(Next()); }
double Random::DoubleValue() { return std::min(Next(), std::nextafter(1.0, 0.0)); }

int Random::Range(int from, int before) {
    if (before <= from) return from;
    double span = static_cast<double>(before) - from;
    return from + static_cast<int>(std::min(Next() * span, span - 1));
}

float Random::Range(float from, float to) { return from + (to - from) * Value(); }
float Random::Look(float from, float to) {
    static std::minstd_rand source;
    return from + (to - from) * static_cast<float>(source() - source.min()) /
                      static_cast<float>(source.max() - source.min());
}
uint64_t Random::Bits() { return generator(); }

void Random::Seed(uint64_t seed) {
    generator.seed(seed);
    scripted.clear();
}
void Random::Script(std::initializer_list<double> values) { scripted.assign(values.begin(), values.end()); }

}  // namespace engine
