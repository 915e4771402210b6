#include <gtest/gtest.h>

#include "battle/directors/kzGameDirector.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/skills/SkillController.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/assets/Catalogue.h"
#include "items/inventory/ItemsData.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/monsters/MonstersData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

constexpr int KillsForBoss = 40;  // with one pet

// As a new player sees it, who only looks on.
TEST(Pace, TheFirstBossFallsWithinTwoMinutes) {
    Battle battle;
    battle.game->GameSpeed = 1.2f;
    battle.AddWitch();
    battle.AddPet(Battle::Whisk, {-4, 4});
    battle.game->StartStage(EStageType::Main, {.reload = false});
    double seconds = 0;
    for (; seconds < 120 && Data::UserData::Instance()->HighestStage() < 1; ++seconds) battle.Run(1);
    EXPECT_LT(seconds, 120);
}

// The witch and one pet on the first stage. Nobody shoots: monsters fall when the test says so.
class MainStage : public testing::Test {
protected:
    MainStage() {
        battle.AddWitch();
        battle.AddPet(Battle::Whisk);
        for (const auto& unit : battle.party->CharacterBhList) unit->RefDamageable->isImmortal = true;
        Start();
    }
    void Start() {
        EXPECT_TRUE(battle.game->StartStage(EStageType::Main, {.reload = false}));
        Load();
    }
    void Load() {
        for (int frame = 0; frame < 600 && !battle.game->CheckStartStage(); ++frame) battle.Frame();
        ASSERT_TRUE(battle.game->CheckStartStage());
        HoldFire();
    }
    void HoldFire() { battle.game->SetDragonFiringAll(false); }
    bool IsBossBattle() const { return stages.ChallengeStage; }
    MonsterBehaviour* AnyMonster() {
        for (int frame = 0; frame < 600 && battle.monsters->Empty(); ++frame) battle.Frame();
        HoldFire();
        if (battle.monsters->Empty()) return nullptr;
        return dynamic_cast<MonsterBehaviour*>(battle.monsters->MonsterBhList.front().get());
    }
    void KillSome(int count) {
        for (int killed = 0; killed < count; ++killed) {
            MonsterBehaviour* next = AnyMonster();
            ASSERT_TRUE(next);
            Battle::Kill(*next);
        }
    }
    void MeetBoss() {
        KillSome(KillsForBoss);
        ASSERT_TRUE(IsBossBattle());
        Load();
    }

    Battle battle;
    Data::StagesData& stages = *Data::StagesData::Instance();
};

TEST_F(MainStage, TheBossComesAfterEnoughKills) {
    KillSome(KillsForBoss - 1);
    ASSERT_TRUE(AnyMonster());
    battle.monsters->ClearMonsterAll();  // does not count
    EXPECT_FALSE(IsBossBattle());
    KillSome(1);
    EXPECT_TRUE(IsBossBattle());
    Load();
    EXPECT_TRUE(AnyMonster()->isBoss);
}

TEST_F(MainStage, ABossThatFallsOpensTheNextStage) {
    MeetBoss();
    const Data::Reward reward = stages.CurrStageInfo->ClearRewardArray.front();
    double held = Data::ItemsData::Instance()->GetItemCount(reward.id);
    Battle::Kill(*AnyMonster());
    battle.Run(0.2);
    EXPECT_EQ(Data::ItemsData::Instance()->GetItemCount(reward.id), held + reward.count);
    battle.Run(10);
    EXPECT_EQ(Data::UserData::Instance()->HighestStage(), 1);
    EXPECT_EQ(stages.CurrStage(), 2);
    EXPECT_FALSE(IsBossBattle());
    EXPECT_FALSE(AnyMonster()->isBoss);
}

TEST_F(MainStage, ABossThatHoldsOutIsNotChallengedAgainByItself) {
    MeetBoss();
    battle.Run(static_cast<double>(stages.CurrStageInfo->LIMIT_TIME()) - 2);
    EXPECT_TRUE(IsBossBattle());
    battle.Run(10);
    EXPECT_TRUE(stages.mStage->BossBattle);
    EXPECT_EQ(stages.CurrStage(), 1);
    KillSome(KillsForBoss + 5);
    EXPECT_FALSE(IsBossBattle());
}

TEST_F(MainStage, TheLastMomentIsSoonEnough) {
    MeetBoss();
    MonsterBehaviour& boss = *AnyMonster();
    battle.game->RefCurrentDirector->LapTime = stages.CurrStageInfo->LIMIT_TIME();
    Battle::Kill(boss);
    battle.Run(10);
    EXPECT_EQ(stages.CurrStage(), 2);
    EXPECT_FALSE(stages.mStage->BossBattle);
}

