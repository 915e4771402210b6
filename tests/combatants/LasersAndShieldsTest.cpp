#include <gtest/gtest.h>

#include "combatants/damage/Damageable_Shield.h"
#include "combatants/damage/Damager.h"
#include "combatants/lasers/LaserLauncher.h"
#include "combatants/shields/Shield.h"
#include "combatants/shields/SkillShieldLauncher.h"
#include "combatants/skills/SkillController.h"
#include "engine/data/Format.h"
#include "engine/draw/LineRenderer.h"
#include "stats/characters/CharacterSkill.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// When the beam goes on and off, in tenths of a battle second.
TEST(Lasers, ShineInBursts) {
    constexpr int Glimmer = 110204;
    Battle battle;
    struct Case {
        const char* name;
        std::function<void(LaserLauncher&, MonsterBehaviour&)> set;
        const char* seen;  // in four seconds
    } cases[] = {
        {"bursts and gaps", [](auto& laser, auto&) { laser.LaserShotGap = 0.5f; },
         "on 0.0 off 1.0 on 1.5 off 2.5 on 3.0"},
        {"a delay at first",
         [](auto& laser, auto&) { laser.LaserCreateDelay = 0.6f, laser.LaserDuration = -1; }, "on 0.6"},
        {"nobody near", [](auto& laser, auto&) { laser.HomingMagnitude = 5; }, ""},
        {"the target dies", [](auto&, auto& target) { Battle::Kill(target); }, ""},
        {"asleep",
         [](auto& laser, auto&) {
             laser.LaserDuration = -1;
             laser.OwnerBh->BuffStatusRate.IsSleep = true;
         },
         ""},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        PetBehaviour& pet = battle.AddPet(Glimmer);
        MonsterBehaviour& target = battle.AddMonster(Battle::Puddling);
        target.RefDamageable->isImmortal = true;
        auto& laser = *pet.Owner().GetComponentInChildren<LaserLauncher>();
        laser.SetFireState(false);
        each.set(laser, target);
        pet.ChangeState(EDragonState::Attack);
        std::string seen;
        bool isOn = false;
        for (int frame = 0; frame < 4 * 60; ++frame) {
            battle.Frame();
            auto* beam = laser.Owner().GetComponentInChildren<engine::LineRenderer>();
            if ((beam && beam->IsActive()) == isOn) continue;
            isOn = !isOn;
            seen += (seen.empty() ? "" : " ") + std::string(isOn ? "on " : "off ") +
                    engine::FormatNumber(frame / 60.0, "F1");
        }
        EXPECT_EQ(seen, each.seen);
        battle.party->ClearDragon();
        battle.monsters->ClearMonsterAll();
        battle.Run(1);
    }
}

// A pet that shines is as strong as one that shoots.
TEST(Lasers, HurtLikeShots) {
    constexpr int Glimmer = 110204;
    Battle battle;
    MonsterBehaviour& target = battle.AddMonster(Battle::Puddling);
    target.RefDamageable->isImmortal = true;
    float dealt = 0;
    target.RefDamageable->OnTakeDamage.Add([&](float damage, Damageable&) { dealt += damage; });
    std::map<int, float> shares;  // of the attack, in a battle second
    for (int id : {Battle::Whisk, Glimmer}) {
        PetBehaviour& pet = battle.AddPet(id);
        pet.CharData->Stat.Cri = -1;
        pet.CharData->Stat.Atk = 100;
        dealt = 0;
        pet.ChangeState(EDragonState::Attack);
        battle.Run(40);
        shares[id] = dealt / 40 / 100;
        battle.party->ClearDragon();
        battle.Run(1);
    }
    EXPECT_NEAR(shares[Glimmer], shares[Battle::Whisk], 0.15f);
}

TEST(Lasers, EndWithWhoFiresThem) {
    constexpr int Kettlekin = 110202;
    Battle battle;
    PetBehaviour& pet = battle.AddPet(Kettlekin);
    Damageable& target = *battle.AddMonster(Battle::Puddling).RefDamageable;
    target.isImmortal = true;
    pet.SkillLauncherArray.front()->RefSkillInfo = pet.CharData->SkBucket->Skills.front();
    pet.SkillLauncherArray.front()->StartFire();
    battle.Run(0.5);
    EXPECT_EQ(std::exchange(target.DamagedCnt, 0), 3);
    Battle::Kill(pet);
    battle.Run(1);
    EXPECT_EQ(target.DamagedCnt, 0);
}

class Shields : public testing::Test {
protected:
    static constexpr int BaronBrine = 110401;

    Shield* PutUp() {
        launcher.RefSkillInfo = pet.CharData->SkBucket->Skills.front();
        launcher.StartFire();
        battle.Run(0.2);
        for (const auto& entry : launcher.CharacterBulletPool->pool)
            if (!entry->inPool) return entry->shield.get();
        return nullptr;
    }
    void Hit(Shield& shield, float damage) {
        shot.damage = damage;
        shield.RefDamageable->TakeDamage(shot, {}, false, false);
    }

    Battle battle;
    PetBehaviour& pet = battle.AddPet(BaronBrine);
    SkillShieldLauncher& launcher = *pet.Owner().GetComponentInChildren<SkillShieldLauncher>();
    Damager& shot = engine::CreateObject("Shot").AddComponent<Damager>();
};

TEST_F(Shields, GoWhenTheyAreBrokenCountedOutOrCalledBack) {
    pet.BuffStatusRate.IsIgnoreDamage = true;  // which is not the shield's
    Shield* shield = PutUp();
    ASSERT_TRUE(shield);
    float strength = shield->RefDamageable->CurrentHp;
    EXPECT_FLOAT_EQ(strength, launcher.GetDamage());
    Hit(*shield, strength * 0.6f);
    EXPECT_TRUE(shield->IsActive());
    Hit(*shield, strength * 0.6f);
    EXPECT_FALSE(shield->IsActive());

    launcher.BulletDestroyCount = 2;
    shield = PutUp();
    Hit(*shield, 1);
    Hit(*shield, 1);
    battle.Run(0.1);
    EXPECT_FALSE(shield->IsActive());

    PutUp();
    PutUp();
    EXPECT_EQ(std::ranges::count_if(launcher.CharacterBulletPool->pool,
                                    [](const auto& entry) { return !entry->inPool; }),
              1);

    launcher.BulletCreateDelay = 0.1f;
    battle.game->GameSpeed = 0;
    EXPECT_FALSE(PutUp()) << "the next one waits for the end of a pause";
    battle.game->GameSpeed = 1;
    EXPECT_TRUE(PutUp());
}

TEST_F(Shields, StopBulletsOfTheOtherSide) {
    MonsterBehaviour& monster = battle.AddMonster(Battle::Puddling, {10, pet.GetTransform().Position().y});
    monster.SetFiring(true);
    Shield* shield = PutUp();
    ASSERT_TRUE(shield);
    int held = 0;
    shield->RefDamageable->OnHealthSet.Add([&](Damageable&) { ++held; });
    battle.Run(3);
    EXPECT_GT(held, 0);
    EXPECT_EQ(pet.RefDamageable->DamagedCnt, 0);
}

}  // namespace
