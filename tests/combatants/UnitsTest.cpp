#include <gtest/gtest.h>

#include "battle/presentation/VFXController.h"
#include "data/goals/BehaviourTracker.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Finger.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

TEST(Units, StatesShowWhatTheyDo) {
    Battle battle;
    PetBehaviour& pet = battle.AddPet(Battle::Whisk);
    WitchBehaviour& witch = battle.AddWitch();
    struct Case {
        EDragonState state;
        const char *petPlays, *witchPlays;
        bool fires;
    } cases[] = {
        {EDragonState::Attack, "Idle", "Idle", true},
        {EDragonState::Wait, "Idle", "Move", false},
        {EDragonState::Skill, "Skill", "Skill", true},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(engine::EnumName(each.state));
        pet.ChangeState(each.state);
        witch.ChangeState(each.state);
        EXPECT_EQ(pet.RefSkeleton->Playing(), each.petPlays);
        EXPECT_EQ(witch.RefSkeleton->Playing(), each.witchPlays);
        EXPECT_EQ(pet.IsFiring, each.fires);
        EXPECT_EQ(witch.IsFiring, each.fires);
    }
    // The end of the animation ends the skill.
    battle.Run(1);
    EXPECT_EQ(pet.GetCurrState(), "Attack");
    EXPECT_EQ(witch.GetCurrState(), "Attack");
    pet.ChangeState(EDragonState::Die);  // pets have no such state
    EXPECT_EQ(pet.GetCurrState(), "Attack");
}

