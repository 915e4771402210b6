#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/core/OuterBattle.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "online/cloud/KazvenFirebase.h"
#include "support/Game.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven {

// What one part of the game leaves to another, and who fills it at present.
static std::map<std::string, std::string> Owners() {
    std::map<std::string, std::string> owners;
    auto ask = [&owners](const char* name, const auto& hook) {
        if constexpr (requires { hook.target_type(); })
            owners[name] = hook.target_type().name();
        else
            owners[name] = hook ? "somebody" : "nobody";
    };
    const OuterServices& outer = Outer();
    ask("toast", outer.ShowToast);
    ask("toast without ground", outer.ShowToastNoAlpha);
    ask("message", outer.ShowPopupMessage);
    ask("music", outer.MuteBGM);
    ask("sounds", outer.MuteSFX);
    ask("permission to save", outer.MayWrite);
    ask("saving", outer.SaveServerData);
    ask("saving at once", outer.ForceSaveToRealtimeDatabase);
    ask("too few", outer.ShowToastNotEnoughItem);
    ask("message afterwards", outer.AddMessageCallback);
    ask("purchases", outer.AddPurchaseCallBack);
    ask("screen afterwards", outer.AddReserveUI);
    ask("time away", outer.OpenUIOfflineReward);
    ask("counts", outer.RefreshTopBar);
    ask("stage rewards", outer.ShowStageRewardText);
    ask("stats of units", outer.ApplyData);
    ask("skills of units", outer.AddSkill);
    ask("looks of the witch", outer.DressWitch);
    ask("gold of units", outer.GoldOfUnits);
    ask("progress", outer.ProgressOf);
    ask("guide", outer.GuideStep);
    ask("tours", outer.CheckContentsTuto);
    ask("portraits", outer.ShowPortraitDone);
    ask("ranking", outer.SendStageRankingUpdate);
    ask("first purchase", outer.Track1st_Purchase);
    ask("waiting", outer.BlockInput);
    const OuterBattle& battle = engine::Get<OuterBattle>();
    ask("dialogues", battle.IsPlayingDialogue);
    ask("tours over the fight", battle.IsPlayingContentsTuto);
    ask("start of the guide", battle.StartTutorial);
    ask("followed quest", battle.InitAchiveFloating);
    ask("goal buttons", battle.SetActiveFloatingBtn);
    ask("name", battle.AskForName);
    ask("reserved screens", battle.OpenContents);
    const BehaviourTracker& tracker = *BehaviourTracker::Instance();
    ask("deeds for quests", tracker.Quests);
    ask("deeds for the guide", tracker.Guide);
    ask("deeds for events", tracker.Events);
    ask("lifetime counters", tracker.CounterOf);
    const UI::UIManager& ui = *UI::UIManager::Instance();
    ask("banner", ui.RefreshIngameMessage);
    ask("battle menu", ui.CloseBattleMenu);
    ask("sleep", ui.IsAsleep);
    const Data::ItemsData& items = *Data::ItemsData::Instance();
    ask("quick inventory", items.CreateInventoryItem);
    ask("store", items.StartStorePurchase);
    ask("event pass", items.PurchaseEventPass);
    ask("loading text", KazvenFirebase::Instance()->SetLoading);
    ask("chat", KazvenFirebase::Instance()->ReleaseChat);
    ask("fight", SaveSchedule::Instance()->StopGame);
    return owners;
}

TEST(Play, LeavesNoHookUnfilled) {
    std::map<std::string, std::string> before;
    {
        World nothingStarted;
        before = Owners();
    }
    Game game;
    game.SignIn();
    game.Enter();
    game.Run(1);
    for (const auto& [name, owner] : Owners()) EXPECT_NE(owner, before.at(name)) << name;
}

}  // namespace Kazven
