#include <gtest/gtest.h>

#include <functional>
#include <set>

#include "battle/units/FieldTeam.h"
#include "stats/GlobalBuffManager.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

using Uids = std::set<std::string>;

// Whatever is done while pets are still being made: in the end the preset, the deck that fights and the field agree.
TEST(FieldTeam, AgreesWithThePresetAfterQuickChanges) {
    Battle battle;
    battle.AddWitch();
    Data::DeckData& decks = *Data::DeckData::Instance();
    const auto preset = static_cast<Data::EDeckType>(decks.CurrDeck()->UseIdx);
    auto recruit = [](int id) {
        return Data::PetsData::Instance()->AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false);
    };
    auto plip = recruit(110101), chick = recruit(110102), ghost = recruit(110104);
    plip->PotentialStat[EStatType::AtkPer] = 0.5f;
    chick->PotentialStat[EStatType::AtkPer] = 0.25f;
    auto faceless = std::make_shared<Data::PetInfo>(*ghost->TableInfo);
    faceless->code = "pet_nobody";
    ghost->TableInfo = faceless;

    auto join = [&](const auto& pet, int place) {
        decks.AddPet(preset, pet->Uid, place);
        FieldTeam::Follow(preset);
    };
    auto leave = [&](const auto& pet) {
        decks.RemoveDragon(preset, pet->Uid);
        FieldTeam::Follow(preset);
    };
    auto uids = [](const Data::Deck& deck) {
        Uids found;
        for (const auto& entry : deck.DeckPets)
            if (entry && !entry->Empty()) found.insert(entry->Did);
        return found;
    };
    decks[preset]->ClearDontSave();
    struct Step {
        const char* what;
        std::function<void()> change;
        Uids fighters;
    };
    for (const Step& step : {
             Step{"two at once", [&] { join(plip, 1), join(chick, 0); }, {plip->Uid, chick->Uid}},
             Step{"places exchanged",
                  [&] { decks[preset]->ClearDontSave(), join(plip, 0), join(chick, 1); },
                  {plip->Uid, chick->Uid}},
             Step{"sent home", [&] { leave(plip); }, {chick->Uid}},
             Step{"sent home before he has come", [&] { join(plip, 0), leave(plip); }, {chick->Uid}},
             Step{"exchanged", [&] { join(plip, 1); }, {plip->Uid}},
             Step{"home and back", [&] { leave(plip), join(plip, 0); }, {plip->Uid}},
         }) {
        step.change();
        battle.Run(2);
        Uids field;
        for (const auto& unit : battle.party->CharacterBhList)
            if (dynamic_cast<PetBehaviour*>(unit.get())) {
                const std::string& uid = unit->CharData->Uid;
                field.insert(uid);
                Data::Deck::Entry entry = (*decks[preset])[uid];
                EXPECT_TRUE(entry && unit->GetTransform().Position().y == entry->Pos.y) << step.what;
            }
        EXPECT_EQ(field, step.fighters) << step.what;
        EXPECT_EQ(uids(*decks.CurrDeck()), step.fighters) << step.what;
        float potential = 0;
        for (const auto& pet : {plip, chick})
            if (step.fighters.contains(pet->Uid)) potential += pet->PotentialStat[EStatType::AtkPer];
        EXPECT_EQ(Data::GlobalBuffManager::Instance()->PotentialStatus[EStatType::AtkPer], potential)
            << step.what;
    }

    // A pet that cannot be made keeps nobody else away.
    battle.ExpectErrors();
    join(ghost, 1);
    join(chick, 2);
    battle.Run(3);
    EXPECT_TRUE(battle.party->ExistPet(chick->Uid));
    EXPECT_FALSE(battle.party->ExistPet(ghost->Uid));
    EXPECT_EQ(decks.CurrDeck()->Count(), 3);
}

TEST(FieldTeam, OtherPresetsDoNotReachTheField) {
    Battle battle;
    Data::DeckData& decks = *Data::DeckData::Instance();
    auto whisk = Data::PetsData::Instance()->FindDragonDataById(Battle::Whisk);
    decks.AddPet(Data::EDeckType::PRESET_4, whisk->Uid);
    FieldTeam::Follow(Data::EDeckType::PRESET_4);
    battle.Run(1);
    EXPECT_FALSE(battle.party->ExistPet(whisk->Uid));
}

}  // namespace