TEST(Units, MoveOneWayAtATime) {
    Battle battle;
    battle.AddPet(Battle::Whisk);
    std::vector<std::string> arrived;
    auto told = [&arrived](const char* name) { return [&arrived, name] { arrived.emplace_back(name); }; };
    struct Case {
        const char* name;
        float gameSpeed;
        std::function<void(MonsterBehaviour&)> move;
        float x;  // after half a second
        std::vector<std::string> arrived;
    } cases[] = {
        {"to its end", 1, [&](auto& unit) { unit.SetMove({4, 0}, told("there")); }, 4, {"there"}},
        {"as fast as the battle", 2, [&](auto& unit) { unit.SetMove({20, 0}, told("there")); }, 10, {}},
        {"also in a pause", 0, [&](auto& unit) { unit.SetMove({20, 0}, told("there")); }, 5, {}},
        {"a new way replaces the old one",
         1,
         [&](auto& unit) {
             unit.SetMove({0, 4}, told("old"));
             unit.SetMove({4, 0}, told("new"));
         },
         4,
         {"new"}},
        {"a black hole lets go",
         1,
         [&](auto& unit) {
             unit.SetBlackHoleMove({4, 0}, 10, told("there"));
             unit.StopBlackHoleMove();
         },
         0,
         {}},
        {"but not of one who walks",
         1,
         [&](auto& unit) {
             unit.SetMove({4, 0}, told("there"));
             unit.StopBlackHoleMove();
         },
         4,
         {"there"}},
        {"death ends it",
         1,
         [&](auto& unit) {
             unit.SetMove({4, 0}, told("there"));
             unit.ForceDie();
         },
         0,
         {}},
        {"the dead stay",
         1,
         [&](auto& unit) {
             unit.ForceDie();
             unit.SetMove({4, 0}, told("there"));
         },
         0,
         {}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        arrived.clear();
        MonsterBehaviour& unit = battle.AddMonster(Battle::Puddling, {0, 0});
        battle.Frame();
        unit.Speed = 10;
        battle.game->GameSpeed = each.gameSpeed;
        each.move(unit);
        battle.Run(0.5);
        EXPECT_NEAR(unit.GetTransform().Position().x, each.x, 0.4);
        EXPECT_EQ(arrived, each.arrived);
        EXPECT_EQ(unit.IsMoving, each.arrived.empty() && each.x > 0);
        battle.monsters->ClearMonsterAll();
        battle.Run(1);
    }
}

TEST(Units, AMonsterBeginsAfresh) {
    Battle battle;
    battle.AddPet(Battle::Whisk);
    SpawnMonsterInfo walksIn;
    walksIn.monsterIdx = Battle::Puddling;
    walksIn.startPos = {24, 0};
    walksIn.endPos = {1, 0};
    walksIn.speed = 2;
    ASSERT_TRUE(battle.monsters->MakeMonster(walksIn));
    auto& walking = dynamic_cast<MonsterBehaviour&>(*battle.monsters->MonsterBhList.front());
    battle.Run(0.5);
    walking.RefDamageable->DamagedCnt = 4;
    Battle::Kill(walking);
    battle.Run(1);
    ASSERT_FALSE(walking.Owner().IsActive()) << "back in its pool";

    MonsterBehaviour& next = battle.AddMonster(Battle::Puddling, {10, 3});
    ASSERT_EQ(&next, &walking);
    battle.Run(1);
    EXPECT_EQ(next.GetTransform().Position(), engine::Vec3(10, 3, 0));
    EXPECT_FALSE(next.Dead);
    EXPECT_FALSE(next.IsMoving);
    EXPECT_EQ(next.RefDamageable->DamagedCnt, 0);
    EXPECT_EQ(next.RefSkeleton->Playing(), "Idle");
}

TEST(Units, OnlyKillsCount) {
    Battle battle;
    battle.AddPet(Battle::Whisk);
    battle.Await(battle.monsters->PrePoolingMonster("boss_ladymarrow"));
    int fallen = 0;
    auto make = [&](int id) -> MonsterBehaviour& {
        MonsterBehaviour& unit = battle.AddMonster(id);
        unit.DyingCB = [&fallen](MonsterBehaviour&) { ++fallen; };
        return unit;
    };
    Battle::Kill(make(Battle::Puddling));
    MonsterBehaviour& boss = make(Battle::Ladymarrow);
    Battle::Kill(boss);
    make(Battle::Puddling).ForceDie();
    MonsterBehaviour& winner = make(Battle::Ladymarrow);
    winner.ForceDie();
    EXPECT_EQ(fallen, 4);
    EXPECT_EQ(BehaviourTracker::Get(EBehaviour::slain_monster), 2);
    EXPECT_EQ(BehaviourTracker::Get(EBehaviour::slain_boss), 1);
    // A boss is seen leaving, but only one that was beaten in the light of a victory; then it makes room for the next.
    battle.Run(1);
    for (auto* each : {&boss, &winner}) {
        EXPECT_TRUE(each->Owner().IsActive());
        EXPECT_EQ(each->RefVFXDying->Owner().IsActive(), each == &boss);
    }
    battle.Run(1);
    for (auto* each : {&boss, &winner}) EXPECT_FALSE(each->Owner().IsActive());
    MonsterBehaviour& last = make(Battle::Ladymarrow);
    Battle::Kill(last);
    engine::Get<MonsterPools>().ReturnAll();
    EXPECT_FALSE(last.RefVFXDying->Owner().ActiveSelf()) << "the next one would come with light and sound";
}

TEST(Units, TheDeadOfThePartyWaitForItsRestoring) {
    Battle battle;
    PetBehaviour& pet = battle.AddPet(Battle::Whisk);
    WitchBehaviour& witch = battle.AddWitch();
    battle.game->SetDragonStateAll(EDragonState::Attack);
    Battle::Kill(pet);
    Battle::Kill(witch);
    battle.Frame();
    EXPECT_EQ(pet.GetCurrState(), "Wait");
    EXPECT_EQ(witch.GetCurrState(), "Die");
    EXPECT_LT(pet.RefSkeleton->Color.a, 1);
    battle.game->SetDragonStateAll(EDragonState::Attack);
    EXPECT_FALSE(pet.IsFiring || witch.IsFiring) << "the dead stay down";

    battle.game->RestoreDragonAll(true);
    for (PartyBehaviour* unit : {static_cast<PartyBehaviour*>(&pet), static_cast<PartyBehaviour*>(&witch)}) {
        EXPECT_FALSE(unit->Dead);
        EXPECT_EQ(unit->RefDamageable->CurrentHp, unit->Hp());
        EXPECT_EQ(unit->GetCurrState(), "Attack");
        EXPECT_EQ(unit->RefSkeleton->Color.a, 1);
    }
}

TEST(Units, BringTheEffectsOfTheirSkills) {
    constexpr int Elderhart = 110403, Eclipse = 110405, Queenprickle = 211043;
    Battle battle;
    engine::CreateObject("VFXPool");
    auto& effects = engine::CreateObject("Effects").AddComponent<VFXController>();
    for (int id : {Elderhart, Eclipse}) battle.AddPet(id).RefDamageable->isImmortal = true;
    battle.Await(battle.monsters->PrePoolingMonster("boss_queenprickle"));
    battle.AddMonster(Queenprickle).RefDamageable->isImmortal = true;
    battle.Run(6);  // until her shields stand
    for (const char* name : {"SpringCrown", "SunBite", "ShieldBursts"}) {
        effects.Trigger(name, {});
        EXPECT_TRUE(engine::Finger::Find("VFXPool/" + std::string(name))) << name;
    }
}

}  // namespace
