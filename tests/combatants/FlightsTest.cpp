#include <gtest/gtest.h>

#include "combatants/bullets/Bullet.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/damage/Damager.h"
#include "combatants/skills/SkillController.h"
#include "stats/characters/CharacterSkill.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

class Flights : public testing::Test {
protected:
    Flights() {
        battle.Frame();
        monster.SetFiring(false);
    }
    Bullet& Launch(engine::Vec3 place = {}) {
        Bullet& bullet = *battle.monsters->CommonBulletPool->Pop(place)->bullet;
        bullet.FlyStraight({1, 0}, 10);
        bullet.RefDamager->CollisionTag = "Monster";
        return bullet;
    }

    Battle battle;
    PetBehaviour& pet = battle.AddPet(Battle::Whisk);
    MonsterBehaviour& monster = battle.AddMonster(Battle::Puddling, {6, 0});
};

TEST_F(Flights, GoTheirWay) {
    struct Case {
        const char* name;
        std::function<void(Bullet&)> set;
        engine::Vec2 place;  // after ten steps of a tenth of a second
        float heading;
    } cases[] = {
        {"straight on", [](auto&) {}, {10, 0}, 0},
        {"faster after half a second",
         [](auto& b) {
             b.Accel = 10;
             b.AccelDelay = 0.5f;
         },
         {11.5f, 0},
         0},
        {"not too fast",
         [](auto& b) {
             b.Accel = 10;
             b.AccelDelay = 0.5f;
             b.HighestSpeed = 12;
             b.LowestSpeed = -1;  // none
         },
         {10.9f, 0},
         0},
        {"slower, but not back",
         [](auto& b) {
             b.Accel = -30;
             b.LowestSpeed = 4;
         },
         {4.3f, 0},
         0},
        {"round to its limit",
         [](auto& b) {
             b.UseAddRotate = true;
             b.AddRotatePerTime = 900;
             b.AddRotatePerTimeLimit = 90;
         },
         {0, 10},
         90},
        {"along a curve",
         [](auto& b) {
             b.RefComponentBezier.IsActive = true;
             b.RefComponentBezier.BulletSpeed = 5;
             BezierPoints points;
             points.Point_1 = {0, 4};
             points.Point_2 = {12, 4};
             points.Point_End = {12, 0};
             b.RefComponentBezier.Calculate(b, points);
         },
         {6, 3},
         2},
        {"home",
         [this](auto& b) {
             b.OwnerBh = pet;
             b.RefComponentHoming.IsActive = true;
             b.RefComponentHoming.BulletSpeed = 8;
             b.RefComponentHoming.RotateAngle = 180;
             b.RefComponentHoming.Target = monster.Owner();
         },
         {0, 2},
         -90},
    };
    monster.GetTransform().SetPosition({0, -6});
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        Bullet& bullet = Launch(std::string(each.name) == "home" ? engine::Vec3(0, 10) : engine::Vec3());
        each.set(bullet);
        for (int step = 0; step < 10; ++step) bullet.UpdateBullet(0.1f);
        engine::Vec3 place = bullet.GetTransform().Position();
        EXPECT_NEAR(place.x, each.place.x, 0.01);
        EXPECT_NEAR(place.y, each.place.y, 0.01);
        EXPECT_NEAR(bullet.GetTransform().Rotation(), each.heading, 1);
        bullet.ReturnToPool();
    }
}

TEST_F(Flights, HitAndEnd) {
    struct Case {
        const char* name;
        std::function<void(Bullet&)> set;
        int hits;
        bool isOver;  // after a second
    } cases[] = {
        {"at the first hit", [](auto&) {}, 1, true},
        {"or not", [](auto& b) { b.Penetration = true; }, 1, false},
        {"when penetration ends", [](auto& b) { b.Penetration = true, b.PenetrationOffTime = 0.1f; }, 1,
         true},
        {"again and again while inside",
         [](auto& b) {
             b.Penetration = b.MultipleHit = true;
             b.MultipleHitInterval = 0.1f;
             b.MultipleHitSpeedRate = 0;
         },
         4, false},
        {"until it has hit enough",
         [](auto& b) {
             b.Penetration = b.MultipleHit = true;
             b.MultipleHitInterval = 0.1f;
             b.BulletDestroyCount = 2;
         },
         2, true},
        {"explosion", [](auto& b) { b.isExplosion = true, b.ExplosionSizeRadius = 3; }, 2, true},
        {"too late", [](auto& b) { b.TimeBeforeAutodestruct = 0.2f; }, 0, true},
        {"out of view", [](auto& b) { b.Speed = -100; }, 0, true},
    };
    monster.RefDamageable->isImmortal = true;
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        monster.RefDamageable->DamagedCnt = 0;
        Bullet& bullet = Launch();
        each.set(bullet);
        battle.Run(1);
        EXPECT_EQ(monster.RefDamageable->DamagedCnt, each.hits);
        EXPECT_EQ(!bullet.Owner().IsActive(), each.isOver);
        if (bullet.Owner().IsActive()) bullet.ReturnToPool();
    }
}

// Whoever had the bullet before, an ordinary shot is an ordinary shot.
TEST_F(Flights, BeginAfresh) {
    Bullet& first = Launch();
    first.RefDamager->RefSkillInfo = std::make_shared<Data::CharacterSkill>();
    first.RefDamager->damage = 1000;
    first.BlackHole = first.LaserHoming = first.isExplosion = first.Penetration = true;
    first.Target = monster;
    first.Accel = 50;
    first.RefComponentHoming.IsActive = true;
    first.RefCapsuleCollider->Radius = 20;
    first.ReturnToPool();

    monster.RefDamageable->isImmortal = true;
    Bullet& next = Launch();
    ASSERT_EQ(&next, &first);
    next.RefDamager->OwnerBh = pet;
    std::vector<float> damages;
    monster.RefDamageable->OnTakeDamage.Add([&](float damage, Damageable&) { damages.push_back(damage); });
    next.RefDamager->damage = 10;
    engine::Random::Script({1});
    battle.Run(0.3);
    EXPECT_TRUE(damages.empty());
    EXPECT_NEAR(next.GetTransform().Position().x, 3, 0.3);
    battle.Run(0.5);
    EXPECT_EQ(damages.size(), 1);
    EXPECT_FALSE(monster.IsMoving);
}

}  // namespace
