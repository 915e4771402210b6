/*
 * Moves a FramePace and the TimeServer forward together by hand, and checks that a gap of eight
 * hours between two steps reaches the offline reward with its full length, while a gap of one
 * second leaves it untouched.
 */
#include <gtest/gtest.h>

#include "data/profile/UserData.h"
#include "foundation/OuterServices.h"
#include "local/time/FramePace.h"
#include "local/time/TimeServer.h"
#include "support/Game.h"
#include "ui/UIManager.h"

using namespace Kazven;

TEST(Away, TheSleepOfTheMachineCounts) {
    Game game;
    game.SignIn();
    game.Enter();
    Data::UserData::Instance()->SetHighestStage(400);
    engine::TimeSpan away;
    Outer().OpenUIOfflineReward = [&](engine::TimeSpan time, auto&&) { away = time; };

    double now = 0;
    FramePace pace;
    pace.Now = [&now] { return now; };
    pace.Begin();
    auto pass = [&](double seconds) {
        // The pace reads `now`, so both clocks have to jump before Step.
        now += seconds;
        auto& server = engine::Get<TimeServer>();
        server.SetClock(server.Now() + engine::TimeSpan::FromSeconds(seconds));
        pace.Step();
        game.Run(2);
    };
    pass(1);
    EXPECT_EQ(away.ticks, 0);
    pass(8 * 3600);
    EXPECT_NEAR(away.TotalHours(), 8, 0.01);
}