TEST_F(MainStage, TheFallOfTheWitchBeginsTheStageAnew) {
    KillSome(5);
    WitchBehaviour& witch = *battle.party->CurrentWitch;
    Battle::Kill(witch);
    EXPECT_TRUE(witch.Dead);
    battle.Run(10);
    EXPECT_FALSE(witch.Dead);
    EXPECT_EQ(stages.CurrStage(), 1);
    EXPECT_FALSE(stages.mStage->BossBattle);
    EXPECT_TRUE(AnyMonster());
}

TEST_F(MainStage, OneStageLoadsAtATime) {
    ASSERT_TRUE(battle.game->StartStage(EStageType::Main, {.reload = false}));
    std::shared_ptr<kzGameDirector> loading = battle.game->RefCurrentDirector;
    EXPECT_FALSE(battle.game->StartStage(EStageType::Main, {.reload = false}));
    Load();
    EXPECT_EQ(battle.game->RefCurrentDirector, loading);
    EXPECT_TRUE(AnyMonster());
}

// The stage that is left hears nothing more, and takes nothing with it that is still at work.
TEST_F(MainStage, ANewOneMayBeginInTheMidstOfAHit) {
    constexpr int Burn = 5023;
    auto& pet = dynamic_cast<PetBehaviour&>(*battle.party->CharacterBhList.back());
    struct Case {
        const char* name;
        std::function<void(MonsterBehaviour&)> hit;
    } cases[] = {
        {"of a bullet", [&](MonsterBehaviour&) { pet.SetFiring(true); }},
        {"of a skill",
         [&](MonsterBehaviour&) {
             Data::SettingData::SetAutoSkill(true);
             pet.ChangeState(EDragonState::Attack);
             HoldFire();
             pet.RefSkillController->ResetActiveSkillCool();
         }},
        {"of a burn",
         [&](MonsterBehaviour& unit) { BuffManager::Instance()->AddAnonymouseBuff(Burn, 5, &unit, &pet); }},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        MonsterBehaviour* monster = AnyMonster();
        ASSERT_TRUE(monster);
        std::weak_ptr<kzGameDirector> left = battle.game->RefCurrentDirector;
        int started = 0;
        for (const auto& unit : battle.monsters->MonsterBhList)
            unit->RefDamageable->OnTakeDamage.Add([&](float, Damageable&) {
                started += battle.game->StartStage(EStageType::Main, {.reload = false});
            });
        each.hit(*monster);
        for (int frame = 0; frame < 600 && started == 0; ++frame) battle.Frame();
        EXPECT_EQ(started, 1);
        Load();
        battle.Frame();
        EXPECT_TRUE(left.expired());
        EXPECT_TRUE(AnyMonster());
    }
}

// Whatever is wrong with a stage ends its load, and others can be started.
TEST_F(MainStage, WhatCannotBeLoadedLocksNobodyOut) {
    auto& catalogue = engine::Get<engine::Catalogue>();
    std::string key = stages.GetStageGroupInfo(stages.CurrStageInfo->group_id)->jsonKey;
    std::string address = "Wave/" + key + ".json";
    std::string good = *catalogue.LoadNow(address);
    battle.ExpectErrors();
    for (const char* script : {R"({"Groups":[{"Group":["P99"]}]})", R"({"Groups":[]})", "{"}) {
        SCOPED_TRACE(script);
        catalogue.Put(address, script, "wave");
        Start();
        battle.Run(1);
        EXPECT_TRUE(battle.monsters->Empty());
    }
    catalogue.Put(address, good, "wave");
    Start();
    EXPECT_TRUE(AnyMonster());
}

// Or its player would meet nothing but the same error.
TEST_F(MainStage, ABossThatCannotBeMadeIsNotMetAgainByItself) {
    auto& boss = Data::MonstersData::Instance()->MonsterInfoDic.At(stages.CurrStageInfo->boss);
    auto broken = std::make_shared<Data::MonsterInfo>(*boss);
    broken->prefab = "boss_without_files";
    boss = broken;
    battle.ExpectErrors();
    KillSome(KillsForBoss);
    ASSERT_TRUE(IsBossBattle());
    battle.Run(3);
    KillSome(KillsForBoss + 5);
    EXPECT_FALSE(IsBossBattle());
}

}  // namespace
