#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Kazven::Data {

// Stored settings that players cannot read or change by hand. An entry that was altered reads as absent. The
// passwords are made at random at the first use and lie in a file that only the user can read.
class SecurityPrefs {
public:
    static void SetInt(std::string_view key, int32_t value) { SetSecurityValue(key, std::to_string(value)); }
    static void SetLong(std::string_view key, int64_t value) { SetSecurityValue(key, std::to_string(value)); }
    static void SetFloat(std::string_view key, float value);
    static void SetString(std::string_view key, std::string_view value) { SetSecurityValue(key, value); }

    static int32_t GetInt(std::string_view key, int32_t defaultValue = 0);
    static int64_t GetLong(std::string_view key, int64_t defaultValue = 0);
    static float GetFloat(std::string_view key, float defaultValue = 0);
    static std::string GetString(std::string_view key, std::string_view defaultValue = "");

    static void DeleteKey(std::string_view key);
    static void DeleteAll();  // every stored setting, plain ones included
    static void Save();

    static std::string MakeHash(std::string_view text);
    static std::string Encrypt(std::string_view input);
    static std::optional<std::string> Decrypt(std::string_view input);

private:
    static void SetSecurityValue(std::string_view key, std::string_view value);
    static std::string GetSecurityValue(std::string_view key);
};

}  // namespace Kazven::Data
