#include "battle/units/FieldTeam.h"

#include <algorithm>
#include <map>
#include <vector>

#include "battle/core/GameManager.h"
#include "battle/hud/CharacterSkillPlate.h"
#include "battle/hud/FightScreen.h"
#include "battle/units/CharacterProducer.h"
#include "combatants/units/PetBehaviour.h"
#include "engine/routines/Waits.h"
#include "stats/GlobalBuffManager.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(FieldTeam);

using Data::DeckData;
using Data::PetsData;

namespace {

Data::EDeckType InUse() { return static_cast<Data::EDeckType>(DeckData::Instance()->CurrDeck()->UseIdx); }
bool IsWanted(const std::string& uid) { return DeckData::Instance()->ContainDragon(InUse(), uid); }

// Deck, potentials, stats and skill bar follow when all have come and gone.
void Settle() {
    DeckData::Instance()->LoadDeck(InUse());
    Data::GlobalBuffManager::Instance()->ComputePetPotential(*DeckData::Instance()->CurrDeck());
    const UI::FightScreen* screen = GameManager::Instance()->RefUIGame.get();
    if (screen && screen->RefCharacterSkillPlate) screen->RefCharacterSkillPlate->Initialize();
}

}  // namespace

void FieldTeam::Follow(Data::EDeckType preset) {
    if (preset != InUse()) return;
    const auto& field = GameManager::Instance()->RefCharacterProducer;
    if (!field) return Settle();
    auto* team = field->GetComponent<FieldTeam>();
    if (!team) team = &field->Owner().AddComponent<FieldTeam>();
    // One that is at work sees the change by itself.
    if (!team->changing_) team->changing_ = team->StartRoutine(team->Change());
}

engine::Task<> FieldTeam::Change() {
    const GameManager& game = *GameManager::Instance();
    CharacterProducer& field = *GetComponent<CharacterProducer>();
    std::map<std::string, int> attempts;
    while (true) {
        // A stage that is loading brings its own team.
        while (!game.CheckStartStage()) co_await engine::NextFrame();
        const Data::Deck& deck = *(*DeckData::Instance())[InUse()];
        for (const auto& unit : std::vector(field.CharacterBhList)) {
            auto* pet = dynamic_cast<PetBehaviour*>(unit.get());
            if (!pet) continue;
            // Who stays may have another place now, and his old one another pet.
            if (Data::Deck::Entry entry = deck[pet->CharData->Uid])
                pet->GetTransform().SetPosition(entry->Pos);
            else
                field.RemoveDragon(pet);
        }

        const auto& wanted = deck.DeckPets;
        auto next = std::ranges::find_if(wanted, [&](const Data::Deck::Entry& entry) {
            return entry && !entry->Empty() && !field.ExistPet(entry->Did) && attempts[entry->Did] < 2 &&
                   PetsData::Instance()->FindDragonDataByUid(entry->Did);
        });
        if (next == wanted.end()) break;
        std::string uid = (*next)->Did;
        ++attempts[uid];
        PetBehaviour* pet =
            co_await field.MakePet(PetsData::Instance()->FindDragonDataByUid(uid), (*next)->Pos);
        // A pet that is no longer wanted goes again above.
        if (!pet || !IsWanted(uid) || !game.CheckStartStage()) continue;
        pet->OnStartStage();
        pet->OnStartWave();
        pet->ChangeState(EDragonState::Attack);
    }
    Settle();
}

}  // namespace Kazven::Ingame
