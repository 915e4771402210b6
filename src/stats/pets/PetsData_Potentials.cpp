#include <algorithm>
#include <tuple>

#include "foundation/KZUtils.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

int PetsData::PetPotentialMaxCount(const Pet& pet) const {
    const auto* slots = GetPetPotentialConditionList(pet);
    return slots ? static_cast<int>(slots->size()) : 0;
}

int PetsData::GetOpenPotentialSlotCount(ERank rank, int lv) const {
    const auto* slots = PetPotentialConditionInfoListDic.Find(rank);
    if (!slots) return -1;
    auto firstClosed = std::ranges::find_if(*slots, [lv](const auto& slot) { return slot.needLv > lv; });
    return static_cast<int>(firstClosed - slots->begin()) - 1;
}

std::vector<PetPotential>* PetsData::GetPetPotentialList(Pet* pet) const {
    return pet ? pet->PotentialListDic.Find(static_cast<EPetPotentialPreset>(pet->PotentialPresetIdx))
               : nullptr;
}

const PetPotentialInfo* PetsData::GachaPotential() const {
    std::vector<const PetPotentialInfo*> rows;
    for (const auto& [id, info] : PetPotentialInfoDic) rows.push_back(&info);
    if (rows.empty()) return nullptr;
    std::ranges::sort(rows, {},
                      [](const PetPotentialInfo* info) { return std::tuple(info->Rank, info->Id); });
    std::vector<float> weights;
    for (const PetPotentialInfo* info : rows) weights.push_back(info->Rate);
    return rows[static_cast<size_t>(KZUtils::GetRandomIdx(weights))];
}

engine::OrderedMap<EItemRank, std::vector<const PetPotentialInfo*>> PetsData::GetPotentialListDicByRank()
    const {
    engine::OrderedMap<EItemRank, std::vector<const PetPotentialInfo*>> byRank;
    for (const auto& [id, info] : PetPotentialInfoDic) byRank[info.Rank].push_back(&info);
    for (auto& [rank, rows] : byRank) std::ranges::sort(rows, {}, &PetPotentialInfo::Id);
    return byRank;
}

}  // namespace Kazven::Data
