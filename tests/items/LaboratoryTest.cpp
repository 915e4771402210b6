#include <gtest/gtest.h>

#include "items/lab/LabsData.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

TEST(DecompositionShop, SellsEachPetOnceAndRollsThreeTimesADay) {
    Player player;
    Lab_DecompositionShop& shop = *LabsData::Instance()->LabDecompositionShopData;
    int pet = shop.petList.front();
    double price = PetsData::GetBuySoulstoneCnt(PetsData::Instance()->FindDragonInfoById(pet)->rank);
    Have(ItemsData::ITEM_ID_SOUL_STONE, price - 1);
    EXPECT_FALSE(shop.Purchase(pet));
    Have(ItemsData::ITEM_ID_SOUL_STONE, 2 * price);
    EXPECT_TRUE(shop.Purchase(pet));
    EXPECT_FALSE(shop.Purchase(pet)) << "it is sold out";
    EXPECT_EQ(Items().GetItemCount(ItemsData::ITEM_ID_SOUL_STONE), price);
    EXPECT_TRUE(PetsData::Instance()->ExistPet(pet));

    Have(ItemsData::ITEM_ID_SOUL_STONE, 9);
    EXPECT_FALSE(shop.Reroll());
    Have(ItemsData::ITEM_ID_SOUL_STONE, 10 + 15 + 20 + 25);
    for (bool rolls : {true, true, true, false}) EXPECT_EQ(shop.Reroll(), rolls);
    EXPECT_EQ(Items().GetItemCount(ItemsData::ITEM_ID_SOUL_STONE), 25);
}

TEST(Decomposition, PaysForTheCopiesThatGoHome) {
    Player player;
    PetsData& pets = *PetsData::Instance();
    int common = pets.FindPetInfoListByRank(ERank::R).front()->id,
        elite = pets.FindPetInfoListByRank(ERank::E).front()->id;
    for (int id : {common, elite}) pets.AddPetObj(id, 4, eItemLogResult::UNKNOWN, false, false)->SetStack(3);
    Have(ItemsData::ITEM_ID_SOUL_STONE, 0);
    // More than there are, nobody's pet, and three of an elite.
    std::vector<LabDecompositionItem> chosen = {{common, 4, 4}, {1, 5, 5}, {elite, 3, 3}};
    EXPECT_FALSE(LabsData::CountDecomposition(chosen).IsDear);
    auto fighter = pets.FindDragonDataById(elite);
    DeckData::Instance()->AddPet(EDeckType::PRESET_2, fighter->Uid);
    EXPECT_TRUE(LabsData::CountDecomposition(chosen).IsDear) << "promotions in the second team need them";
    fighter->SetStack(20);
    EXPECT_FALSE(LabsData::CountDecomposition(chosen).IsDear) << "enough are left for all promotions";
    fighter->SetStack(3);
    EXPECT_TRUE(LabsData::Instance()->Decompose(chosen));
    EXPECT_FALSE(LabsData::Instance()->Decompose(chosen)) << "they are gone";
    chosen[0].SellCnt = 2;
    pets.FindDragonDataById(common)->bDecompositionLock = true;
    EXPECT_FALSE(LabsData::Instance()->Decompose(chosen)) << "a locked pet stays";
    EXPECT_EQ(Items().GetItemCount(ItemsData::ITEM_ID_SOUL_STONE), 120);
    EXPECT_EQ(pets.FindDragonDataById(common)->Stack(), 3);
}
