#include "items/expedition/ExpeditionTeam.h"

#include <algorithm>
#include <tuple>

#include "items/expedition/Expedition.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

void PetConditionItem::SetPet(std::shared_ptr<Pet> pet) {
    RefPet = std::move(pet);
    ConditionIdDic.Clear();
}

ExpeditionTeam::ExpeditionTeam(const ExpeditionPool& offer)
    : mSelectPet(offer.ConditionTypeArray.size()),
      mConditionCheckList(offer.ConditionTypeArray.size()),
      offer_(&offer) {}

bool ExpeditionTeam::MeetsAll() const {
    return std::ranges::find(mConditionCheckList, false) == mConditionCheckList.end();
}
bool ExpeditionTeam::IsFull() const { return PetIds().size() == mSelectPet.size(); }

std::vector<int> ExpeditionTeam::PetIds() const {
    std::vector<int> ids;
    for (const PetConditionItem& place : mSelectPet)
        if (place.RefPet) ids.push_back(place.RefPet->Id);
    return ids;
}

std::vector<std::shared_ptr<Pet>> ExpeditionTeam::FreePets() const {
    std::vector<std::shared_ptr<Pet>> pets;
    std::vector<int> chosen = PetIds();
    for (const auto& [id, pet] : PetsData::Instance()->PetObjectDic)
        if (std::ranges::find(chosen, id) == chosen.end() &&
            !ExpeditionData::Instance()->ExpeditionInstance->ContainsPet(id))
            pets.push_back(pet);
    Sort(pets);
    return pets;
}

bool ExpeditionTeam::HelpsWith(const Pet& pet) const {
    for (size_t i = 0; i < mConditionCheckList.size(); ++i)
        if (!mConditionCheckList[i] && offer_->CheckCondition(pet, i)) return true;
    return false;
}

void ExpeditionTeam::Sort(std::vector<std::shared_ptr<Pet>>& pets) const {
    auto use = [this](const Pet& pet) {
        int met = 0;
        for (size_t i = 0; i < mConditionCheckList.size(); ++i)
            met += !mConditionCheckList[i] && offer_->CheckCondition(pet, i);
        return met;
    };
    std::ranges::sort(pets, {}, [&](const auto& pet) {
        return std::tuple(-use(*pet), -static_cast<int>(pet->Rank), -pet->Elite, -pet->Lv, pet->Id);
    });
}

void ExpeditionTeam::Put(PetConditionItem& place, const std::shared_ptr<Pet>& pet) {
    place.SetPet(pet);
    for (size_t i = 0; i < mConditionCheckList.size(); ++i) {
        EExpeditionConditionType type = offer_->ConditionTypeArray[i];
        if (mConditionCheckList[i] || place.ContainCondition(type) || !offer_->CheckCondition(*pet, i))
            continue;
        mConditionCheckList[i] = true;
        place.AddConditionId(type, static_cast<int>(i));
    }
}

void ExpeditionTeam::Add(const std::shared_ptr<Pet>& pet) {
    auto empty = std::ranges::find(mSelectPet, nullptr, &PetConditionItem::RefPet);
    if (pet && empty != mSelectPet.end()) Put(*empty, pet);
}

void ExpeditionTeam::Remove(size_t place) {
    if (place >= mSelectPet.size()) return;
    for (const auto& [type, condition] : mSelectPet[place].ConditionIdDic)
        mConditionCheckList[static_cast<size_t>(condition)] = false;
    mSelectPet[place].SetPet(nullptr);
}

bool ExpeditionTeam::Choose() {
    std::vector<std::shared_ptr<Pet>> pets = FreePets();
    for (PetConditionItem& place : mSelectPet) {
        if (MeetsAll()) {
            if (place.RefPet) continue;
            if (pets.empty()) return true;
            Put(place, pets.back());
            pets.pop_back();
        } else {
            if (pets.empty() || !HelpsWith(*pets.front())) return false;
            if (place.ConditionIdDic.Size() > 0) continue;
            Put(place, pets.front());
            pets.erase(pets.begin());
        }
        Sort(pets);
    }
    return true;
}

}  // namespace Kazven::Data
