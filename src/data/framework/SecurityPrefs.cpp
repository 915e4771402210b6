#include "data/framework/SecurityPrefs.h"

#include "engine/core/App.h"
#include "engine/core/Files.h"
#include "engine/crypto/Crypto.h"
#include "engine/crypto/Guid.h"
#include "engine/data/Numbers.h"
#include "engine/data/Value.h"
#include "engine/settings/StoredSettings.h"

namespace Kazven::Data {

namespace {

namespace Crypto = engine::Crypto;
namespace StoredSettings = engine::StoredSettings;
using engine::AsBytes;

constexpr size_t HashLength = 32;  // hexadecimal digits

// What the entries are locked with. With the three texts of the key file anybody can read them; what the
// file lacks is made and kept there.
class Keys final : public engine::Service {
public:
    Keys() {
        constexpr int Rounds = 1000;
        constexpr size_t KeyLength = 32, VectorLength = 16;
        engine::Value file = ReadOrMake();
        const std::string& salt = file["salt"].GetText();
        saltForKey =
            engine::ToBase64(Crypto::Pbkdf2(file["key_password"].GetText(), AsBytes(salt), Rounds, 16));
        key =
            Crypto::Pbkdf2(file["value_password"].GetText(), AsBytes(salt), Rounds, KeyLength + VectorLength);
        vector.assign(key.begin() + KeyLength, key.end());
        key.resize(KeyLength);
    }

    std::string saltForKey;
    engine::Bytes key, vector;

private:
    static engine::Value ReadOrMake() {
        auto path = engine::App::Current().Options().data / "secure_settings.json";
        auto text = engine::ReadFile(path);
        engine::Value file = text ? engine::ParseJson(*text).value_or(engine::Value()) : engine::Value();
        bool complete = true;
        for (const char* name : {"key_password", "value_password", "salt"}) {
            if (!file[name].GetText().empty()) continue;
            file.MakeMap().Set(name, engine::Guid::Make().Text());
            complete = false;
        }
        if (!complete) engine::WriteFileSafely(path, engine::WriteJson(file, true), true);
        return file;
    }
};

Keys& TheKeys() { return engine::Get<Keys>(); }
std::string EntryOf(std::string_view key) {
    return SecurityPrefs::MakeHash(std::string(key) + TheKeys().saltForKey);
}

template <class T>
T ReadNumber(const std::string& text, T fallback) {
    return engine::ParseNumber<T>(text).value_or(fallback);
}

}  // namespace

std::string SecurityPrefs::MakeHash(std::string_view text) { return Crypto::Md5(AsBytes(text)); }
std::string SecurityPrefs::Encrypt(std::string_view input) {
    return engine::ToBase64(Crypto::AesEncrypt(AsBytes(input), TheKeys().key, TheKeys().vector));
}
std::optional<std::string> SecurityPrefs::Decrypt(std::string_view input) {
    auto bytes = engine::FromBase64(input);
    auto text = bytes ? Crypto::AesDecrypt(*bytes, TheKeys().key, TheKeys().vector) : std::nullopt;
    return text ? std::optional(engine::AsText(*text)) : std::nullopt;
}

void SecurityPrefs::SetSecurityValue(std::string_view key, std::string_view value) {
    StoredSettings::SetText(EntryOf(key), Encrypt(std::string(value) + MakeHash(value)));
}
std::string SecurityPrefs::GetSecurityValue(std::string_view key) {
    auto text = Decrypt(StoredSettings::GetText(EntryOf(key)));
    if (!text || text->size() < HashLength) return "";
    std::string value = text->substr(0, text->size() - HashLength);
    return MakeHash(value) == text->substr(value.size()) ? value : "";
}

void SecurityPrefs::SetFloat(std::string_view key, float value) {
    SetSecurityValue(key, engine::Value(value).AsText());
}
int32_t SecurityPrefs::GetInt(std::string_view key, int32_t defaultValue) {
    return ReadNumber(GetSecurityValue(key), defaultValue);
}
int64_t SecurityPrefs::GetLong(std::string_view key, int64_t defaultValue) {
    return ReadNumber(GetSecurityValue(key), defaultValue);
}
float SecurityPrefs::GetFloat(std::string_view key, float defaultValue) {
    return ReadNumber(GetSecurityValue(key), defaultValue);
}
std::string SecurityPrefs::GetString(std::string_view key, std::string_view defaultValue) {
    std::string value = GetSecurityValue(key);
    return value.empty() ? std::string(defaultValue) : value;
}

void SecurityPrefs::DeleteKey(std::string_view key) { StoredSettings::Delete(EntryOf(key)); }
void SecurityPrefs::DeleteAll() { StoredSettings::DeleteAll(); }
void SecurityPrefs::Save() { StoredSettings::Flush(); }

}  // namespace Kazven::Data
