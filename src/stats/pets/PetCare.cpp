#include "stats/pets/PetCare.h"

#include <algorithm>
#include <ranges>

#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "foundation/Const.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/PetsData.h"

namespace Kazven::PetCare {

using Data::ItemsData;
using Data::Pet;
using Data::PetsData;

namespace {

bool Refuse(const char* reason) {
    KZUtils::Tell(reason);
    return false;
}
bool RefuseWithout(int itemId) {
    Outer().ShowToastNotEnoughItem(itemId);
    return false;
}

}  // namespace

bool IsOwned(const Pet& pet) { return PetsData::Instance()->FindDragonDataById(pet.Id).get() == &pet; }

bool Train(Pet& pet, int addLv) {
    addLv = std::min(addLv, pet.limitLv - pet.Lv);
    if (!IsOwned(pet) || addLv < 1) return false;
    if (!ItemsData::Instance()->UseItem(ItemsData::ITEM_ID_PET_EXP_POTION, pet.CostForLevelup(addLv),
                                        eItemLogResult::UNKNOWN, false))
        return Refuse("NEED_EXP_POTION");
    return pet.LevelUp(addLv);
}

bool Promote(Pet& pet) {
    if (!IsOwned(pet)) return Refuse("NOT_HAVE_DRAGON");
    if (!pet.AvaliableEliteUp(true)) return false;
    const Data::PetEliteInfo& grade = *PetsData::Instance()->GetPetEliteInfo(pet);
    if (!ItemsData::Instance()->UseItem(ItemsData::ITEM_ID_ARCANE_STONE, grade.needArcane,
                                        eItemLogResult::D_PET_AWAKENING, true))
        return false;
    pet.UsePetStack(grade.needCount);
    pet.EliteUp();
    SaveSchedule::ForceSave();
    return true;
}

bool Grow(Pet& pet, EGrowthBuffType part) {
    const Data::PetGrowthInfo* info = PetsData::Instance()->GetPetGrowthInfo(part);
    if (!info) return false;
    if (!IsOwned(pet)) return Refuse("NOT_HAVE_DRAGON");
    if (pet.IsGrowthPartsMaxLv(part)) return Refuse("MAX_ELITE");
    const int stone = ItemsData::MakeAttrStoneId(pet.Attr());
    if (!ItemsData::Instance()->UseItem(stone,
                                        info->GetCost(pet.GrowthPartsLvArray[static_cast<size_t>(part)]),
                                        eItemLogResult::UNKNOWN, false))
        return RefuseWithout(stone);
    pet.GrowthPartsLvUp(*info);
    return true;
}

// --- potentials

int LockedPotentials(const Pet& pet) {
    const auto* slots = pet.PotentialListDic.Find(static_cast<EPetPotentialPreset>(pet.PotentialPresetIdx));
    if (!slots) return 0;
    auto open = PetsData::Instance()->GetOpenPotentialSlotCount(pet.Rank, pet.Lv) + 1;
    return static_cast<int>(
        std::ranges::count_if(*slots | std::views::take(open), &Data::PetPotential::IsChangeLock));
}
bool Reroll(Pet& pet) {
    int locked = LockedPotentials(pet);
    if (!IsOwned(pet) || !pet.CheckEliteSpecial(EPetEliteSpecial::Potential) ||
        locked > PetsData::Instance()->GetOpenPotentialSlotCount(pet.Rank, pet.Lv))
        return false;
    if (!ItemsData::Instance()->UseItem(ItemsData::ITEM_ID_DICE, PetsData::GetPetPotentialCost(locked),
                                        eItemLogResult::D_PET_POTENTIAL, false))
        return RefuseWithout(ItemsData::ITEM_ID_DICE);
    BehaviourTracker::Append(EBehaviour::pet_potential_roll, 1, 0);
    pet.GachaPotential();
    return true;
}
void LockPotential(Pet& pet, size_t slot, bool isLocked) {
    auto* slots = PetsData::Instance()->GetPetPotentialList(&pet);
    if (!IsOwned(pet) || !slots || slot >= slots->size()) return;
    (*slots)[slot].IsChangeLock = isLocked;
    PetsData::Instance()->SaveData(pet);
}
void ChoosePotentials(Pet& pet, EPetPotentialPreset preset) {
    if (IsOwned(pet)) pet.PotentialPresetChange(preset);
}

// --- new ones

std::vector<std::shared_ptr<Pet>> PickupSummon(int count) {
    ItemsData& items = *ItemsData::Instance();
    PetsData& data = *PetsData::Instance();
    std::vector<std::shared_ptr<Pet>> pets;
    const int tickets = Const::PICKUP_SUMMON_TICKET_COST * count;
    const bool hasTickets = items.UseableItem(ItemsData::ITEM_ID_PICKUP_SUMMON_TICKET, tickets);
    if (!data.IsValidPickupSummon()) {
        Refuse("CAN_NOT_PURCHASE");
        return pets;
    }
    if (!items.UseItem(hasTickets ? ItemsData::ITEM_ID_PICKUP_SUMMON_TICKET : ItemsData::ITEM_ID_DIAMOND,
                       hasTickets ? tickets : Const::PICKUP_SUMMON_DIA_COST * count,
                       eItemLogResult::D_PICKUP_SUMMON, true)) {
        Refuse("NOT_ENOUGH_DIAMOND");
        return pets;
    }
    data.NewGachaList.clear();
    for (int i = 0; i < count; ++i) pets.push_back(data.PickupGachaPet());
    return pets;
}

bool SummonChosen(const Data::ItemRankBoxInfo& box, int petId, int count) {
    const Data::PetInfo* pet = PetsData::Instance()->FindDragonInfoById(petId);
    if (!pet || count < 1 || std::ranges::find(box.charRankList, pet->rank) == box.charRankList.end())
        return false;
    if (!ItemsData::Instance()->Pay(box.id, count, eItemLogResult::D_ITEM_SELECT_PET_SUMMON)) return false;
    PetsData::Instance()->AddPetObj(petId, count, eItemLogResult::I_ITEM_SELECT_PET_SUMMON, true, true);
    SaveSchedule::ForceSave();
    return true;
}

}  // namespace Kazven::PetCare
