#include <gtest/gtest.h>

#include "battle/directors/kzGameDirector_TimeAttack.h"
#include "items/stages/StagesData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// However hard it is hit, the boss stands, and every point counts.
TEST(TimeAttack, CountsWhatItsBossTakes) {
    Battle battle;
    battle.AddWitch();
    battle.AddPet(Battle::Whisk);
    const auto& row = *Data::StagesData::Instance()->timeAttackStageList.front();
    ASSERT_TRUE(battle.game->StartStage(EStageType::TimeAttack, {.info = &row}));
    for (int frame = 0; frame < 1200 && battle.monsters->Empty(); ++frame) battle.Frame();
    ASSERT_FALSE(battle.monsters->Empty());
    battle.game->SetDragonFiringAll(false);
    battle.Run(1);

    auto& director = dynamic_cast<kzGameDirector_TimeAttack&>(*battle.game->RefCurrentDirector);
    CharacterBehaviour& boss = *battle.monsters->MonsterBhList.front();
    double before = director.TotalDamage();
    for (int i = 0; i < 3; ++i)
        boss.RefDamageable->TakeDamageFromBuff(boss.Hp() * 2, battle.party->CurrentWitch.get(), 0, false);
    EXPECT_NEAR((director.TotalDamage() - before) / static_cast<double>(boss.Hp()), 6, 0.001);
    EXPECT_FALSE(boss.Dead);
    EXPECT_EQ(boss.RefDamageable->HpRatio(), 1);
}

}  // namespace
