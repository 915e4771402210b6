#include <algorithm>

#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "engine/core/Random.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

bool Pet::IsGrowthPartsMaxLv(EGrowthBuffType part) const {
    const PetGrowthInfo* info = PetsData::Instance()->GetPetGrowthInfo(part);
    return info && GrowthPartsLvArray[static_cast<size_t>(part)] >= info->maxLv;
}

bool Pet::AvailableGrowthPartsLvUp(EGrowthBuffType part) const {
    const PetGrowthInfo* info = PetsData::Instance()->GetPetGrowthInfo(part);
    if (!info || IsGrowthPartsMaxLv(part)) return false;
    return ItemsData::Instance()->UseableItem(ItemsData::MakeAttrStoneId(Attr()),
                                              info->GetCost(GrowthPartsLvArray[static_cast<size_t>(part)]));
}

bool Pet::AvailableGrowthPartsLvUp() const {
    return std::ranges::all_of(engine::EnumMembers<EGrowthBuffType>(),
                               [this](EGrowthBuffType part) { return AvailableGrowthPartsLvUp(part); });
}

void Pet::GrowthPartsLvUp(const PetGrowthInfo& info) {
    ++GrowthPartsLvArray.at(static_cast<size_t>(info.parts));
    CalculateGrowthParts(info);
    BehaviourTracker::Append(EBehaviour::pet_growth_up, 1, 0);
    CalculateStat();
    PetsData::Instance()->SaveData(*this);
}

void Pet::CalculateGrowthParts(const PetGrowthInfo& info) {
    auto part = static_cast<size_t>(info.parts);
    GrowthPartsValueArray.at(part) = info.GetValue(GrowthPartsLvArray.at(part));
}

void Pet::CalculateGrowthPartsAll() {
    for (auto part : engine::EnumMembers<EGrowthBuffType>())
        if (const PetGrowthInfo* info = PetsData::Instance()->GetPetGrowthInfo(part))
            CalculateGrowthParts(*info);
}

void Pet::ResettingGrowthParts(const std::array<int, GrowthParts>& levelArr) {
    GrowthPartsLvArray = levelArr;
    CalculateGrowthPartsAll();
}

void Pet::GachaPotential() {
    PetsData& pets = *PetsData::Instance();
    std::vector<PetPotential>* slots = pets.GetPetPotentialList(this);
    if (!slots) return;
    int lastOpen = pets.GetOpenPotentialSlotCount(Rank, Lv);
    for (int i = 0; i <= lastOpen && i < static_cast<int>(slots->size()); ++i) {
        PetPotential& slot = (*slots)[static_cast<size_t>(i)];
        if (slot.IsChangeLock) continue;
        if (const PetPotentialInfo* drawn = pets.GachaPotential())
            slot = {drawn->StatType, engine::Random::Range(drawn->MinValue, drawn->MaxValue), drawn->Id,
                    false, drawn->Rank};
        else
            slot = {EStatType::None, 0, 0, false, slot.Rank};
    }
    SumPotentials();
    pets.SaveData(*this);
    UpdateDeckPotential();
    SaveSchedule::ForceSave();
}

void Pet::PotentialPresetChange(EPetPotentialPreset type) {
    PotentialPresetIdx = static_cast<int>(type);
    SumPotentials();
    UpdateDeckPotential();
    PetsData::Instance()->SaveData(*this);
}

void Pet::SumPotentials() {
    PotentialStat.Clear();
    if (const auto* slots = PotentialListDic.Find(static_cast<EPetPotentialPreset>(PotentialPresetIdx)))
        for (const PetPotential& slot : *slots) PotentialStat.AddStat(slot.statType, slot.Value);
}

void Pet::UpdateDeckPotential() const {
    if (DeckData::Instance()->ContainPet(Uid))
        GlobalBuffManager::Instance()->ComputePetPotential(*DeckData::Instance()->CurrDeck());
}

}  // namespace Kazven::Data
