#include <gtest/gtest.h>

#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

// With one place open: whoever comes takes it from the one before.
TEST(PetTeam, ATapOnAPetAndOneOnAPlaceExchangeTwo) {
    Player player{{}, "build/content"};
    Data::PetsData& pets = *Data::PetsData::Instance();
    Data::DeckData& decks = *Data::DeckData::Instance();
    auto newcomer = pets.AddPetObj(Data::PetsData::FirstSummonPool[0], 1, eItemLogResult::UNKNOWN, false, true);
    newcomer->Stat.Atk = 0;  // the last of the list
    auto preset = static_cast<Data::EDeckType>(decks.CurrDeck()->UseIdx);
    ASSERT_TRUE(decks.ContainDragon(preset, pets.FindDragonDataById(Data::PetsData::StartDragon_1)->Uid));

    UIManager::Open("UIPetDeckManagement", EUIOpenType::POPUP);
    player.Run(0.5);
    engine::SceneObject& list = *UIManager::GetUI("UIPetDeckManagement")->Find("Frame/Pets/List/Rows");
    list.Child(list.ChildCount() - 1).Name = "Newcomer";
    player.Tap("UIPetDeckManagement/Frame/Pets/List/Rows/Newcomer");
    EXPECT_FALSE(decks.ContainDragon(preset, newcomer->Uid));
    player.Tap("UIPetDeckManagement/Frame/Team/Place1/Pet");
    EXPECT_TRUE(decks.ContainDragon(preset, newcomer->Uid));
    EXPECT_TRUE(decks.ContainPet(newcomer->Uid)) << "the team that fights follows";
    EXPECT_EQ(decks.CurrDeck()->Count(), 1);
}

}  // namespace Kazven::UI
