/*
 * Keeps a number as a decimal mantissa and a power of ten, and goes through decimal text where the
 * two are split or joined. The constructor brings each finite value into that form, so the other
 * methods may hand it any mantissa.
 */
#include "foundation/BigReal.h"

#include <charconv>
#include <cmath>
#include <cstdio>

#include "foundation/KZMath.h"

namespace Kazven {

namespace {

// The shortest digits that read back the same, without an exponent.
std::string Plain(double value) {
    char text[400];
    auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::fixed).ptr;
    return {text, end};
}

}  // namespace

BigReal::BigReal(double mantissa, int64_t exponent) : mantissa_(mantissa), exponent_(exponent) {
    if (mantissa_ == 0) exponent_ = 0;
    if (mantissa_ == 0 || !std::isfinite(mantissa_)) return;
    // Through the decimal text: powers of ten are not exact in binary, their digits are.
    char text[64];
    std::to_chars(text, text + sizeof text, mantissa_, std::chars_format::scientific).ptr[0] = '\0';
    const char* e = std::char_traits<char>::find(text, sizeof text, 'e');
    // 1234.5 with exponent 3 is written as 1.2345e+03, which gives mantissa 1.2345 and exponent 6.
    exponent_ += std::strtol(e + 1, nullptr, 10);
    std::from_chars(text, e, mantissa_);
}

bool BigReal::IsInfinity() const { return std::isinf(mantissa_); }

BigReal BigReal::operator*(const BigReal& other) const {
    // The constructor puts the product in order: 5 and 3 times 4 and 2 makes 20 and 5, stored as 2
    // and 6.
    return {mantissa_ * other.mantissa_, exponent_ + other.exponent_};
}

BigReal BigReal::Round(int decimals) const {
    // From 16 digits on a double has no decimals left.
    if (IsInfinity() || exponent_ >= 16) return *this;
    return KZMath::Round(ToDouble(), decimals);
}

double BigReal::ToDouble() const {
    if (exponent_ > 308) return std::copysign(HUGE_VAL, mantissa_);
    // An exponent below -323 gives 0; infinity and NaN pass through.
    if (exponent_ < -323 || !std::isfinite(mantissa_)) return std::isfinite(mantissa_) ? 0 : mantissa_;
    std::string text = Plain(mantissa_) + "e" + std::to_string(exponent_);
    return std::strtod(text.c_str(), nullptr);
}

std::string BigReal::ToGeneral(int digits) const {
    if (IsInfinity()) return mantissa_ > 0 ? "∞" : "-∞";
    if (mantissa_ == 0) return "0";
    // One digit stands before the point, so one decimal fewer than `digits` is kept.
    double mantissa = digits > 0 ? KZMath::Round(mantissa_, digits - 1) : mantissa_;
    // Exponent 20 still means 21 plain digits. The constructor takes care of a mantissa that was
    // rounded up to 10.
    if (exponent_ >= -6 && exponent_ <= 20) return Plain(BigReal(mantissa, exponent_).ToDouble());
    return Plain(mantissa) + "E" + (exponent_ >= 0 ? "+" : "") + std::to_string(exponent_);
}

}  // namespace Kazven
