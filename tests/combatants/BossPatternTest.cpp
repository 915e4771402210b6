#include <gtest/gtest.h>

#include "battle/core/SkeletonManager.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/AttackPatternPlayer.h"
#include "engine/assets/Catalogue.h"
#include "engine/data/Format.h"
#include "engine/skeleton/Skeleton.h"
#include "stats/monsters/MonstersData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

class BossPatterns : public testing::Test {
protected:
    BossPatterns() {
        battle.AddPet(Battle::Whisk);
        battle.Await(battle.monsters->PrePoolingMonster("boss_ladymarrow"));
    }
    MonsterBehaviour& AddBoss(std::vector<Pattern> steps = {}) {
        MonsterBehaviour& boss = battle.AddMonster(Battle::Ladymarrow, {16, 0});
        if (!steps.empty()) boss.RefPatternPlayer->Patterns = std::move(steps);
        return boss;
    }
    // What the boss plays, each time that it changes, with the tenth of a second.
    std::string Watch(const MonsterBehaviour& boss, double seconds) {
        std::string seen, last;
        for (int frame = 0; frame < seconds * 60; ++frame) {
            battle.Frame();
            if (boss.RefSkeleton->Playing() == last) continue;
            last = boss.RefSkeleton->Playing();
            seen += (seen.empty() ? "" : ", ") + last + " " + engine::FormatNumber(frame / 60.0, "F1");
        }
        return seen;
    }

    Battle battle;
};

Pattern Step(EPatternType type) {
    Pattern step;
    step.PatternType = type;
    return step;
}
Pattern Attack(const char* animation, int bursts, bool loop = false) {
    Pattern step = Step(EPatternType::Pattern);
    step.PatternAni = animation;
    step.PatternAniLoop = loop;
    step.RepeatCount = bursts;
    return step;
}
Pattern Rest(float seconds) {
    Pattern step = Step(EPatternType::Wait);
    step.WaitTime = seconds;
    return step;
}
Pattern GoTo(const char* place, float speed) {
    Pattern step = Step(EPatternType::Move);
    step.MovePosKey = place;
    step.MoveSpeed = speed;
    return step;
}

TEST_F(BossPatterns, StepsFollowOneAnother) {
    // The shot leaves 0.45 s into "Attack", further ones come every 1.2 s.
    struct Case {
        const char* name;
        std::vector<Pattern> steps;
        const char* plays;  // in the first three seconds
    } cases[] = {
        {"one shot and a rest", {Rest(1), Attack("Attack", 1), Rest(1)}, "Idle 0.0, Attack 1.0, Idle 1.9"},
        {"a long attack",
         {Attack("Loop", 2), Rest(9)},
         "Loop_Start 0.0, Loop_Idle 0.5, Loop_Finish 1.9, Idle 2.4"},
        {"over and over", {Attack("Attack", 2, true), Rest(1)}, "Attack 0.0, Idle 1.7, Attack 2.7"},
        {"no shot at all", {Attack("Attack", 0, true), Rest(9)}, "Idle 0.0"},
        {"on its way", {GoTo("P34", 3), Attack("Attack", 1), Rest(9)}, "Idle 0.0, Attack 2.0, Idle 2.9"},
    };
    for (Case& each : cases) {
        SCOPED_TRACE(each.name);
        MonsterBehaviour& boss = AddBoss(std::move(each.steps));
        EXPECT_EQ(Watch(boss, 3), each.plays);
        boss.ForceDie();
        battle.monsters->ClearMonsterAll();
        battle.Run(2);
    }
}

