#include <algorithm>

#include "data/framework/SaveSchedule.h"
#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "engine/data/Format.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/ServerClock.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

namespace {

constexpr int OfferedPets = 8;

// The pet, when so many of its copies can go.
std::shared_ptr<Pet> WhoGoes(const LabDecompositionItem& chosen) {
    auto pet = PetsData::Instance()->FindDragonDataById(chosen.Id);
    return pet && chosen.SellCnt > 0 && !pet->bDecompositionLock && pet->UseAblePetStack(chosen.SellCnt)
               ? pet
               : nullptr;
}

// Whether promotions of a pet that stands in a team lack copies once so many have gone.
bool IsMissed(const Pet& pet, int going) {
    auto holds = [&pet](const auto& deck) { return deck->ContainsKey(pet.Uid); };
    if (std::ranges::none_of(DeckData::Instance()->DeckList, holds)) return false;
    int needed = 0;
    for (int elite = pet.Elite; auto* grade = PetsData::Instance()->GetPetEliteInfo(pet.Rank, elite); ++elite)
        needed += grade->needCount;
    return pet.Stack() - going < needed;
}

}  // namespace

DecompositionYield LabsData::CountDecomposition(const std::vector<LabDecompositionItem>& chosen) {
    DecompositionYield yield;
    for (const LabDecompositionItem& item : chosen)
        if (auto pet = WhoGoes(item)) {
            yield.SoulStones += PetsData::GetSoulstoneCnt(pet->Rank) * item.SellCnt;
            yield.Copies += item.SellCnt;
            yield.IsDear |= pet->Rank == ERank::L || IsMissed(*pet, item.SellCnt);
        }
    return yield;
}

bool LabsData::Decompose(const std::vector<LabDecompositionItem>& chosen) {
    DecompositionYield yield = CountDecomposition(chosen);
    if (yield.SoulStones <= 0) return false;
    for (const LabDecompositionItem& item : chosen)
        if (auto pet = WhoGoes(item)) pet->UsePetStack(item.SellCnt);
    BehaviourTracker::Append(EBehaviour::do_decomposition, yield.Copies, 0);
    auto& items = *ItemsData::Instance();
    items.AddItem(ItemsData::ITEM_ID_SOUL_STONE, yield.SoulStones, eItemLogResult::I_DECOMPOSITION_PET);
    SaveSchedule::ForceSave();
    KZUtils::ShowToast(engine::Format(KZLocalization::GetConstString("DONE_DECOMPOSITION"),
                                      ItemsData::Instance()->GetItemName(ItemsData::ITEM_ID_SOUL_STONE)));
    return true;
}

bool Lab_DecompositionShop::Reroll() {
    if (rollCnt >= maxRollCnt) {
        KZUtils::Tell("NO_MORE_SHOP_RESET");
        return false;
    }
    if (!ItemsData::Instance()->Pay(ItemsData::ITEM_ID_SOUL_STONE, GetRerollCost(),
                                    eItemLogResult::D_DECOMPOSITION_REROLL))
        return false;
    RollPetList(true);
    SaveSchedule::ForceSave();
    return true;
}

bool Lab_DecompositionShop::Purchase(int id) {
    auto& pets = *PetsData::Instance();
    const PetInfo* pet = AvailableBuy(id) ? pets.FindDragonInfoById(id) : nullptr;
    if (!pet) {
        KZUtils::Tell("CAN_NOT_PURCHASE");
        return false;
    }
    int price = PetsData::GetBuySoulstoneCnt(pet->rank);
    if (!ItemsData::Instance()->Pay(ItemsData::ITEM_ID_SOUL_STONE, price,
                                    eItemLogResult::D_DECOMPOSITION_SHOP))
        return false;
    BuyPet(id);
    pets.AddPetObj(id, 1, eItemLogResult::I_DECOMPOSITION_SHOP, true, true);
    SaveSchedule::ForceSave();
    return true;
}

bool Lab_DecompositionShop::CheckReset() {
    if (todayTick == ServerClock::TODAY_DATE_TICKS()) return false;
    todayTick = ServerClock::TODAY_DATE_TICKS();
    RollPetList(false);
    rollCnt = 0;
    LabsData::Instance()->SaveData(*this);
    return true;
}

void Lab_DecompositionShop::RollPetList(bool addCnt) {
    buyList.clear();
    petList.clear();
    for (int i = 0; i < OfferedPets; ++i) petList.push_back(PetsData::Instance()->GachaSoulStonShop());
    if (addCnt) ++rollCnt;
    LabsData::Instance()->SaveData(*this);
}

bool Lab_DecompositionShop::AvailableBuy(int id) const {
    return std::ranges::find(petList, id) != petList.end() && std::ranges::find(buyList, id) == buyList.end();
}
void Lab_DecompositionShop::BuyPet(int id) {
    buyList.push_back(id);
    LabsData::Instance()->SaveData(*this);
}

void Lab_DecompositionShop::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("todayTick", todayTick);
    dicData.Set("rollCnt", rollCnt);
    dicData.Set("petList", ValueList(petList.begin(), petList.end()));
    dicData.Set("buyList", ValueList(buyList.begin(), buyList.end()));
}

void Lab_DecompositionShop::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "todayTick", todayTick);
    ReadSaved(dicData, "rollCnt", rollCnt);
    ReadSaved(dicData, "petList", petList);
    ReadSaved(dicData, "buyList", buyList);
}

}  // namespace Kazven::Data
