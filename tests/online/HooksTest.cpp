#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "online/Game.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/cloud/SaveSchedule.h"
#include "online/startup/ApplicationManager.h"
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
    ask("reminder", outer.MakeNotification);
    ask("click", outer.PlayClickButton);
    ask("music", outer.MuteBGM);
    ask("sounds", outer.MuteSFX);
    ask("game speed", outer.GameSpeed);
    ask("shaking", outer.CameraShake);
    const UI::UIManager& ui = *UI::UIManager::Instance();
    ask("time away", ui.OpenUIOfflineReward);
    ask("counts", ui.RefreshTopBar);
    ask("banner", ui.RefreshIngameMessage);
    ask("stage rewards", ui.ShowStageRewardText);
    ask("currencies", ui.SetUITopbar);
    ask("no more currencies", ui.ClearCustomCurrency);
    ask("currencies of a screen", ui.AddCustomCurrency);
    ask("battle menu", ui.CloseBattleMenu);
    const Data::ItemsData& items = *Data::ItemsData::Instance();
    ask("quick inventory", items.CreateInventoryItem);
    ask("store", items.StartStorePurchase);
    ask("event pass", items.PurchaseEventPass);
    ask("connections", ApplicationManager::Instance()->CloseConnections);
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
