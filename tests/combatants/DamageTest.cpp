#include <gtest/gtest.h>

#include "battle/devtools/IngameBattleRecorder.h"
#include "combatants/bullets/Bullet.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/damage/Damager.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/skills/SkillController.h"
#include "data/goals/BehaviourTracker.h"
#include "stats/GlobalBuffManager.h"
#include "stats/skills/SkillsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

class Damage : public testing::Test {
protected:
    void Hit(EDamageType type, float damage) {
        Damageable& hit = *monster.RefDamageable;
        if (type == EDamageType::Skill) return hit.TakeDamageFromSkill(damage, &pet, 0, false);
        if (type == EDamageType::Buff) return hit.TakeDamageFromBuff(damage, &pet, 0, false);
        shot.damage = damage;
        shot.OwnerBh = pet;
        hit.TakeDamage(shot, {}, false, false);
    }

    Battle battle;
    PetBehaviour& pet = battle.AddPet(Battle::Whisk);
    MonsterBehaviour& monster = battle.AddMonster(Battle::Puddling);
    Damager& shot = engine::CreateObject("Shot").AddComponent<Damager>();
};

TEST_F(Damage, IsWhatDodgeCriticalDefenceBonusesAndBarrierLeaveOfIt) {
    using enum EDamageType;
    using Data::StatusRate;
    constexpr float HalvingDefence = 1e13f;
    constexpr double Never = 1, Surely = 0;  // draws for a critical hit
    auto nothing = [](StatusRate&) {};
    struct Case {
        const char* name;
        EDamageType type;
        std::function<void(StatusRate& attacker)> attacker;
        std::function<void(StatusRate& target)> target;
        std::vector<double> draws;
        float barrier, lost;  // of a hit of 100
    } cases[] = {
        {"a shot", Normal, nothing, nothing, {Never}, 0, 100},
        {"critical", Normal, [](auto& a) { a.CriDmgAddRate = 1; }, nothing, {Surely}, 0, 300},
        {"defence", Skill, nothing, [](auto& t) { t.DefRate = HalvingDefence; }, {Never}, 0, 50},
        {"stronger shots", Normal, [](auto& a) { a.AddDamage_Normal = 0.5f; }, nothing, {Never}, 0, 150},
        {"which are no skills", Skill, [](auto& a) { a.AddDamage_Normal = 0.5f; }, nothing, {Never}, 0, 100},
        {"stronger skills against a weakness",
         Skill,
         [](auto& a) { a.AddDamage_Skill = 0.5f; },
         [](auto& t) { t.AddHitDmgAttr(EAttr::Light, 0.25f); },
         {Never},
         0,
         175},
        {"another weakness",
         Normal,
         nothing,
         [](auto& t) { t.AddHitDmgAttr(EAttr::Dark, 0.25f); },
         {Never},
         0,
         100},
        {"a boss", Normal, nothing, [&](auto&) { monster.isBoss = true; }, {Never}, 0, 175},
        {"dodged", Normal, nothing, [](auto& t) { t.DamageIgnoreRate = 0.3f; }, {0.3}, 0, 0},
        {"not dodged", Normal, nothing, [](auto& t) { t.DamageIgnoreRate = 0.3f; }, {0.4, Never}, 0, 100},
        {"burns are not dodged, weakened or critical",
         Buff,
         nothing,
         [](auto& t) {
             t.IsIgnoreDamage = true;
             t.DefRate = HalvingDefence;
         },
         {},
         0,
         100},
        {"through the barrier", Skill, nothing, nothing, {Never}, 60, 40},
        {"into the barrier", Skill, nothing, nothing, {Never}, 100, 0},
    };
    Data::GlobalBuffManager& account = *Data::GlobalBuffManager::Instance();
    account.PotentialStatus[EStatType::BossDmg] = 0.5f;
    account.BuffStatusRate.Boss_Dmg = 0.25f;
    pet.CharData->Stat.CriDmg = 0;
    monster.CharData->Stat.Def = 1;
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        pet.BuffStatusRate.Initialize();
        monster.BuffStatusRate.Initialize();
        monster.isBoss = false;
        each.attacker(pet.BuffStatusRate);
        each.target(monster.BuffStatusRate);
        monster.RefDamageable->CurrentHp = 1000;
        monster.RefDamageable->CurrentBarrier = each.barrier;
        if (each.draws.size() == 1) engine::Random::Script({each.draws[0]});
        if (each.draws.size() == 2) engine::Random::Script({each.draws[0], each.draws[1]});
        Hit(each.type, 100);
        EXPECT_NEAR(1000 - monster.RefDamageable->CurrentHp, each.lost, 0.01);
        EXPECT_EQ(monster.RefDamageable->CurrentBarrier, 0);
    }
}

// The meter counts what a monster had left, life steal what the hit was.
TEST_F(Damage, MoreThanWasLeftIsNotRecorded) {
    auto& meter = *IngameBattleRecorder::Instance();
    meter.InitInfoDic(EStageType::Main);
    pet.BuffStatusRate.VampireRate = 0.1f;
    pet.RefDamageable->CurrentHp = 1;
    monster.RefDamageable->CurrentHp = 30;
    Hit(EDamageType::Buff, 100);
    EXPECT_EQ(meter.GetMaxTotalDamage(EStageType::Main), 30);
    EXPECT_EQ(pet.RefDamageable->CurrentHp, 11);
}

