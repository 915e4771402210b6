#pragma once

#include <cstdint>
#include <string>

namespace Kazven {

// A number beyond the range of a double: mantissa × 10^exponent, the mantissa from 1 up to 10 (or 0).
class BigReal {
public:
    BigReal(double value = 0) : BigReal(value, 0) {}
    BigReal(double mantissa, int64_t exponent);

    double Mantissa() const { return mantissa_; }
    int64_t Exponent() const { return exponent_; }
    bool IsInfinity() const;

    BigReal operator*(const BigReal& other) const;
    BigReal Round(int decimals) const;  // halves to even
    double ToDouble() const;

    // The plain number where it has up to 21 digits, else with an exponent; at most that many digits when
    // given.
    std::string ToGeneral(int digits = 0) const;

private:
    double mantissa_ = 0;
    int64_t exponent_ = 0;
};

}  // namespace Kazven
