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
class Behaviour;
class CharacterSkill;
struct ItemShopProductInfo;
struct OfflineRewardInfo;
class Quest;
class Reward;
struct TutorialStepInfo;
}  // namespace Kazven::Data

namespace Kazven {

// What rules, widgets and services say to the parts of the game above them, by who hears it. Before the first scene,
// startup/ConnectFloors.cpp fills in all of it; until then the defaults do no harm.
struct OuterServices final : engine::Service {
    // --- the cloud and other services

    std::function<bool()> MayWrite = [] { return false; };
    engine::Callback<void()> SaveServerData;
    // Tells whether the state was stored.
    engine::Callback<void(std::function<void(bool saved)> done)> ForceSaveToRealtimeDatabase;
    engine::Callback<void(const Data::ItemShopProductInfo& product)> StartStorePurchase;
    engine::Callback<void()> Track1st_Purchase;
    engine::Callback<void(int stage)> SendStageRankingUpdate;

    // --- messages

    // Without `overlap` a toast right after another one is dropped.
    engine::Callback<void(const std::string& text, bool overlap)> ShowToast;
    engine::Callback<void(const std::string& text)> ShowToastNoAlpha, ShowPopupMessage;
    engine::Callback<void(int itemId)> ShowToastNotEnoughItem;
    // No input, as long as somebody holds what it gives.
    std::function<std::shared_ptr<void>()> BlockInput = [] { return nullptr; };
    engine::Callback<void(bool muted)> MuteBGM, MuteSFX;

    // --- what waits until nothing else is open

    engine::Callback<void(std::string message)> AddMessageCallback;
    // What was gained; `count`: how many were bought, 0 when it was no purchase of several.
    engine::Callback<void(std::vector<Data::Reward> rewards, int count)> AddPurchaseCallBack;
    engine::Callback<void(engine::TimeSpan away, const Data::OfflineRewardInfo& info)> OpenUIOfflineReward;
    engine::Callback<void(EContents)> AddReserveUI;

    // --- the fight; units by the uid of their record

    std::function<bool()> IsAsleep = [] { return false; };  // it goes on unseen
    engine::Callback<void()> StopGame;                      // for good
    engine::Callback<void(int itemId, double count)> ShowStageRewardText;
    engine::Callback<void(const std::string& uid)> ApplyData;  // the unit takes over what the record says now
    engine::Callback<void(const std::string& uid, const std::shared_ptr<Data::CharacterSkill>& skill)>
        AddSkill;
    engine::Callback<void()> DressWitch;                       // she wears something else
    std::function<float()> GoldOfUnits = [] { return 1.0f; };  // what their buffs multiply it by

    // --- quests, events, guide and tours

    // What the player has done or reached, from BehaviourTracker.
    using Deed = engine::Callback<void(EBehaviour key, int value, int id)>;
    Deed TellQuests, TellGuide, TellEvents;
    // The lifetime counter of a behaviour; nothing without one.
    std::function<Data::Behaviour*(EBehaviour)> CounterOf = [](EBehaviour) { return nullptr; };
    // Behaviours that are states of theirs; nothing for all others.
    std::function<std::optional<int>(EBehaviour)> ProgressOf = [](EBehaviour) { return std::nullopt; };
    // By its place in the guide; nothing past the end.
    std::function<const Data::TutorialStepInfo*(int place)> GuideStep = [](int) { return nullptr; };
    engine::Callback<void(EBehaviour)> CheckContentsTuto;
    engine::Callback<void(const std::string& passKey, int passIndex)> PurchaseEventPass;  // it was paid
    // A reward can be claimed, or no longer.
    engine::Callback<void(const std::shared_ptr<Data::Quest>&)> QuestRewardChanged;
    engine::Callback<void(EPortraitType)> ShowPortraitDone;  // one can be claimed
};

inline OuterServices& Outer() { return engine::Get<OuterServices>(); }

}  // namespace Kazven