// Each shipped one attacks on and on, and comes to its last attack again.
TEST_F(BossPatterns, OfShippedBossesNeverEnd) {
    constexpr int LongestPause = 4 * 60;  // frames
    battle.party->CharacterBhList.front()->RefDamageable->isImmortal = true;
    for (const auto& [id, row] : Data::MonstersData::Instance()->MonsterInfoDic) {
        if (!row->isBoss || !engine::Get<engine::Catalogue>().Find(row->prefab)) continue;
        SCOPED_TRACE(row->prefab);
        battle.Await(battle.monsters->PrePoolingMonster(row->prefab));
        MonsterBehaviour& boss = battle.AddMonster(id, {16, 0});
        boss.RefDamageable->isImmortal = true;
        std::string lastAttack;
        for (const Pattern& step : boss.RefPatternPlayer->Patterns)
            if (!step.PatternAni.empty()) lastAttack = step.PatternAni;
        int rounds = 0, pause = 0;
        for (int frame = 0; frame < 90 * 60 && rounds < 3 && pause < LongestPause; ++frame) {
            std::string before = boss.RefSkeleton->Playing();
            battle.Frame();
            std::string now = boss.RefSkeleton->Playing();
            if (now == lastAttack && before != now) ++rounds;
            pause = now == "Idle" && !boss.IsMoving ? pause + 1 : 0;
        }
        EXPECT_EQ(rounds, 3);
        EXPECT_LT(pause, LongestPause);
        battle.monsters->ClearMonsterAll();
        battle.Run(2);
    }
}

// Everybody hits a boss, and he fills much of the screen.
TEST_F(BossPatterns, ABossDoesNotFlicker) {
    MonsterBehaviour& boss = AddBoss({Rest(9)});
    int flashes = 0;
    for (int frame = 0; frame < 60; ++frame) {
        bool wasLit = boss.RefSkeleton->FillPhase > 0;
        boss.OnHit(1, *boss.RefDamageable);
        if (!wasLit && boss.RefSkeleton->FillPhase > 0) ++flashes;
        battle.Frame();
    }
    EXPECT_EQ(flashes, 3);
}

TEST_F(BossPatterns, EndWithTheBoss) {
    Pattern around = Step(EPatternType::RandomMove);
    around.RandomMovePosKeyArray = {"P14", "P54"};
    around.RandomMoveSpeed = 3;
    around.RandomMoveCount = 5;
    Pattern skill = Step(EPatternType::Skill);
    skill.PatternAni = "Skill";
    for (const Pattern& step : {Rest(5), GoTo("P31", 1), around, Attack("Loop", 99), skill}) {
        SCOPED_TRACE(engine::EnumName(step.PatternType));
        MonsterBehaviour& boss = AddBoss({step});
        battle.Run(0.6);
        engine::Vec3 place = boss.GetTransform().Position();
        size_t launchers = boss.Owner().GetComponentsInChildren<engine::Component>(true).size();
        Battle::Kill(boss);
        battle.Run(1);
        EXPECT_EQ(boss.GetTransform().Position(), place);
        EXPECT_EQ(boss.RefSkeleton->Playing(), "Dying");
        EXPECT_LE(boss.Owner().GetComponentsInChildren<engine::Component>(true).size(), launchers);
        battle.Run(1);
        ASSERT_FALSE(boss.Owner().IsActive());
    }
}

TEST_F(BossPatterns, TheFirstSkillBringsItsBuffs) {
    constexpr int Guard = 10104;  // strikes, and raises the defence of its user
    Pattern skill = Step(EPatternType::Skill);
    skill.PatternAni = "Skill";
    MonsterBehaviour& boss = AddBoss({Rest(0.5), skill, Rest(9)});
    battle.Run(0.2);
    boss.RefSkillController->RemoveSkillAll();
    boss.RefSkillController->AddSkill(Guard, 1);
    battle.Run(1);
    EXPECT_TRUE(boss.HaveBuffType(EBuffEffectType::def_up));
}

TEST_F(BossPatterns, EveryBossComesRoundToItsSkillAgain) {
    for (int id :
         {211003, 211015, 211022, 211031, 211043, 211054, 211065, 211072, 211081, 211094, 211103, 211115}) {
        const std::string& prefab = Data::MonstersData::Instance()->FindTableInfo(id).prefab;
        SCOPED_TRACE(prefab);
        battle.Await(battle.monsters->PrePoolingMonster(prefab));
        MonsterBehaviour& boss = battle.AddMonster(id, {16, 0});
        boss.RefDamageable->isImmortal = true;
        std::string seen = Watch(boss, 60);
        size_t first = seen.find("Skill ");
        ASSERT_NE(first, std::string::npos) << seen;
        EXPECT_NE(seen.find("Skill ", first + 1), std::string::npos) << seen;
        boss.ForceDie();
        battle.Run(4);
    }
}

}  // namespace
