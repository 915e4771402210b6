#include "engine/data/Value.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/data/Numbers.h"

namespace engine {

namespace {

template <class Whole>
Whole ToWhole(double number, Whole fallback) {
    // The upper limit itself is not representable as a double for 64 bits, hence "below" its successor.
    constexpr double Lowest = static_cast<double>(std::numeric_limits<Whole>::min());
    double whole = std::trunc(number);
    return whole >= Lowest && whole < -Lowest ? static_cast<Whole>(whole) : fallback;
}

template <class Whole>
struct WholeReader {
    Whole fallback;

    Whole operator()(bool value) const { return value; }
    Whole operator()(int32_t value) const { return value; }
    Whole operator()(int64_t value) const {
        return value >= std::numeric_limits<Whole>::min() && value <= std::numeric_limits<Whole>::max()
                   ? static_cast<Whole>(value)
                   : fallback;
    }
    Whole operator()(float value) const { return ToWhole<Whole>(value, fallback); }
    Whole operator()(double value) const { return ToWhole<Whole>(value, fallback); }
    Whole operator()(const std::string& text) const {
        if (auto whole = ParseNumber<int64_t>(text)) return (*this)(*whole);
        if (auto number = ParseNumber<double>(text)) return (*this)(*number);
        return fallback;
    }
    template <class Other>
    Whole operator()(const Other&) const {
        return fallback;
    }
};

template <class Real>
struct RealReader {
    Real fallback;

    Real operator()(const std::string& text) const { return ParseNumber<Real>(text).value_or(fallback); }
    Real operator()(bool value) const { return value ? Real(1) : Real(0); }
    template <class Other>
    Real operator()(const Other& value) const {
        if constexpr (std::is_arithmetic_v<Other>)
            return static_cast<Real>(value);
        else
            return fallback;
    }
};

template <class Real>
std::string RealText(Real value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    char text[64];
    // Whole values keep all digits; others take the shortest form that reads back the same.
    auto result = std::abs(value) < Real(1e15)
                      ? std::to_chars(text, text + sizeof text, value, std::chars_format::fixed)
                      : std::to_chars(text, text + sizeof text, value);
    std::replace(text, result.ptr, 'e', 'E');
    return {text, result.ptr};
}

// Texts come from outside, too; what is nested deeper would overrun the stack.
constexpr int DeepestJson = 300;

Value FromJson(const nlohmann::ordered_json& json, int depth = 1) {
    if (depth > DeepestJson) throw std::length_error("nested too deeply");
    using Type = nlohmann::ordered_json::value_t;
    switch (json.type()) {
        case Type::boolean: return json.get<bool>();
        case Type::number_integer:
        case Type::number_unsigned: {
            if (json.type() == Type::number_unsigned && json.get<uint64_t>() > INT64_MAX)
                return json.get<double>();
            int64_t whole = json.get<int64_t>();
            if (whole >= INT32_MIN && whole <= INT32_MAX) return static_cast<int32_t>(whole);
            return whole;
        }
        case Type::number_float: return json.get<double>();
        case Type::string: return json.get_ref<const std::string&>();
        case Type::array: {
            ValueList list;
            list.reserve(json.size());
            for (const auto& element : json) list.push_back(FromJson(element, depth + 1));
            return list;
        }
        case Type::object: {
            ValueMap map;
            for (const auto& [key, member] : json.items()) map.Set(key, FromJson(member, depth + 1));
            return map;
        }
        default: return {};
    }
}

nlohmann::ordered_json ToJson(const Value& value) {
    switch (value.GetKind()) {
        case Value::Kind::Bool: return value.AsBool();
        case Value::Kind::Int:
        case Value::Kind::Long: return value.AsLong();
        case Value::Kind::Float: return std::stod(RealText(value.AsFloat()));
        case Value::Kind::Double: return value.AsDouble();
        case Value::Kind::Text: return value.GetText();
        case Value::Kind::List: {
            auto json = nlohmann::ordered_json::array();
            for (const Value& element : value.GetList()) json.push_back(ToJson(element));
            return json;
        }
        case Value::Kind::Map: {
            auto json = nlohmann::ordered_json::object();
            for (const auto& [key, member] : value.GetMap()) json[key] = ToJson(member);
            return json;
        }
        default: return nullptr;
    }
}

const Value Nothing;

}  // namespace

bool Value::AsBool(bool fallback) const {
    if (const auto* value = std::get_if<bool>(&data_)) return *value;
    if (IsNumber()) return AsDouble() != 0;
    if (!IsText()) return fallback;
    std::string lower(Trimmed(GetText()));
    for (char& letter : lower) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    if (lower == "true") return true;
    if (lower == "false") return false;
    if (auto number = ParseNumber<double>(lower)) return *number != 0;
    return fallback;
}

int32_t Value::AsInt(int32_t fallback) const { return std::visit(WholeReader<int32_t>{fallback}, data_); }
int64_t Value::AsLong(int64_t fallback) const { return std::visit(WholeReader<int64_t>{fallback}, data_); }
float Value::AsFloat(float fallback) const { return std::visit(RealReader<float>{fallback}, data_); }
double Value::AsDouble(double fallback) const {
    // Single precision widens by its text, so that 0.1 stays 0.1.
    if (const auto* single = std::get_if<float>(&data_))
        return std::isfinite(*single) ? std::stod(RealText(*single)) : *single;
    return std::visit(RealReader<double>{fallback}, data_);
}

std::string Value::AsText(std::string_view fallback) const {
    switch (GetKind()) {
        case Kind::Bool: return std::get<bool>(data_) ? "true" : "false";
        case Kind::Int:
        case Kind::Long: return std::to_string(AsLong());
        case Kind::Float: return RealText(std::get<float>(data_));
        case Kind::Double: return RealText(std::get<double>(data_));
        case Kind::Text: return std::get<std::string>(data_);
        default: return std::string(fallback);
    }
}

const std::string& Value::GetText() const {
    static const std::string Empty;
    const auto* text = std::get_if<std::string>(&data_);
    return text ? *text : Empty;
}

const ValueList& Value::GetList() const& {
    static const ValueList Empty;
    const auto* list = std::get_if<ValueList>(&data_);
    return list ? *list : Empty;
}

const ValueMap& Value::GetMap() const& {
    static const ValueMap Empty;
    const auto* map = std::get_if<ValueMap>(&data_);
    return map ? *map : Empty;
}

ValueMap& Value::MakeMap() {
    if (!IsMap()) data_ = ValueMap();
    return std::get<ValueMap>(data_);
}

const Value& Value::operator[](std::string_view key) const {
    const Value* member = GetMap().Find(std::string(key));
    return member ? *member : Nothing;
}

const Value& Value::operator[](size_t index) const {
    const ValueList& list = GetList();
    return index < list.size() ? list[index] : Nothing;
}

std::optional<Value> ParseJson(std::string_view text, std::string* error) {
    try {
        return FromJson(nlohmann::ordered_json::parse(text));
    } catch (const nlohmann::json::exception& broken) {
        // Behind the name of its class the library says line, column and what is wrong there.
        std::string_view what = broken.what();
        if (error) *error = what.substr(what.find("] ") + 2);
    } catch (const std::length_error& tooDeep) {
        if (error) *error = tooDeep.what();
    }
    return std::nullopt;
}

std::string WriteJson(const Value& value, bool pretty) {
    // Texts from outside may hold broken UTF-8: it is replaced rather than refused.
    return ToJson(value).dump(pretty ? 2 : -1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

}  // namespace engine
