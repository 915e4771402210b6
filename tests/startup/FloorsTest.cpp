#include <gtest/gtest.h>

#include <map>

#include "battle/core/OuterBattle.h"
#include "data/goals/BehaviourTracker.h"
#include "foundation/OuterServices.h"
#include "online/cloud/KazvenFirebase.h"
#include "startup/ConnectFloors.h"
#include "support/Game.h"

namespace Kazven {

// What lower floors say to those above them, and who hears it at present.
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
    ask("sleep", outer.IsAsleep);
    ask("end of the fight", outer.StopGame);
    ask("store", outer.StartStorePurchase);
    ask("event pass", outer.PurchaseEventPass);
    ask("deeds for quests", outer.TellQuests);
    ask("deeds for the guide", outer.TellGuide);
    ask("deeds for events", outer.TellEvents);
    ask("lifetime counters", outer.CounterOf);
    ask("rewards of quests", outer.QuestRewardChanged);
    const OuterBattle& battle = engine::Get<OuterBattle>();
    ask("dialogues", battle.IsPlayingDialogue);
    ask("tours over the fight", battle.IsPlayingContentsTuto);
    ask("start of the guide", battle.StartTutorial);
    ask("followed quest", battle.InitAchiveFloating);
    ask("goal buttons", battle.SetActiveFloatingBtn);
    ask("name", battle.AskForName);
    ask("reserved screens", battle.OpenContents);
    return owners;
}

TEST(Floors, LeaveNothingUnheard) {
    World world;
    auto before = Owners();
    ConnectFloors();
    for (const auto& [name, owner] : Owners()) EXPECT_NE(owner, before.at(name)) << name;
}

// The next account begins with nothing of the one before, and nobody counts what it does twice.
TEST(Floors, HearADeedOnceWhoeverPlays) {
    using enum EBehaviour;
    Game game;
    game.SignIn();
    game.Enter();
    for (bool isNextAccount : {false, true}) {
        if (isNextAccount) {
            KazvenFirebase::Instance()->SignOut();
            game.Restart();
            game.WaitFor("UILogin");
            game.Tap("UILogin/Google");
            game.Enter();
        }
        BehaviourTracker::Append(watch_adv, 1, 0);
        EXPECT_EQ(BehaviourTracker::Get(watch_adv), 1);
    }
    game.Restart();
    game.Enter();
    BehaviourTracker::Append(watch_adv, 1, 0);
    EXPECT_EQ(BehaviourTracker::Get(watch_adv), 2);
}

}  // namespace Kazven
