#include <gtest/gtest.h>

#include "combatants/bullets/Launchers.h"
#include "combatants/skills/SkillControllers.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// A skill that is cut off before it did its work is ready again; one that has done it cools down.
TEST(PetSkills, AreNeitherLostNorDoubled) {
    constexpr int Tidewhale = 110301;
    Battle battle;
    MonsterBehaviour& target = battle.AddMonster(Battle::Puddling);
    target.RefDamageable->isImmortal = true;
    struct Case {
        const char* name;
        int pet;
        double cutOffAfter;  // battle seconds; the cast event comes after 0.48
        int hits;
        bool isReadyAgain;
        bool isSilent = false;
    } cases[] = {
        {"at once", Battle::Whisk, 3, 1, false},
        {"at once, by one who is silent", Battle::Whisk, 3, 0, false, true},
        {"at once, cut off", Battle::Whisk, 0.2, 1, false},
        {"with bullets", Tidewhale, 3, 1, false},
        {"with bullets, cut off before they leave", Tidewhale, 0.2, 0, true},
        {"with bullets, cut off when they have left", Tidewhale, 0.6, 1, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        PetBehaviour& pet = battle.AddPet(each.pet, {-4, 0});
        for (const auto& launcher : pet.LauncherArray) launcher->InValidFire = true;  // skills alone
        target.RefDamageable->DamagedCnt = 0;
        auto& skills = dynamic_cast<SkillController_Pet&>(*pet.RefSkillController);
        pet.ChangeState(EDragonState::Attack);
        pet.BuffStatusRate.IsSlience = each.isSilent;
        skills.mSkillActive->Run();
        EXPECT_EQ(pet.GetCurrState(), each.isSilent ? "Attack" : "Skill");
        battle.Run(each.cutOffAfter);
        pet.ChangeState(EDragonState::Wait);
        EXPECT_EQ(skills.mSkillActive->cCool <= 0, each.isReadyAgain);
        battle.Run(2);
        EXPECT_EQ(target.RefDamageable->DamagedCnt, each.hits);
        battle.party->ClearDragon();
    }
}

}  // namespace
