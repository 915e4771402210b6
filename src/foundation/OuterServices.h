#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/App.h"
#include "engine/data/DateTime.h"
#include "engine/routines/Callback.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EContents.h"
#include "foundation/enums/EPortraitType.h"

namespace Kazven::Data {
class CharacterSkill;
struct OfflineRewardInfo;
class Reward;
struct TutorialStepInfo;
}  // namespace Kazven::Data

namespace Kazven {

// All that foundation and rules say to the parts of the game above them, by who hears it. These fill it in at
// start-up (startup/ConnectRules.cpp); until then the defaults do no harm.
struct OuterServices final : engine::Service {
    // --- the cloud, as SaveSchedule asks for it

    std::function<bool()> MayWrite = [] { return false; };
    engine::Callback<void()> SaveServerData;
    // Tells whether the state was stored.
    engine::Callback<void(std::function<void(bool saved)> done)> ForceSaveToRealtimeDatabase;

    // --- messages

    // Without `overlap` a toast right after another one is dropped.
    engine::Callback<void(const std::string& text, bool overlap)> ShowToast;
    engine::Callback<void(const std::string& text)> ShowToastNoAlpha;
    engine::Callback<void(int itemId)> ShowToastNotEnoughItem;
    engine::Callback<void(const std::string& text)> ShowPopupMessage;

    // --- what waits until nothing else is open

    engine::Callback<void(std::string message)> AddMessageCallback;
    // What was gained; `count`: how many were bought, 0 when it was no purchase of several.
    engine::Callback<void(std::vector<Data::Reward> rewards, int count)> AddPurchaseCallBack;
    engine::Callback<void(EContents)> AddReserveUI;

    // --- the battle screen

    engine::Callback<void()> RefreshTopBar;  // counts and the stage
    engine::Callback<void(int itemId, double count)> ShowStageRewardText;
    engine::Callback<void(engine::TimeSpan away, const Data::OfflineRewardInfo& info)> OpenUIOfflineReward;

    // --- units in the fight, by the uid of their record

    engine::Callback<void(const std::string& uid)> ApplyData;  // the unit takes over what the record says now
    engine::Callback<void(const std::string& uid, const std::shared_ptr<Data::CharacterSkill>& skill)>
        AddSkill;
    engine::Callback<void()> DressWitch;                       // she wears something else
    std::function<float()> GoldOfUnits = [] { return 1.0f; };  // what their buffs multiply it by

    // --- guide, tours and quests

    // Behaviours that are states of theirs; nothing for all others.
    std::function<std::optional<int>(EBehaviour)> ProgressOf = [](EBehaviour) { return std::nullopt; };
    // By its place in the guide; nothing past the end.
    std::function<const Data::TutorialStepInfo*(int place)> GuideStep = [](int) { return nullptr; };
    engine::Callback<void(EBehaviour)> CheckContentsTuto;
    engine::Callback<void(EPortraitType)> ShowPortraitDone;  // one can be claimed

    // --- outside services

    engine::Callback<void(int stage)> SendStageRankingUpdate;
    engine::Callback<void()> Track1st_Purchase;
    // No input, as long as somebody holds what it gives.
    std::function<std::shared_ptr<void>()> BlockInput = [] { return nullptr; };

    engine::Callback<void(bool muted)> MuteBGM, MuteSFX;
};

inline OuterServices& Outer() { return engine::Get<OuterServices>(); }

}  // namespace Kazven
