#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "data/profile/UserData.h"
#include "engine/ui/Finger.h"
#include "foundation/ServerClock.h"
#include "local/time/TimeServer.h"
#include "progress/quests/QuestsData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/tutorials/AchiveFloatingBtn.h"
#include "screens/tutorials/TutorialManager.h"
#include "screens/tutorials/TutorialsData.h"
#include "support/Game.h"
#include "ui/UIManager.h"

using namespace Kazven;
using Data::TutorialsData;

namespace {

// What opens without being asked for waits until the player has finished what he does.
struct ByItself : testing::Test {
    Game game;

    void SetUp() override {
        game.SignIn();
        game.Enter();
        TutorialsData::Instance()->ForceCompleteTutorial();  // no tour begins by itself
        TutorialManager::StartTutorial();                    // a quest is followed
    }
    static void SetClock(engine::DateTime now) {
        engine::Get<TimeServer>().SetClock(now);
        engine::Get<ServerClock>().AskNow();
    }
    // The next stage may have to load first.
    void CloseAndWaitFor(const std::string& path) {
        UIManager::CloseAll();
        game.WaitFor(path);
    }
};

}  // namespace

TEST_F(ByItself, ANewDayDisturbsNobody) {
    Data::UserData::Instance()->SetHighestStage(5);             // opens the events
    SetClock(*engine::DateTime::Parse("2027-01-03 23:59:50"));  // a Sunday
    game.Run(3);
    for (const auto& [id, quest] : Data::QuestsData::Instance()->WeeklyQuestDic)
        quest->Set(quest->TableInfo->goal);
    UIManager::CloseAll();
    ShortcutManager::GotoSetting();
    game.Run(10);
    EXPECT_FALSE(Game::Shows("UITotalEvent"));
    engine::Finger::Find("AchiveFloatingBtn")->GetComponent<UI::AchiveFloatingBtn>()->OnClick();
    EXPECT_TRUE(Game::Shows("UIAcquisition")) << "the goal is one of last week";
    CloseAndWaitFor("UITotalEvent");

    SetClock(*engine::DateTime::Parse("2027-01-05 00:00:00"));
    game.Run(3);
    UIManager::CloseAll();
    game.Run(20);
    EXPECT_FALSE(Game::Shows("UITotalEvent")) << "the player has just closed it";
}

TEST_F(ByItself, WhatWaitsToBeToldNeverCoversAnUrgentMessage) {
    UIManager::ShowRetry("The game cannot be saved.", [] {});
    Ingame::GameManager::AddMessageCallback("Thank you!");
    game.Run(1);
    EXPECT_FALSE(Game::Shows("PopupMessage"));
    game.Tap("PopupRetry/Ok");
    game.WaitFor("PopupMessage");
}

TEST_F(ByItself, TheFollowedQuestPaysWhereItSaysSo) {
    for (const auto& [id, quest] : Data::QuestsData::Instance()->WeeklyQuestDic)
        quest->Set(quest->TableInfo->goal);
    game.Run(1);
    game.Tap("AchiveFloatingBtn/Reached/Take");
    EXPECT_TRUE(Game::Shows("UIAcquisition"));
}

TEST_F(ByItself, TimeAwayIsToldWhereNothingElseGoesOn) {
    Game::MakeRich();
    game.Restart();
    SetClock(engine::Get<TimeServer>().Now() + engine::TimeSpan::Of(0, 8, 0, 0));
    game.Enter();
    game.WaitFor("UITotalEvent");
    ShortcutManager::GotoContents(EContents::Shop, {}, true, true);  // as its "Go" does
    game.Run(2);
    EXPECT_FALSE(Game::Shows("UIOfflineReward"));
    CloseAndWaitFor("UIOfflineReward");
}

TEST_F(ByItself, WhatTheRoadOpensIsOpenOnThePageAboveIt) {
    for (auto [page, lock] : {std::pair(EContents::WitchManagement, "UIWitchManagement/Step/Lock"),
                              {EContents::PetManagement, "UIDragonManagement/Promotion/Lock"},
                              {EContents::Lab, "UILabMain/Home/Lock"},
                              {EContents::BattleContents, "UIBattleContents/Gold/Lock"}}) {
        SCOPED_TRACE(lock);
        Data::UserData::Instance()->ThisUser->UserStat.HighestStage = 3;
        ShortcutManager::GotoContents(page, {}, true, false);
        game.Run(1);
        EXPECT_TRUE(Game::Shows(lock));
        Data::UserData::Instance()->SetHighestStage(40);
        UI::UIGame::Present()->CheckButtonLock();  // as after each stage
        EXPECT_FALSE(Game::Shows(lock));
    }
}
