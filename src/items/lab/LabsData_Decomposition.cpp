#include "battle/core/GameManager.h"
#include "engine/data/Format.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "online/startup/BehaviourTracker.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

namespace {

// The pet, when so many of its copies can go.
std::shared_ptr<Pet> WhoGoes(const LabDecompositionItem& chosen) {
    auto pet = PetsData::Instance()->FindDragonDataById(chosen.Id);
    return pet && chosen.SellCnt > 0 && !pet->bDecompositionLock && pet->UseAblePetStack(chosen.SellCnt)
               ? pet
               : nullptr;
}

}  // namespace

DecompositionYield LabsData::CountDecomposition(const std::vector<LabDecompositionItem>& chosen) {
    DecompositionYield yield;
    for (const LabDecompositionItem& item : chosen)
        if (auto pet = WhoGoes(item)) {
            yield.SoulStones += PetsData::GetSoulstoneCnt(pet->Rank) * item.SellCnt;
            yield.Copies += item.SellCnt;
            yield.HasLegend |= pet->Rank == ERank::L;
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
    items.AddItem(ItemsData::ITEM_ID_SOUL_STONE, yield.SoulStones, eItemLogResult::I_DECOMPOSITION_PET, true,
                  true, false);
    GameManager::ForceSave();
    KZUtils::ShowToast(engine::Format(KZLocalization::GetConstString("DONE_DECOMPOSITION"),
                                      ItemsData::Instance()->GetItemName(ItemsData::ITEM_ID_SOUL_STONE)));
    return true;
}

}  // namespace Kazven::Data
