#include "data/profile/SettingData.h"

#include "data/framework/CsvReader.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/settings/StoredSettings.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "foundation/OuterServices.h"

namespace Kazven::Data {

namespace StoredSettings = engine::StoredSettings;

ENGINE_COMPONENT(SettingData);

namespace {

constexpr int NotApplied = -1, DefaultFrame = Const::TARGET_FRAME_RATE;

struct Current final : engine::Service {
    bool useHitVFX = true, useBGM = true, useSFX = true, autoSkill = false, cameraShake = true;
    int frame = NotApplied;
    ESelectLanguage language = ESelectLanguage::KOR;
};

Current& Applied() { return engine::Get<Current>(); }

bool Change(bool& setting, bool value, std::string_view key) {
    if (setting == value) return false;
    setting = value;
    SettingData::Set(key, value);
    return true;
}

bool StoredBool(std::string_view key, bool fallback) {
    return StoredSettings::GetInt(key, fallback ? 1 : 0) == 1;
}

ESelectLanguage LanguageOfDevice() {
    for (ESelectLanguage language : engine::EnumMembers<ESelectLanguage>())
        if (SettingData::CodeOf(language) == engine::Get<engine::Device>().Language) return language;
    return ESelectLanguage::ENG;
}

}  // namespace

bool SettingData::UseHitVFX() { return Applied().useHitVFX; }
bool SettingData::UseBGM() { return Applied().useBGM; }
bool SettingData::UseSFX() { return Applied().useSFX; }
bool SettingData::AutoSkill() { return Applied().autoSkill; }
bool SettingData::CameraShake() { return Applied().cameraShake; }
int SettingData::Frame() { return Applied().frame; }
ESelectLanguage SettingData::Language() { return Applied().language; }

void SettingData::SetUseHitVFX(bool use) { Change(Applied().useHitVFX, use, PrefsKey::HIT_VFX); }
void SettingData::SetUseBGM(bool use) {
    if (Change(Applied().useBGM, use, PrefsKey::BGM)) Outer().MuteBGM(!use);
}
void SettingData::SetUseSFX(bool use) {
    if (Change(Applied().useSFX, use, PrefsKey::SFX)) Outer().MuteSFX(!use);
}
void SettingData::SetAutoSkill(bool use) { Change(Applied().autoSkill, use, PrefsKey::AUTO_SKILL); }
void SettingData::SetCameraShake(bool use) { Change(Applied().cameraShake, use, PrefsKey::CAMERA_SHAKE); }

void SettingData::SetFrame(int frame) {
    if (Applied().frame == frame) return;
    Applied().frame = frame;
    engine::Get<engine::Device>().FrameRate = frame;
    Set(PrefsKey::FRAME, frame);
}

void SettingData::SetLanguage(ESelectLanguage language) {
    if (Applied().language == language) return;
    Applied().language = language;
    Set(PrefsKey::Language, engine::EnumName(language));
    engine::Log::Info("SettingData", "ChangeLangueage : " + engine::EnumName(language));
}

std::string_view SettingData::CodeOf(ESelectLanguage language) {
    switch (language) {
        case ESelectLanguage::KOR: return "ko";
        case ESelectLanguage::ENG: return "en";
        case ESelectLanguage::JA: return "ja";
        case ESelectLanguage::ZH_CH: return "zh-Hans";
        case ESelectLanguage::ZH_TW: return "zh-Hant";
    }
    return "";
}

void SettingData::SyncUserSetting() {
    bool known = StoredBool(PrefsKey::ALREADY_INSTALLED, false);
    SetUseHitVFX(!known || StoredBool(PrefsKey::HIT_VFX, true));
    SetUseBGM(!known || StoredBool(PrefsKey::BGM, true));
    SetUseSFX(!known || StoredBool(PrefsKey::SFX, true));
    SetAutoSkill(known && StoredBool(PrefsKey::AUTO_SKILL, false));
    SetCameraShake(!known || StoredBool(PrefsKey::CAMERA_SHAKE, true));
    SetFrame(known ? StoredSettings::GetInt(PrefsKey::FRAME, DefaultFrame) : DefaultFrame);
    InitSelectLanguage();
}

void SettingData::InitSelectLanguage() {
    SetLanguage(HasKey(PrefsKey::Language)
                    ? EnumHelper::ConvertStringToEnum<ESelectLanguage>(GetString(PrefsKey::Language))
                    : LanguageOfDevice());
    KZLocalization::ChangeLanguage(KZLocalization::GetLanguageStr(static_cast<int>(Language())));
}

engine::Task<> SettingData::InitializeAsync() {
    for (const Row& row : co_await CsvReader::LoadTable("TableStringFilter"))
        if (std::string word = row.Text("filter"); !word.empty()) m_Filter.AddSlang(word);
}
bool SettingData::GetStringFilter(std::string_view filterTarget, std::string& filterString) const {
    return m_Filter.Filter(filterTarget, filterString);
}

bool SettingData::HasKey(std::string_view key) { return StoredSettings::Has(key); }
int SettingData::GetInt(std::string_view key) { return StoredSettings::GetInt(key); }
float SettingData::GetFloat(std::string_view key) { return StoredSettings::GetFloat(key); }
std::string SettingData::GetString(std::string_view key) { return StoredSettings::GetText(key); }
void SettingData::Set(std::string_view key, int value) {
    StoredSettings::SetInt(key, value);
    SaveData();
}
void SettingData::Set(std::string_view key, float value) {
    StoredSettings::SetFloat(key, value);
    SaveData();
}
void SettingData::Set(std::string_view key, std::string_view value) {
    StoredSettings::SetText(key, value);
    SaveData();
}
void SettingData::Delete(std::string_view key) { StoredSettings::Delete(key); }
void SettingData::SaveData() { StoredSettings::Flush(); }
void SettingData::ClearData() { StoredSettings::DeleteAll(); }

}  // namespace Kazven::Data
