#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/data/Value.h"

namespace Kazven::Data {

// A truth value, or "true" or "false" in any case. Nothing for all else, numbers included.
std::optional<bool> SavedBool(const engine::Value& value);

// How saved values become fields: numbers may have come as texts. A text that is no number reads as 0; what
// is neither true nor false throws.
void ConvertSaved(const engine::Value& value, int32_t& field);
void ConvertSaved(const engine::Value& value, int64_t& field);
void ConvertSaved(const engine::Value& value, float& field);
void ConvertSaved(const engine::Value& value, double& field);
void ConvertSaved(const engine::Value& value, bool& field);
void ConvertSaved(const engine::Value& value, std::string& field);
void ConvertSaved(const engine::Value& value, std::vector<int32_t>& field);  // kept when the value is no list
template <engine::NamedEnum E>
void ConvertSaved(const engine::Value& value, E& field) {
    int32_t number = 0;
    ConvertSaved(value, number);
    field = static_cast<E>(number);
}

// Reads a field of a saved record. Without its key the field stays as it is, and the answer is false.
template <class T>
bool ReadSaved(const engine::ValueMap& dicData, const std::string& key, T& field) {
    const engine::Value* value = dicData.Find(key);
    if (value) ConvertSaved(*value, field);
    return value != nullptr;
}

// The elements of a saved list. Lists come back from the cloud as maps whose keys are the places; places
// without a value hold nothing.
engine::ValueList SavedList(const engine::Value& value);

[[noreturn]] void FailSaved(const std::string& key);

// The same for a field that no record may lack: without its key it throws.
template <class T>
void NeedSaved(const engine::ValueMap& dicData, const std::string& key, T& field) {
    if (!ReadSaved(dicData, key, field)) FailSaved(key);
}

}  // namespace Kazven::Data
