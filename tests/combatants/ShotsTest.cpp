#include <gtest/gtest.h>

#include <map>
#include <ranges>

#include "combatants/bullets/BulletLauncher.h"
#include "combatants/bullets/BulletPool.h"
#include "engine/data/Format.h"
#include "foundation/ConstIngame.h"
#include "stats/decks/DeckData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// From every place of the deck and of the witch to every place where monsters stand.
TEST(Shots, ReachWhomTheyAreMeantFor) {
    Battle battle;
    std::vector<PetBehaviour*> party{&battle.AddPet(Battle::Whisk, {-14, 0})};
    for (int slot = 0; slot < Data::Deck::Slots; ++slot)
        party.push_back(&battle.AddPet(Battle::Whisk, Data::DeckData::mNewPetPos[slot]));

    for (const auto& [name, place] : ConstIngame::MONSTER_POS_DIC()) {
        if (!name.starts_with("P")) continue;
        MonsterBehaviour& target = battle.AddMonster(Battle::Puddling, place);
        target.RefDamageable->isImmortal = true;
        for (PetBehaviour* pet : party) pet->RefDamageable->AttackCnt = 0;
        battle.game->SetDragonStateAll(EDragonState::Attack);
        battle.Run(1.2);
        battle.game->SetDragonStateAll(EDragonState::Wait);
        battle.Run(2);
        int shots = 0;
        for (PetBehaviour* pet : party) shots += pet->RefDamageable->AttackCnt;
        EXPECT_GE(shots, party.size()) << name;
        EXPECT_EQ(target.RefDamageable->DamagedCnt, shots) << name;
        battle.monsters->ClearMonsterAll();
    }
}

// When shots leave, in seconds on the clock after the first one. Each waits for the next frame, but not the ones
// after it.
TEST(Shots, KeepTheirPace) {
    Battle battle;
    auto during = [](double from, double to, auto action) {
        return [=](PetBehaviour& pet, double now) { action(pet, now >= from && now < to); };
    };
    auto nothing = [](PetBehaviour&, double) {};
    struct Case {
        const char* name;
        float interval, gap, gameSpeed;
        std::function<void(PetBehaviour&, double now)> eachFrame;
        const char* shots;  // in two and a half seconds
        double frame = 1.0 / 60;
    } cases[] = {
        {"one a second", 1, 1, 1, nothing, "0.0 1.0 2.0"},
        {"in a fast fight", 1, 1, 2, nothing, "0.0 0.5 1.0 1.5 2.0 2.5"},
        {"from a quick unit", 0.6f, 1, 1, nothing, "0.0 0.6 1.2 1.8 2.4"},
        {"but not too quick", 0.01f, 2, 1, nothing, "0.0 0.6 1.2 1.8 2.4"},
        {"in long frames", 0.31f, 1, 1, nothing, "0.0 0.3 0.7 1.0 1.3 1.6 1.9 2.2 2.5", 0.05},
        {"lost in its sleep", 1, 1, 1,
         during(0.5, 1.5, [](auto& pet, bool now) { pet.BuffStatusRate.IsSleep = now; }), "0.0 2.0"},
        {"late after a pause", 1, 1, 1,
         during(0.5, 1.3, [](auto& pet, bool now) { pet.RefGameManager->GameSpeed = now ? 0 : 1; }),
         "0.0 1.3 2.3"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        PetBehaviour& pet = battle.AddPet(Battle::Whisk);
        auto& launcher = *pet.Owner().GetComponentInChildren<BulletLauncher>();
        launcher.ShotSpawnGap_Random = false;
        launcher.ShotSpawnGap = each.gap;
        pet.BuffStatusRate.AspdRate = each.interval;
        battle.game->GameSpeed = each.gameSpeed;
        std::string shots;
        double now = -1000;
        launcher.FireCb = [&] {
            if (shots.empty()) now = 0;
            shots += (shots.empty() ? "" : " ") + engine::FormatNumber(now, "F1");
        };
        pet.ChangeState(EDragonState::Attack);
        while (now < 2.5 && now > -1010) {
            each.eachFrame(pet, now);
            battle.Frame(each.frame);
            now += each.frame;
        }
        EXPECT_EQ(shots, each.shots);
        battle.game->GameSpeed = 1;
        battle.party->ClearDragon();
        battle.Run(0.1);
    }
}

// Or they would fly off as one lump.
TEST(Shots, OfABurstStandStillInAPause) {
    Battle battle;
    PetBehaviour& pet = battle.AddPet(Battle::Whisk);
    auto& launcher = *pet.Owner().GetComponentInChildren<BulletLauncher>();
    launcher.BulletCount = 4;
    launcher.BulletInterval = 0.2f;
    auto flying = [&] {
        return std::ranges::count_if(launcher.CharacterBulletPool->pool,
                                     [](const auto& bullet) { return !bullet->inPool; });
    };
    pet.ChangeState(EDragonState::Attack);
    for (int frame = 0; frame < 120 && flying() == 0; ++frame) battle.Frame();
    battle.game->GameSpeed = 0;
    battle.Run(2);
    EXPECT_EQ(flying(), 1);
    battle.game->GameSpeed = 1;
    battle.Run(0.7);
    EXPECT_EQ(flying(), 4);
}

// Or the fight would beat like a drum.
TEST(Shots, OfAPartyDoNotLeaveTogether) {
    Battle battle;
    std::vector<PetBehaviour*> party;
    for (int slot = 0; slot < 5; ++slot)
        party.push_back(&battle.AddPet(Battle::Whisk, Data::DeckData::mNewPetPos[slot]));
    for (const char* fight : {"first", "second"}) {
        SCOPED_TRACE(fight);
        int frame = 0;
        std::map<PetBehaviour*, int> begins;
        for (PetBehaviour* pet : party)
            pet->LauncherArray.front()->FireCb = [&, pet] { begins.emplace(pet, frame); };
        battle.game->SetDragonStateAll(EDragonState::Attack);
        for (; frame < 70; ++frame) battle.Frame();
        battle.game->SetDragonStateAll(EDragonState::Wait);
        EXPECT_EQ(begins.size(), party.size());
        auto [first, last] = std::ranges::minmax(begins | std::views::values);
        EXPECT_GT(last - first, 20);
    }
}

// From the first shot to the pool.
TEST(Shots, EndAMonster) {
    Battle battle;
    PetBehaviour& pet = battle.AddPet(Battle::Whisk);
    MonsterBehaviour& monster = battle.AddMonster(Battle::Puddling, {4, 0});
    pet.CharData->Stat.Cri = -1;
    monster.CharData->Stat.Recovery = 0;
    monster.RefDamageable->CurrentHp = pet.Atk() * 1.5f;
    std::string seen;
    pet.LauncherArray.front()->FireCb = [&] { seen += "shot "; };
    monster.RefDamageable->OnTakeDamage.Add([&](float, Damageable&) { seen += "hit "; });
    monster.OnDieEvent.Add([&](MonsterBehaviour&) { seen += "dead "; });
    pet.ChangeState(EDragonState::Attack);
    for (int frame = 0; frame < 240 && monster.Owner().IsActive(); ++frame) battle.Frame();
    EXPECT_EQ(seen, "shot hit shot hit dead ");
    EXPECT_TRUE(battle.monsters->MonsterBhList.empty());
    EXPECT_FALSE(monster.Owner().IsActive());
}

}  // namespace
