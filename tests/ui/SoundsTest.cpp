#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <set>

#include "battle/presentation/VFXController.h"
#include "data/goals/MiscellaneousData.h"
#include "data/profile/SettingData.h"
#include "engine/core/Time.h"
#include "engine/objects/Scenes.h"
#include "engine/sound/Sound.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Finger.h"
#include "items/inventory/ItemsData.h"
#include "support/Player.h"
#include "ui/AudioController.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;
using testing::Contains;
using testing::IsEmpty;
using testing::Pair;

struct Sounds : testing::Test {
    Player player{{}, "build/content"};

    Sounds() { engine::Instantiate(*engine::Templates::Find("AudioController")); }

    static engine::Sound::Voice Music() {
        for (const auto& voice : engine::Get<engine::Sound>().Playing())
            if (voice.clip.starts_with("Music/")) return voice;
        return {};
    }
    // What begins to sound, and can be heard, within three seconds of the deed, and how often.
    std::map<std::string, size_t> Heard(const std::function<void()>& deed) {
        std::map<std::string, std::set<long>> begins;  // in milliseconds
        double start = engine::Time::SinceStart();
        deed();
        for (int frame = 0; frame < 180; ++frame, player.Frame())
            for (const auto& voice : engine::Get<engine::Sound>().Playing())
                if (voice.volume > 0 && voice.at <= engine::Time::SinceStart() - start)
                    begins[voice.clip].insert(std::lround(1000 * (engine::Time::SinceStart() - voice.at)));
        std::map<std::string, size_t> heard;
        for (const auto& [clip, times] : begins) heard[clip] = times.size();
        return heard;
    }
};

}  // namespace

TEST_F(Sounds, EveryKindOfMomentHasOneUnlessTheGameIsMuted) {
    Data::MiscellaneousData::Instance()->ContentsLockInfoDic.Clear();
    ItemsData::Instance()->AddItem(ItemsData::ITEM_ID_GOLD, 1e6, eItemLogResult::UNKNOWN, false);
    engine::CreateObject("VFXPool");
    auto& effects = engine::CreateObject("Effects").AddComponent<Ingame::VFXController>();
    effects.CommonEffectArray = {"HitFire",       "GenericDeath", "vfx_healing",
                                 "GoldExplosion", "ShieldBursts", "fx_fire"};
    player.Await(effects.LoadCommonVFXList());

    engine::Ref<KazvenUI> popup;
    auto open = [&popup](const char* screen) {
        return [&popup, screen] { popup = UIManager::Open(screen, EUIOpenType::POPUP, false); };
    };
    auto play = [&effects](const char* effect) {
        return [&effects, effect] { effects.Trigger(effect, {}); };
    };
    const std::vector<std::pair<const char*, std::function<void()>>> Moments{
        {"button", [this] { player.Tap("UIWitchManagement/Body/RefStatGroup/Training/x10"); }},
        {"levelup",
         [this] {
             player.Tap(
                 "UIWitchManagement/Body/RefStatGroup/Training/List/TfStatPointContents/WitchStatRow/RefBtn");
         }},
        {"refused", [] { UIManager::ShowToastNotEnoughItem(ItemsData::ITEM_ID_GOLD); }},
        {"hit_fire", play("HitFire")},
        {"dead", play("GenericDeath")},
        {"heal", play("vfx_healing")},
        {"coin", play("GoldExplosion")},
        {"shield_broken", play("ShieldBursts")},
        {"cast_fire", play("fx_fire")},
        {"reward", open("UIAcquisition")},
        {"notice", open("UIOfflineReward")},
        {"promoted", open("UIWitchMergeResult")},
        {"summon", open("UISummonResultPet")},
        {"victory", open("UIContentsResult")},
        {"defeat", open("UIContentsFail_Main")},
    };
    UIManager::Open("UIWitchManagement", EUIOpenType::UNDER_MENU);
    player.Run(0.5);
    for (bool isMuted : {false, true}) {
        Data::SettingData::SetUseSFX(!isMuted);
        for (const auto& [sound, moment] : Moments) {
            auto heard = Heard(moment);
            if (popup) popup->Close();
            if (isMuted)
                EXPECT_THAT(heard, IsEmpty()) << sound;
            else
                EXPECT_THAT(heard, Contains(Pair("Sfx/" + std::string(sound), 1)));
        }
    }
}

TEST_F(Sounds, OnlyManyLevelsOfAStaffEndInAFanfare) {
    constexpr const char* Strengthen = "UIWitchEquipmentInfo/Sheet/RefBtnLevelup";
    Data::MiscellaneousData::Instance()->ContentsLockInfoDic.Clear();
    ItemsData::Instance()->AddItem(ItemsData::ITEM_ID_STAFF_LEVELUP_STONE, 1e6, eItemLogResult::UNKNOWN,
                                   false);
    UIManager::Open("UIWitchManagement", EUIOpenType::UNDER_MENU);
    player.Run(0.5);
    for (const char* way : {"RefTab/Staffs", "RefEquipGroup/List/CellEquipment[0]/Frame"}) {
        player.Tap("UIWitchManagement/Body/" + std::string(way));
        player.Run(0.3);
    }
    engine::Vec2 button = engine::Finger::SpotOf(Strengthen).position;
    EXPECT_EQ(Heard([&] { player.Tap(Strengthen); })["Sfx/equip_lv_up"], 0u);
    EXPECT_EQ(Heard([&] { player.Drag(button, button, 1); })["Sfx/equip_lv_up"], 1u);
}

TEST_F(Sounds, MusicFadesAndThatOfTheFieldGoesOnAfterABoss) {
    constexpr const char *Field = "Music/MAIN_STAGE", *Boss = "Music/MAIN_STAGE_BOSS";
    AudioController::PlayBgm(EBGM::MAIN_STAGE);
    player.Run(10);
    for (double heardOfIt : {10, 20}) {
        AudioController::PlayBgm(EBGM::MAIN_STAGE_BOSS);
        player.Run(0.15);
        EXPECT_EQ(Music().clip, Field);
        EXPECT_NEAR(Music().volume, 0.5f, 0.1f);
        player.Run(10);
        EXPECT_EQ(Music().clip, Boss);
        EXPECT_NEAR(Music().at, 10, 0.3) << "a boss has it from the beginning";

        AudioController::PlayBgm(EBGM::MAIN_STAGE);
        player.Run(10.3);
        EXPECT_EQ(Music().clip, Field);
        EXPECT_NEAR(Music().at, heardOfIt + 10, 1);
    }
}

TEST_F(Sounds, MusicGrowsLouderOnlyWhenNoOtherScreenOpens) {
    AudioController::PlayBgm(EBGM::MAIN_STAGE);
    AudioController::SetUIAudio();
    player.Run(1);
    EXPECT_FLOAT_EQ(Music().volume, 0.3f);
    AudioController::RevertUIAudio();
    player.Run(1.5);
    EXPECT_FLOAT_EQ(Music().volume, 0.3f);
    player.Run(4);
    EXPECT_FLOAT_EQ(Music().volume, 1);
    // When it is switched on, it sounds at once.
    AudioController::MuteBGM(true);
    player.Run(1);
    AudioController::MuteBGM(false);
    player.Run(0.5);
    EXPECT_GT(Music().volume, 0.1f);
}

}  // namespace Kazven::UI
