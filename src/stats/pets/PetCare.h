#pragma once

#include <memory>
#include <vector>

#include "stats/pets/Pet.h"

namespace Kazven::Data {
struct ItemRankBoxInfo;
}

// What the player does for pets, each with one press. It is checked at that moment; what stands in the way is told,
// and then nothing is paid and nothing changes. Pets that are only shown belong to nobody and stay as they are.
namespace Kazven::PetCare {

bool IsOwned(const Data::Pet& pet);

bool Train(Data::Pet& pet, int addLv);            // for potions, up to the cap
bool Promote(Data::Pet& pet);                     // for copies and arcane stones
bool Grow(Data::Pet& pet, EGrowthBuffType part);  // for stones of its attribute

// Rolls the potentials that are open and not locked, for dice.
bool Reroll(Data::Pet& pet);
int LockedPotentials(const Data::Pet& pet);  // of the open ones
void LockPotential(Data::Pet& pet, size_t slot, bool isLocked);
void ChoosePotentials(Data::Pet& pet, EPetPotentialPreset preset);

// --- new ones

// Only while a pickup runs. Paid with its tickets, or else with diamonds.
std::vector<std::shared_ptr<Data::Pet>> PickupSummon(int count);
// Opens boxes from which the player chooses: each brings a copy of that pet.
bool SummonChosen(const Data::ItemRankBoxInfo& box, int petId, int count);

}  // namespace Kazven::PetCare
