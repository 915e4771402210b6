#include <cmath>
#include <stdexcept>

#include "engine/data/Format.h"
#include "foundation/KZMath.h"
#include "foundation/KZUtils.h"
#include "foundation/enums/ECurrency.h"

namespace Kazven {

namespace KZUtils {

namespace {

constexpr int TimeAttackTokenId = 600013;

constexpr std::string_view s_Separator = "E+";  // between mantissa and exponent
constexpr int OldUnits = 78;                    // powers of ten that one letter of the older notation covers

}  // namespace

std::string ConvertDoubleToDisplay(const BigReal& bignumber, int nDecimalpoint, int nDefaultPoint) {
    if (bignumber.IsInfinity())
        return ConvertRozadNumber(bignumber.ToGeneral(4), nDecimalpoint, nDefaultPoint);
    return ConvertRozadNumber(bignumber, nDecimalpoint, nDefaultPoint);
}

std::string ConvertRozadNumber(const BigReal& number, int nDecimalPoint, int) {
    if (number.Exponent() < 0)
        return engine::FormatNumber(number.ToDouble(), "F" + std::to_string(nDecimalPoint));

    auto exponent = static_cast<int>(number.Exponent());
    std::string unit;
    if (exponent > 2) GetDigitString(unit, exponent / 3 - 1);

    // Two decimals of the mantissa, moved behind the digits of the unit: never more than three digits are
    // shown.
    int digits = exponent % 3;
    float mantissa = KZMath::Round(static_cast<float>(KZMath::Round(number.Mantissa(), 6)), 2);
    for (int i = 0; i < digits; ++i) mantissa *= 10;
    return engine::Value(KZMath::Round(mantissa, 2 - digits)).AsText() + unit;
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
    auto number = ParseDouble(str);
    if (!number) throw std::invalid_argument("'" + std::string(str) + "' is no number");
    return *number * std::pow(1000.0, thousands);
}

std::string ConvertRozadNumber(std::string_view bignumber, int, int) {
    size_t split = bignumber.find(s_Separator);
    if (split == std::string_view::npos) return std::string(bignumber);
    int exponent = GetIntFromString(bignumber.substr(split + s_Separator.size())) - 3;
    float mantissa = GetFloatFromString(bignumber.substr(0, split));
    for (int i = exponent % OldUnits % 3; i > 0; --i) mantissa *= 10;

    std::string text = engine::FormatNumber(mantissa, mantissa >= 100 ? "N1" : mantissa >= 10 ? "N2" : "N3");
    if (exponent >= OldUnits) text += static_cast<char>(exponent / OldUnits + 'a' - 1);
    return text + static_cast<char>(exponent % OldUnits / 3 + 'a');
}

std::string div(int ndiv, int _Rest, std::string _result) {
    if (ndiv >= OldUnits * (OldUnits + 1)) return div(ndiv / OldUnits, _Rest, _result + "a");
    if (ndiv >= OldUnits) _result += static_cast<char>(ndiv / OldUnits + 'a' - 1);
    return _result + static_cast<char>(_Rest / 3 + 'a');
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
    bool exact = itemId == static_cast<int>(ECurrency::Diamond) || itemId == TimeAttackTokenId;
    return exact ? cnt.ToGeneral() : ConvertDoubleToDisplay(cnt);
}

}  // namespace KZUtils

namespace BigNumber {

namespace {

template <class Real>
std::string ShortForm(Real num, bool useFloating) {
    constexpr std::pair<Real, const char*> Units[] = {
        {Real(1e12), "T"}, {Real(1e9), "B"}, {Real(1e6), "M"}, {Real(1e3), "K"}};
    for (auto [size, name] : Units)
        if (num >= size) return engine::FormatNumber(num / size, useFloating ? "F1" : "F0") + name;
    return engine::FormatNumber(num, useFloating ? "F1" : "F0");
}

}  // namespace

std::string KMBMaker(double num, bool useFloating) { return ShortForm(num, useFloating); }
std::string KMBMaker(float num, bool useFloating) { return ShortForm(num, useFloating); }

}  // namespace BigNumber

}  // namespace Kazven
