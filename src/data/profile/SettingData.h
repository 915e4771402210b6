#pragma once

#include <concepts>
#include <string>
#include <string_view>

#include "data/framework/KazvenData.h"
#include "foundation/SlangFilter.h"
#include "foundation/enums/ESelectLanguage.h"

namespace Kazven::Data {

// Keys of the settings that stay on this device.
namespace PrefsKey {
inline constexpr std::string_view ALREADY_INSTALLED = "AlreadyInstalled";
inline constexpr std::string_view HIT_VFX = "HitVfx";
inline constexpr std::string_view BGM = "bgm";
inline constexpr std::string_view SFX = "sfx";
inline constexpr std::string_view Language = "Language";
inline constexpr std::string_view AUTO_SKILL = "Auto_Skill";
inline constexpr std::string_view CAMERA_SHAKE = "CameraShake";
inline constexpr std::string_view FRAME = "Frame";
inline constexpr std::string_view LAST_LOGIN = "LAST_LOGIN";  // name of an ELoginType
}  // namespace PrefsKey

// The player's settings, and the words that chat and names must not hold. Every change takes effect and is
// stored at once, but for the language: texts change at the next start.
class SettingData : public MonoSingleton<SettingData>, public IData {
public:
    static bool UseHitVFX();
    static bool UseBGM();
    static bool UseSFX();
    static bool AutoSkill();
    static bool CameraShake();
    static int Frame();
    static ESelectLanguage Language();
    static void SetUseHitVFX(bool use);
    static void SetUseBGM(bool use);
    static void SetUseSFX(bool use);
    static void SetAutoSkill(bool use);
    static void SetCameraShake(bool use);
    static void SetFrame(int frame);
    static void SetLanguage(ESelectLanguage language);

    // As devices call it: "ko".
    static std::string_view CodeOf(ESelectLanguage language);

    // Brings the stored settings back.
    static void SyncUserSetting();
    // The stored language, else the device's.
    static void InitSelectLanguage();

    engine::Task<> InitializeAsync() override;
    // True when the text holds a banned word; `filterString` is the text to show.
    bool GetStringFilter(std::string_view filterTarget, std::string& filterString) const;

    // --- any stored setting

    static bool HasKey(std::string_view key);
    static int GetInt(std::string_view key);
    static float GetFloat(std::string_view key);
    static std::string GetString(std::string_view key);
    static bool GetBool(std::string_view key) { return GetInt(key) == 1; }
    static void Set(std::string_view key, std::same_as<bool> auto value) { Set(key, value ? 1 : 0); }
    static void Set(std::string_view key, int value);
    static void Set(std::string_view key, float value);
    static void Set(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
    static void SaveData();
    static void ClearData();

private:
    ChatFilter::SlangFilter m_Filter;
};

}  // namespace Kazven::Data
