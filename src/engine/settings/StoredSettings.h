#pragma once

#include <string>
#include <string_view>

namespace engine {

// Small values that outlive a run on this machine, one file in the data folder. Changes are written by Flush,
// when the player leaves the program and when it ends; killing the program at any moment leaves the state of
// the last flush. A value of another kind than asked for reads as absent.
namespace StoredSettings {

bool Has(std::string_view key);
int GetInt(std::string_view key, int fallback = 0);
float GetFloat(std::string_view key, float fallback = 0);
std::string GetText(std::string_view key, std::string_view fallback = "");

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);

void Delete(std::string_view key);
void DeleteAll();
// False, and one log line, when the file could not be written.
bool Flush();

}  // namespace StoredSettings

}  // namespace engine
