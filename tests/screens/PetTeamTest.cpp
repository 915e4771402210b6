#include <gtest/gtest.h>

#include "engine/ui/Finger.h"
#include "engine/ui/Text.h"
#include "screens/ShortcutManager.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

struct PetTeam : testing::Test {
    Player player{{}, "build/content"};
    Data::PetsData& pets = *Data::PetsData::Instance();
    Data::DeckData& decks = *Data::DeckData::Instance();
    std::shared_ptr<Data::Pet> first = pets.FindDragonDataById(Data::PetsData::StartDragon_1);
    std::shared_ptr<Data::Pet> newcomer =
        pets.AddPetObj(Data::PetsData::FirstSummonPool[0], 1, eItemLogResult::UNKNOWN, false, true);

    PetTeam() {
        KazvenUI* screen = ShortcutManager::GotoPetDeckManagement();
        screen->OnGotoContents(EContents::PetDeckManagement);
        player.Run(0.5);
    }
    // Both are in the list: those of the team first.
    void TapPet(int place) {
        engine::SceneObject& list =
            *UIManager::GetUI("UIPetDeckManagement")->Find("Frame/RefPetList/List/Rows");
        list.Child(static_cast<size_t>(place)).Name = "Tapped";
        player.Tap("UIPetDeckManagement/Frame/RefPetList/List/Rows/Tapped");
        player.Run(0.3);
    }
    static constexpr const char* FirstPlace = "UIPetDeckManagement/Frame/RefDeckInfo/Place1/DeckPlace";
};

}  // namespace

// With one place open: whoever comes takes it from the one before.
TEST_F(PetTeam, ATapOnAPetAndOneOnAPlaceExchangeTwo) {
    auto preset = static_cast<Data::EDeckType>(decks.CurrDeck()->UseIdx);
    ASSERT_TRUE(decks.ContainDragon(preset, first->Uid));
    TapPet(1);
    EXPECT_FALSE(decks.ContainDragon(preset, newcomer->Uid));
    newcomer->PotentialStat[EStatType::AtkPer] = 0.5f;
    player.Tap(std::string(FirstPlace) + "/Arrow");
    player.Run(1);
    EXPECT_TRUE(decks.ContainDragon(preset, newcomer->Uid));
    EXPECT_TRUE(decks.ContainPet(newcomer->Uid)) << "the team that fights follows";
    EXPECT_EQ(decks.CurrDeck()->Count(), 1);
    const auto* attack = engine::Finger::Find(std::string(FirstPlace) + "/Pet/Power/Attack");
    EXPECT_EQ(attack->GetComponent<engine::Text>()->GetText(), newcomer->StrPowerAtk())
        << "with the bonuses of the new team";
}

TEST_F(PetTeam, AnotherTeamChangesNothingInTheFight) {
    const int fighting = decks.CurrDeck()->Count();
    engine::SceneObject& tabs = *UIManager::GetUI("UIPetDeckManagement")->Find("Frame/RefTab");
    tabs.Child(1).Name = "Second";
    player.Tap("UIPetDeckManagement/Frame/RefTab/Second");
    player.Tap("UIPetDeckManagement/Frame/Suggest");
    EXPECT_EQ(decks[Data::EDeckType::PRESET_2]->Count(), 1) << "as many as places are open";
    EXPECT_EQ(decks.CurrDeck()->Count(), fighting);
}

}  // namespace Kazven::UI
