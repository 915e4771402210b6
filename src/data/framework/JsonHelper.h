#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Value.h"
#include "engine/math/Vec.h"

// Lists and places inside a saved record: {"Items":[…]}, {"x":…,"y":…,"z":…}.
namespace Kazven::Data::JsonHelper {

inline engine::ValueMap FromVector(engine::Vec3 v) { return {{"x", v.x}, {"y", v.y}, {"z", v.z}}; }
inline engine::Vec3 ToVector(const engine::Value& saved) {
    return {saved["x"].AsFloat(), saved["y"].AsFloat(), saved["z"].AsFloat()};
}

template <class T>
std::string ToJson(const std::vector<T>& array, bool prettyPrint = false) {
    return engine::WriteJson(engine::ValueMap{{"Items", engine::ValueList(array.begin(), array.end())}},
                             prettyPrint);
}

// Empty for a text that is no such list.
template <class T>
std::vector<T> FromJson(std::string_view json) {
    std::vector<T> items;
    if (auto parsed = engine::ParseJson(json))
        for (const engine::Value& item : (*parsed)["Items"].GetList()) {
            if constexpr (std::is_same_v<T, std::string>)
                items.push_back(item.AsText());
            else
                items.push_back(static_cast<T>(item.AsDouble()));
        }
    return items;
}

}  // namespace Kazven::Data::JsonHelper
