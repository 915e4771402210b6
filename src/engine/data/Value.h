#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/data/OrderedMap.h"

namespace engine {

class Value;
using ValueList = std::vector<Value>;
using ValueMap = OrderedMap<std::string, Value>;

// What tables, saved records, cloud nodes and templates are made of. A value keeps the kind it was given: a
// 64-bit integer never passes through a double.
//
// Reads come in two forms: `AsX()` is lenient (a number, or a text that holds one; else the fallback), `Is…`
// and `Get…` tell the exact kind.
class Value {
public:
    enum class Kind { Nothing, Bool, Int, Long, Float, Double, Text, List, Map };

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool value) : data_(value) {}
    Value(int32_t value) : data_(value) {}
    Value(int64_t value) : data_(value) {}
    Value(long long value) : data_(static_cast<int64_t>(value)) {}
    Value(uint32_t value) : data_(static_cast<int64_t>(value)) {}
    Value(float value) : data_(value) {}
    Value(double value) : data_(value) {}
    Value(const char* value) : data_(std::string(value)) {}
    Value(std::string_view value) : data_(std::string(value)) {}
    Value(std::string value) : data_(std::move(value)) {}
    Value(ValueList value) : data_(std::move(value)) {}
    Value(ValueMap value) : data_(std::move(value)) {}

    Kind GetKind() const { return static_cast<Kind>(data_.index()); }
    bool IsNothing() const { return GetKind() == Kind::Nothing; }
    bool IsBool() const { return GetKind() == Kind::Bool; }
    bool IsText() const { return GetKind() == Kind::Text; }
    bool IsList() const { return GetKind() == Kind::List; }
    bool IsMap() const { return GetKind() == Kind::Map; }
    bool IsWhole() const { return GetKind() == Kind::Int || GetKind() == Kind::Long; }
    bool IsNumber() const { return IsWhole() || GetKind() == Kind::Float || GetKind() == Kind::Double; }

    // Lenient reads. Numbers outside the target's range, and texts that hold no number, give the fallback.
    bool AsBool(bool fallback = false) const;  // a bool, "true"/"false" in any case, or a number other than 0
    int32_t AsInt(int32_t fallback = 0) const;
    int64_t AsLong(int64_t fallback = 0) const;
    float AsFloat(float fallback = 0) const;
    double AsDouble(double fallback = 0) const;
    std::string AsText(std::string_view fallback = "") const;  // numbers in their shortest exact form

    // The text, list or map itself; an empty one when the value is of another kind.
    const std::string& GetText() const;
    const ValueList& GetList() const&;
    const ValueMap& GetMap() const&;
    // Of a value that is about to end: a copy, so that a loop over it is safe.
    ValueList GetList() && { return std::as_const(*this).GetList(); }
    ValueMap GetMap() && { return std::as_const(*this).GetMap(); }
    // Makes the value a map when it is not one yet.
    ValueMap& MakeMap();

    // Member of a map, element of a list; nothing when absent.
    const Value& operator[](std::string_view key) const;
    const Value& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    const Value& operator[](size_t index) const;
    const Value& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }

    friend bool operator==(const Value& a, const Value& b) { return a.data_ == b.data_; }

private:
    std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, ValueList, ValueMap>
        data_;
};

// JSON. Whole numbers become Int when they fit 32 bits, else Long; others Double. A text that is no JSON
// gives nothing, and `error` says where it broke; so does one that is nested hundreds of levels deep.
std::optional<Value> ParseJson(std::string_view text, std::string* error = nullptr);
// Text with line breaks and two spaces of indentation when `pretty`, else without blanks.
std::string WriteJson(const Value& value, bool pretty = false);

}  // namespace engine
