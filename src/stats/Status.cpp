#include "stats/Status.h"

#include <functional>

#include "engine/data/Format.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"

namespace Kazven::Data {

namespace {

// Runs an operation over all entries of a container or record.
template <class Parts, class Operation>
Parts Combine(const Parts& a, const Parts& b, Operation operation) {
    Parts result{};
    for (size_t i = 0; i < a.size(); ++i) result[i] = operation(a[i], b[i]);
    return result;
}

Status FromParts(const std::array<float, 6>& p) { return {p[0], p[1], p[2], p[3], p[4], p[5]}; }

std::string StatName(EStatType type) {
    return KZLocalization::GetConstString("STAT_TYPE_" + engine::EnumName(type));
}
std::string StatText(EStatType type, float value) { return KZUtils::ConvertStatToDisplay(type, value); }

// The percentages and the multipliers follow the order of the flat stats.
EStatType Related(EStatType flat, EStatType firstOfKind) {
    return static_cast<EStatType>(static_cast<int>(flat) - static_cast<int>(EStatType::Atk) +
                                  static_cast<int>(firstOfKind));
}

template <class Line>
std::vector<std::string> Lines(const std::vector<std::pair<EStatType, float>>& pairs, Line line) {
    std::vector<std::string> lines;
    for (const auto& [type, value] : pairs) lines.push_back(line(type, value));
    return lines;
}

std::string NameLine(EStatType type, float) { return StatName(type); }

}  // namespace

void StatusClass::CopyFrom(const Status& other) {
    Clear();
    for (EStat stat : engine::EnumMembers<EStat>())
        (*this)[EnumHelper::ToStatType(stat)] = other.GetValue(stat);
}

StatusClass StatusClass::operator+(const StatusClass& o) const {
    return {Combine(StatArr, o.StatArr, std::plus<>())};
}
StatusClass StatusClass::operator-(const StatusClass& o) const {
    return {Combine(StatArr, o.StatArr, std::minus<>())};
}
StatusClass StatusClass::operator*(const StatusClass& o) const {
    return {Combine(StatArr, o.StatArr, std::multiplies<>())};
}
StatusClass StatusClass::operator*(float factor) const {
    return {Combine(StatArr, StatArr, [=](float a, float) { return a * factor; })};
}
StatusClass StatusClass::operator/(float divisor) const {
    return {Combine(StatArr, StatArr, [=](float a, float) { return a / divisor; })};
}

std::vector<std::pair<EStatType, float>> StatusClass::GetValueTypePairListAll() const {
    std::vector<std::pair<EStatType, float>> pairs;
    for (size_t i = 1; i < Count; ++i) pairs.emplace_back(static_cast<EStatType>(i), StatArr[i]);
    return pairs;
}
std::vector<std::pair<EStatType, float>> StatusClass::GetValueTypePairList() const {
    auto pairs = GetValueTypePairListAll();
    std::erase_if(pairs, [](const auto& pair) { return pair.second == 0; });
    return pairs;
}

std::vector<std::string> StatusClass::GetValueTypeStrList() const {
    return Lines(GetValueTypePairList(), NameLine);
}
std::vector<std::string> StatusClass::GetValueStrList() const {
    return Lines(GetValueTypePairList(), StatText);
}
std::vector<std::string> StatusClass::GetValueTypeStrListAll() const {
    return Lines(GetValueTypePairListAll(), NameLine);
}
std::vector<std::string> StatusClass::GetValueStrListAll() const {
    return Lines(GetValueTypePairListAll(), StatText);
}

std::vector<std::string> StatusClass::GetValueStrList(EStat stat) const {
    EStatType flat = EnumHelper::ToStatType(stat);
    std::vector<EStatType> types{flat};
    if (stat <= EStat::Recovery)
        types = {flat, Related(flat, EStatType::AtkPer), Related(flat, EStatType::AtkMulty)};
    std::vector<std::string> lines;
    for (EStatType type : types)
        if ((*this)[type] != 0) lines.push_back(StatText(type, (*this)[type]));
    return lines;
}

Status::Status(const StatusClass& other)
    : Status(other[EStatType::Atk], other[EStatType::Def], other[EStatType::Hp], other[EStatType::Recovery],
             other[EStatType::Cri], other[EStatType::CriDmg]) {}

void Status::AddValue(EStat type, float value) {
    float* const parts[] = {&Atk, &Def, &Hp, &Recovery, &Cri, &CriDmg};
    auto index = static_cast<size_t>(type);
    if (index < std::size(parts)) *parts[index] += value;
}
float Status::GetValue(EStat type) const {
    auto index = static_cast<size_t>(type);
    return index < 6 ? Parts()[index] : 0;
}

Status Status::operator+(const Status& o) const {
    return FromParts(Combine(Parts(), o.Parts(), std::plus<>()));
}
Status Status::operator-(const Status& o) const {
    return FromParts(Combine(Parts(), o.Parts(), std::minus<>()));
}
Status Status::operator*(const Status& o) const {
    return FromParts(Combine(Parts(), o.Parts(), std::multiplies<>()));
}
Status Status::operator*(float factor) const {
    return FromParts(Combine(Parts(), Parts(), [=](float a, float) { return a * factor; }));
}
Status Status::operator/(float divisor) const {
    return FromParts(Combine(Parts(), Parts(), [=](float a, float) { return a / divisor; }));
}

std::string Status::ToString() const {
    return engine::Format("ATK : +{0:F2}\nDEF : +{1:F2}\nHP : +{2:F2}", Atk, Def, Hp);
}

namespace {

std::vector<std::pair<EStatType, float>> BasicPairs(const Status& status, bool zeros) {
    std::vector<std::pair<EStatType, float>> pairs;
    for (EStat stat : engine::EnumMembers<EStat>())
        if (zeros || status.GetValue(stat) != 0)
            pairs.emplace_back(EnumHelper::ToStatType(stat), status.GetValue(stat));
    return pairs;
}

}  // namespace

std::vector<std::string> Status::GetValueTypeStrList() const {
    return Lines(BasicPairs(*this, false), NameLine);
}
std::vector<std::string> Status::GetValueStrList() const { return Lines(BasicPairs(*this, false), StatText); }
std::vector<std::string> Status::GetValueTypeStrListAll() const {
    return Lines(BasicPairs(*this, true), NameLine);
}
std::vector<std::string> Status::GetValueStrListAll() const {
    return Lines(BasicPairs(*this, true), StatText);
}

void StatusRate::AddHitDmgAttr(EAttr attr, float value) {
    float& total = HitDmgAttrDic[attr];
    total += value;
    if (total <= 0) HitDmgAttrDic.Remove(attr);
}
float StatusRate::GetHitDmgAttr(EAttr attr) const {
    const float* total = HitDmgAttrDic.Find(attr);
    return total ? *total : 0;
}
std::string StatusRate::ToString() const {
    return engine::Format("\nAtkRate : {0}\nDefRate : {1}\nHpRate : {2}\nAspdRate : {3}", AtkRate, DefRate,
                          HpRate, AspdRate);
}

}  // namespace Kazven::Data
