#include "data/framework/SavedFields.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

#include "engine/data/Numbers.h"
#include "foundation/KZUtils.h"

namespace Kazven::Data {

void ConvertSaved(const engine::Value& value, int32_t& field) { field = KZUtils::GetIntFromObject(value); }
void ConvertSaved(const engine::Value& value, int64_t& field) { field = KZUtils::GetLongFromObject(value); }
void ConvertSaved(const engine::Value& value, float& field) { field = KZUtils::GetFloatFromObject(value); }
void ConvertSaved(const engine::Value& value, double& field) { field = KZUtils::GetDoubleFromObject(value); }
void ConvertSaved(const engine::Value& value, std::string& field) { field = value.AsText(); }
void ConvertSaved(const engine::Value& value, bool& field) {
    auto truth = SavedBool(value);
    if (!truth) throw std::invalid_argument("'" + value.AsText() + "' is neither true nor false");
    field = *truth;
}

std::optional<bool> SavedBool(const engine::Value& value) {
    if (value.IsBool()) return value.AsBool();
    auto says = [text = engine::Trimmed(value.GetText())](std::string_view word) {
        return std::ranges::equal(text, word, {}, [](unsigned char letter) { return std::tolower(letter); });
    };
    if (says("true")) return true;
    if (says("false")) return false;
    return std::nullopt;
}
void ConvertSaved(const engine::Value& value, std::vector<int32_t>& field) {
    if (!value.IsList() && !value.IsMap()) return;
    field.clear();
    for (const engine::Value& number : SavedList(value)) field.push_back(KZUtils::GetIntFromObject(number));
}

engine::ValueList SavedList(const engine::Value& value) {
    constexpr int32_t LongestList = 10'000;
    if (!value.IsMap()) return value.GetList();
    engine::ValueList list;
    for (const auto& [key, element] : value.GetMap()) {
        auto place = KZUtils::ParseInt(key);
        if (!place || *place < 0 || *place >= LongestList) continue;
        if (static_cast<size_t>(*place) >= list.size()) list.resize(static_cast<size_t>(*place) + 1);
        list[static_cast<size_t>(*place)] = element;
    }
    return list;
}

void FailSaved(const std::string& key) { throw std::invalid_argument("a saved record lacks '" + key + "'"); }

}  // namespace Kazven::Data
