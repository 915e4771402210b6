#include <gtest/gtest.h>

#include "data/goals/MiscellaneousData.h"
#include "engine/input/Input.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

constexpr float Unit = 40;  // screen units of a world unit

// Puts a finger on the unit, leads it there and lets go.
void Lead(Battle& battle, CharacterBehaviour& unit, engine::Vec2 to) {
    auto& input = engine::Get<engine::Input>();
    engine::Vec3 from = unit.GetTransform().Position();
    input.Press({from.x * Unit, from.y * Unit});
    battle.Frame();
    for (int frame = 0; frame < 60; ++frame) {
        input.Move(to * Unit + engine::Vec2{frame % 2 * 0.1f, 0});
        battle.Frame();
    }
    input.Release();
    battle.Run(0.1);
}

TEST(Drag, TheFormationStaysAsThePlayerPutsIt) {
    Tables tables;
    tables["ContentsLockTable"] =
        "contents,type,key_id,value,desc_key\nMoveCharacter,reach_stg,0,1000,Contents/Lock_Stage";
    Battle battle(tables);
    auto& locks = Data::MiscellaneousData::Instance()->ContentsLockInfoDic;
    auto record = Data::PetsData::Instance()->AddPetObj(110208, 0, eItemLogResult::UNKNOWN, false, false);
    auto& deck = *Data::DeckData::Instance()->CurrDeck();
    Data::DeckData::Instance()->AddPet(static_cast<Data::EDeckType>(deck.UseIdx), record->Uid, 0);
    auto placeInDeck = [&] {
        return (*(*Data::DeckData::Instance())[static_cast<Data::EDeckType>(deck.UseIdx)])[0]->Pos;
    };
    WitchBehaviour& witch = battle.AddWitch();
    PetBehaviour& pet = battle.AddPet(record, {-4, 4});

    Lead(battle, pet, {-8, -3});
    EXPECT_EQ(pet.GetTransform().Position(), engine::Vec3(-4, 4, 0)) << "not open to the player yet";

    locks.Remove(EContents::MoveCharacter);
    struct Case {
        const char* name;
        CharacterBehaviour& unit;
        engine::Vec2 to, stands;
    } cases[] = {
        {"where the finger is", pet, {-8, -3}, {-8, -3}},
        {"not beyond the fence", pet, {-30, 30}, {-14.5f, 9.5f}},
        {"the witch, too", witch, {-3, -30}, {-3, -9.5f}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        Lead(battle, each.unit, each.to);
        engine::Vec3 place = each.unit.GetTransform().Position();
        EXPECT_NEAR(place.x, each.stands.x, 0.1);
        EXPECT_NEAR(place.y, each.stands.y, 0.1);
        engine::Vec3 kept = &each.unit == &pet ? placeInDeck() : witch.WitchData()->Pos;
        EXPECT_EQ(kept, place);
    }

    pet.ForceDie();
    Lead(battle, pet, {-5, 0});
    EXPECT_NEAR(pet.GetTransform().Position().x, -14.5f, 0.1) << "the dead lie where they fell";
}

}  // namespace
