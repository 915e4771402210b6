#pragma once

#include <memory>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "foundation/enums/EExpeditionConditionType.h"

namespace Kazven::Data {

class Pet;
struct ExpeditionPool;

// A place of a team, and the conditions that its pet stands for: one of each kind at most.
class PetConditionItem {
public:
    std::shared_ptr<Pet> RefPet;
    engine::OrderedMap<EExpeditionConditionType, int> ConditionIdDic;  // places in the offer's list

    bool ContainCondition(EExpeditionConditionType type) const { return ConditionIdDic.Contains(type); }
    void AddConditionId(EExpeditionConditionType type, int id) { ConditionIdDic.Add(type, id); }
    void SetPet(std::shared_ptr<Pet> pet);
};

// The pets chosen for an offer: one for each of its conditions. ExpeditionItem::Send starts them off.
class ExpeditionTeam {
public:
    std::vector<PetConditionItem> mSelectPet;
    std::vector<bool> mConditionCheckList;  // which conditions are met

    explicit ExpeditionTeam(const ExpeditionPool& offer);

    const ExpeditionPool& Offer() const { return *offer_; }
    bool MeetsAll() const;
    bool IsFull() const;
    std::vector<int> PetIds() const;  // of the places that are taken

    // Owned pets that are neither chosen nor away, the most useful first.
    std::vector<std::shared_ptr<Pet>> FreePets() const;
    bool HelpsWith(const Pet& pet) const;  // meets a condition that is still open

    // Into the first empty place; nothing happens when there is none.
    void Add(const std::shared_ptr<Pet>& pet);
    void Remove(size_t place);
    // Lets the most useful pets meet what is open; the weakest take the places left. False when nobody meets
    // an open condition.
    bool Choose();

private:
    void Sort(std::vector<std::shared_ptr<Pet>>& pets) const;
    void Put(PetConditionItem& place, const std::shared_ptr<Pet>& pet);

    const ExpeditionPool* offer_;
};

}  // namespace Kazven::Data
