#include <gtest/gtest.h>

#include "data/framework/SecurityPrefs.h"
#include "data/profile/SettingData.h"
#include "engine/core/Files.h"
#include "engine/device/Device.h"
#include "engine/settings/StoredSettings.h"
#include "foundation/OuterServices.h"
#include "support/World.h"

using namespace Kazven;
using namespace Kazven::Data;

TEST(Settings, StartWithTheDeviceAndComeBackAsTheyWereLeft) {
    World w;
    bool musicMuted = false;
    auto mute = std::exchange(Outer().MuteBGM, [&](bool muted) { musicMuted = muted; });
    engine::Get<engine::Device>().Language = "ja";
    SettingData::SyncUserSetting();
    EXPECT_EQ(SettingData::Language(), ESelectLanguage::JA);
    EXPECT_EQ(SettingData::Frame(), 60);
    EXPECT_EQ(engine::Get<engine::Device>().FrameRate, 60);
    EXPECT_TRUE(SettingData::UseBGM());
    EXPECT_TRUE(SettingData::CameraShake());
    EXPECT_FALSE(SettingData::HasKey(PrefsKey::BGM));  // only what was changed is stored

    SettingData::Set(PrefsKey::ALREADY_INSTALLED, 1);
    SettingData::Set(PrefsKey::BGM, false);
    SettingData::Set(PrefsKey::AUTO_SKILL, 2);
    SettingData::Set(PrefsKey::Language, "Elvish");
    SettingData::SyncUserSetting();
    EXPECT_FALSE(SettingData::UseBGM());
    EXPECT_TRUE(musicMuted);
    EXPECT_TRUE(SettingData::UseSFX());
    EXPECT_FALSE(SettingData::AutoSkill());
    EXPECT_EQ(SettingData::Language(), ESelectLanguage::KOR);
    Outer().MuteBGM = mute;
}

TEST(Settings, BannedWordsMayBeNumbersOrMissing) {
    World w;
    w.Table("TableStringFilter", "id,filter\n1,darn\n2,18\n3,\n4");
    w.Await(SettingData::Instance()->InitializeAsync());
    std::string shown;
    EXPECT_TRUE(SettingData::Instance()->GetStringFilter("Darn!", shown));
    EXPECT_TRUE(SettingData::Instance()->GetStringFilter("room 18", shown));
    EXPECT_FALSE(SettingData::Instance()->GetStringFilter("hello", shown));
}

TEST(SecurityPrefs, AlteredEntriesReadAsAbsent) {
    World w;
    SecurityPrefs::SetInt("coins", 5);
    SecurityPrefs::SetString("name", "마녀");
    EXPECT_EQ(SecurityPrefs::GetInt("coins"), 5);
    EXPECT_EQ(SecurityPrefs::GetString("name"), "마녀");
    EXPECT_EQ(SecurityPrefs::GetInt("name", 7), 7);

    SecurityPrefs::Save();
    std::string file = *engine::ReadFile(w.Folder / "settings.json");
    EXPECT_EQ(file.find("coins"), std::string::npos);
    const engine::Value entries = *engine::ParseJson(file);
    for (const auto& [key, value] : entries.GetMap()) {
        std::string text = value.AsText();
        text[3] = text[3] == 'A' ? 'B' : 'A';
        engine::StoredSettings::SetText(key, text);
    }
    EXPECT_EQ(SecurityPrefs::GetInt("coins", 9), 9);
    auto rights = std::filesystem::status(w.Folder / "secure_settings.json").permissions();
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}
