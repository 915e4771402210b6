#include "engine/data/Format.h"
#include "foundation/KZUtils.h"

#include <cmath>
#include <stdexcept>

namespace Kazven {

namespace KZUtils {

namespace {

// Halves to even, in single precision.
float Rounded(float value, int decimals) {
    double scale = std::pow(10.0, decimals);
    return static_cast<float>(std::nearbyint(static_cast<double>(value) * scale) / scale);
}

constexpr int DiamondId = 600003;
constexpr int TimeAttackTokenId = 600013;

}  // namespace

std::string ConvertDoubleToDisplay(const BigReal& bignumber, int nDecimalpoint, int nDefaultPoint) {
    if (bignumber.IsInfinity()) return bignumber.ToGeneral(4);
    return ConvertRozadNumber(bignumber, nDecimalpoint, nDefaultPoint);
}

std::string ConvertRozadNumber(const BigReal& number, int nDecimalPoint, int) {
    if (number.Exponent() < 0) return engine::FormatNumber(number.ToDouble(), "F" + std::to_string(nDecimalPoint));

    auto exponent = static_cast<int>(number.Exponent());
    std::string unit;
    if (exponent > 2) GetDigitString(unit, exponent / 3 - 1);

    // Two decimals of the mantissa, moved behind the digits of the unit: never more than three digits are shown.
    int digits = exponent % 3;
    float mantissa = Rounded(static_cast<float>(std::nearbyint(number.Mantissa() * 1e6) / 1e6), 2);
    for (int i = 0; i < digits; ++i) mantissa *= 10;
    return engine::Value(Rounded(mantissa, 2 - digits)).AsText() + unit;
}

void GetDigitString(std::string& str, int digit) {
    if (digit > 25) GetDigitString(str, digit / 26 - 1);
    str += static_cast<char>('a' + digit % 26);
}

double ConvertStringToDouble(std::string_view str) {
    if (str.empty()) return 0;
    double thousands = 0;
    for (double place = 1; !str.empty() && str.back() >= 'a' && str.back() <= 'z'; place *= 26) {
        thousands += (str.back() - 'a' + 1) * place;
        str.remove_suffix(1);
    }
    constexpr double NoNumber = -1.25e-300;  // no text of ours reads as this
    double number = GetDoubleFromObject(engine::Value(str), NoNumber);
    if (number == 0 && str.find_first_of("0123456789") == std::string_view::npos)
        throw std::invalid_argument("'" + std::string(str) + "' is no number");
    return number * std::pow(1000.0, thousands);
}

std::string ConvertStatToDisplay(EStatType type, const BigReal& stat) {
    switch (type) {
        case EStatType::Atk:
        case EStatType::Def:
        case EStatType::Hp:
        case EStatType::Recovery: return ConvertDoubleToDisplay(stat);
        case EStatType::AtkMulty:
        case EStatType::DefMulty:
        case EStatType::HpMulty:
        case EStatType::RecoveryMulty: return "x" + stat.Round(2).ToGeneral();
        case EStatType::None:
        case EStatType::Count: return "";
        default: return engine::EnumDefined(type) ? ConvertDoubleToDisplay(stat * 100) + "%" : "";
    }
}

std::string ConvertItemCountToDisplay(int itemId, const BigReal& cnt) {
    bool exact = itemId == DiamondId || itemId == TimeAttackTokenId;
    return exact ? cnt.ToGeneral() : ConvertDoubleToDisplay(cnt);
}

}  // namespace KZUtils

std::string BigNumber::KMBMaker(double num, bool useFloating) {
    const char* unit = "";
    for (const char* next : {"K", "M", "B", "T"}) {
        if (num < 1000) break;
        num /= 1000;
        unit = next;
    }
    return engine::FormatNumber(num, useFloating ? "F1" : "F0") + unit;
}

}  // namespace Kazven
