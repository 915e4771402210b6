#include <gtest/gtest.h>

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
        battle.Run(0.5);
        battle.game->SetDragonStateAll(EDragonState::Wait);
        battle.Run(2);
        int shots = 0;
        for (PetBehaviour* pet : party) shots += pet->RefDamageable->AttackCnt;
        EXPECT_GE(shots, party.size()) << name;
        EXPECT_EQ(target.RefDamageable->DamagedCnt, shots) << name;
        battle.monsters->ClearMonsterAll();
    }
}

}  // namespace