// The unit that kills the monster dies of its answer, and the answer to that hits the monster once more.
class Answers : public Damage {
protected:
    static constexpr int Revenge = 90001, LastBreath = 90002;

    static void AddPassive(int id, EBuffEffectType effect, EBuffTarget target, EBuffCondition condition,
                           float chance = 1) {
        auto& tables = *Data::SkillsData::Instance();
        auto buff = std::make_shared<Data::BuffInfo>(*tables.FindBuffInfo(5010));
        buff->id = id;
        buff->buffEffectType = effect;
        buff->defaltValue = 1;
        tables.mBuffTable.Set(id, buff);
        auto row = std::make_shared<Data::SkillInfo>();
        row->id = id;
        row->skillType = ESkillType::passive;
        row->rate = chance;
        row->buffArray[0] = std::make_shared<Data::SkillBuff>(
            Data::SkillBuff{0, id, target, 1, EBuffEffectType::none, condition, 0});
        row->useBuffList = {row->buffArray[0]};
        tables.SkillInfoDic.Set(id, row);
    }
    Answers() {
        AddPassive(Revenge, EBuffEffectType::damage_hp_per, EBuffTarget::attacker, EBuffCondition::died);
        AddPassive(LastBreath, EBuffEffectType::heal_by_max_hp, EBuffTarget::self, EBuffCondition::died);
        monster.OnDieEvent.Add([this](MonsterBehaviour&) { ++deaths; });
    }
    int deaths = 0;
};

TEST_F(Answers, TellEachDeathOnce) {
    monster.RefSkillController->AddSkill(Revenge, 1);
    monster.RefSkillController->AddSkill(LastBreath, 1);
    pet.RefSkillController->AddSkill(Revenge, 1);
    Hit(EDamageType::Normal, monster.Hp() * 100);
    EXPECT_TRUE(monster.Dead);
    EXPECT_TRUE(pet.Dead);
    EXPECT_EQ(deaths, 1);
    battle.Run(1);
    EXPECT_TRUE(battle.monsters->MonsterBhList.empty());
}

TEST_F(Answers, FinishOffTheWeakByChanceAndNeverABoss) {
    constexpr int Never = 90003, Surely = 90004;
    for (int id : {Never, Surely}) {
        AddPassive(id, EBuffEffectType::kill_hp_under, EBuffTarget::custom, EBuffCondition::attack,
                   id == Surely);
        pet.RefSkillController->AddSkill(id, 1);
        monster.isBoss = id == Surely;
        Hit(EDamageType::Normal, 1);
        EXPECT_FALSE(monster.Dead) << id;
    }
    monster.isBoss = false;
    Hit(EDamageType::Normal, 1);
    EXPECT_TRUE(monster.Dead);
}

TEST_F(Answers, ABurnMayKillInItsOwnTick) {
    constexpr int Burn = 5023, Poison = 5024;
    BuffManager& buffs = *BuffManager::Instance();
    monster.CharData->Stat.Atk = 0;  // it burns by the pet's
    buffs.AddAnonymouseBuff(Burn, 5, &monster, &pet);
    buffs.AddAnonymouseBuff(Poison, 5, &monster, &pet);
    monster.RefDamageable->CurrentHp = 0.01f;
    monster.Act();
    EXPECT_EQ(deaths, 1);
    EXPECT_TRUE(buffs.GetIsEmptyBuff(monster));
}

// The pet answers the first hit with death: the launchers and bullets of the boss go while one of these still hits.
TEST_F(Answers, ABossMayDieOfItsOwnBullet) {
    battle.Await(battle.monsters->PrePoolingMonster("boss_ladymarrow"));
    MonsterBehaviour& boss = battle.AddMonster(Battle::Ladymarrow, {16, 0});
    monster.SetFiring(false);
    int told = 0;
    boss.OnDieEvent.Add([&](MonsterBehaviour&) { ++told; });
    pet.RefDamageable->isImmortal = true;
    pet.RefDamageable->OnTakeDamage.Add([&](float, Damageable&) { Battle::Kill(boss); });
    for (int frame = 0; frame < 600 && !boss.Dead; ++frame) battle.Frame();
    ASSERT_TRUE(boss.Dead);
    pet.RefDamageable->DamagedCnt = 0;
    battle.Run(3);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(pet.RefDamageable->DamagedCnt, 0);
}

TEST_F(Answers, AHitMayEndAllBullets) {
    BulletPool& pool = *battle.monsters->CommonBulletPool;
    Bullet& bullet = *pool.Pop({8, 0})->bullet;
    bullet.FlyStraight({1, 0}, 50);
    bullet.isExplosion = true;
    bullet.RefDamager->CollisionTag = monster.Owner().Tag;
    bullet.RefDamager->OwnerBh = pet;
    int hits = 0;
    monster.RefDamageable->OnTakeDamage.Add([&](float, Damageable&) {
        ++hits;
        battle.game->ClearBulletAll();
        pool.ClearPool();
    });
    battle.Run(0.5);
    EXPECT_EQ(hits, 1);
}

}  // namespace
