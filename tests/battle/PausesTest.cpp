#include <gtest/gtest.h>

#include "battle/directors/kzGameDirector.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// A question over a lost connection over a result: the battle goes on when the last of them has gone, and only who
// fought before fights.
TEST(Pauses, EndWithTheLastOne) {
    constexpr float Speed = 1.2f;
    Battle battle;
    GameManager& game = *battle.game;
    game.GameSpeed = Speed;
    game.RefCurrentDirector->ResumeWave();
    PetBehaviour& pet = battle.AddPet(Battle::Whisk);
    MonsterBehaviour& shooter = battle.AddMonster(Battle::Puddling);
    battle.Frame();
    ASSERT_TRUE(battle.monsters->MakeGoldDungeonMonster(Battle::Puddling, {10, 4}, 0, {}));
    CharacterBehaviour& target = *battle.monsters->MonsterBhList.back();
    for (const auto& unit : {&shooter.RefDamageable, &target.RefDamageable}) (*unit)->isImmortal = true;

    struct Case {
        const char* what;  // p, r: pause and resume; P, R: those of a trial's end
        bool goesOn;
    } cases[] = {{"p", false}, {"pr", true},   {"ppr", false}, {"pprr", true}, {"pPRr", true}, {"prr", true},
                 {"r", true},  {"prp", false}, {"P", false},   {"PprR", true}, {"pPR", false}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        pet.ChangeState(EDragonState::Attack);
        shooter.SetFiring(true);
        for (char step : std::string(each.what)) {
            if (step == 'p') game.PauseGame();
            if (step == 'r') game.ResumeGame();
            if (step == 'P') game.PauseGame2();
            if (step == 'R') game.ResumeGame2();
        }
        battle.Frame();
        EXPECT_EQ(game.GameSpeed, each.goesOn ? Speed : 0);
        EXPECT_FALSE(target.IsFiring);
        bool endsWithTrial = std::string(each.what).back() == 'R';  // which leaves the units as they are
        EXPECT_EQ(shooter.IsFiring, each.goesOn && !endsWithTrial);
        EXPECT_EQ(pet.GetCurrState(), each.goesOn && !endsWithTrial ? "Attack" : "Wait");
        while (game.IsPaused()) game.ResumeGame();
    }
}

// A stage that was loading when the connection broke brings its monsters into the pause.
TEST(Pauses, AreForgottenByWhoCameLater) {
    Battle battle;
    battle.game->PauseGame();
    MonsterBehaviour& late = battle.AddMonster(Battle::Puddling);
    battle.Frame();
    ASSERT_TRUE(late.IsFiring);
    battle.game->DisconnectState();
    EXPECT_FALSE(late.IsFiring);
    battle.game->ResumeGame();
    EXPECT_TRUE(late.IsFiring);
}

}  // namespace
