#include "progress/hints/GrowthAdvice.h"

#include <algorithm>

#include "data/goals/ContentsLock.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "progress/hints/kzNotifyManager.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"

namespace Kazven {

using namespace Data;

namespace {

bool Holds(int item, double count = 1) { return ItemsData::Instance()->UseableItem(item, count); }

bool CanStrengthen(EEquipmentType type) {
    auto worn = WitchsData::Instance()->CurrentWitch()->Worn(type);
    return worn && worn->AvailableLevelup(false);
}
bool CanMerge(EEquipmentType type) { return EquipmentsData::Instance()->AvailableAllMerge(type); }
bool HasRoomInTeam() {
    size_t team = static_cast<size_t>(DeckData::Instance()->CurrDeck()->Count());
    return team < std::min(static_cast<size_t>(WitchsData::Instance()->OpenPetSlots()),
                           PetsData::Instance()->PetObjectDic.Size());
}
// The game's first sheet of pets: those who fight.
bool CanRaisePets() {
    return std::ranges::any_of(DeckData::Instance()->CurrDeck()->GetUsedPetList(),
                               [](const auto& pet) { return pet->AvailableLevelup(); });
}
bool CanPromotePets() {
    return std::ranges::any_of(DeckData::Instance()->CurrDeck()->GetUsedPetList(),
                               [](const auto& pet) { return pet->AvaliableEliteUp(false); });
}

// Enough gold for several levels, not just for the next one.
bool HasMuchGold() {
    constexpr int Levels = 5;
    const WitchStat& attack = WitchsData::Instance()->CurrentWitch()->WitchStatList.front();
    return !attack.IsMaxLv() && Holds(ItemsData::ITEM_ID_GOLD, attack.GetCost(Levels));
}
// A ticket, or diamonds for more than a draw or two: who saves them has better things to do first.
bool CanSummon() {
    constexpr double Diamonds = 1000;
    constexpr int Tickets[] = {ItemsData::ITEM_ID_SUMMON_STAFF_TICKET, ItemsData::ITEM_ID_SUMMON_BOOK_TICKET,
                               ItemsData::ITEM_ID_SUMMON_TICKET, ItemsData::ITEM_ID_PICKUP_SUMMON_TICKET};
    return Holds(ItemsData::ITEM_ID_DIAMOND, Diamonds) ||
           std::ranges::any_of(Tickets, [](int ticket) { return Holds(ticket); });
}

struct Rule {
    GrowthAdvice advice;
    bool (*holds)();
};
constexpr Rule Rules[] = {
    {{EContents::WitchEquipment_Staff, EContents::WitchEquipment_Staff, "Screen/AdviceWearStaff"},
     [] { return kzNotifyManager::HasBetterThanWorn(EEquipmentType::Staff); }},
    {{EContents::WitchEquipment_Book, EContents::WitchEquipment_Book, "Screen/AdviceWearBook"},
     [] { return kzNotifyManager::HasBetterThanWorn(EEquipmentType::Book); }},
    {{EContents::PetManagement, EContents::PetDeckManagement, "Screen/AdviceTeam"}, HasRoomInTeam},
    {{EContents::WitchManagement, EContents::WitchManagement, "Screen/AdviceTrain"}, HasMuchGold},
    {{EContents::WitchManagement, EContents::WitchStepup, "Screen/AdviceStepup"},
     kzNotifyManager::CheckNotifyWitchStepup},
    {{EContents::PetManagement, EContents::PetElite, "Screen/AdvicePromote"}, CanPromotePets},
    {{EContents::Summon, EContents::Summon, "Screen/AdviceSummon"}, CanSummon},
    {{EContents::WitchManagement, EContents::GoldDungeon, "Screen/AdviceGoldDungeon"},
     [] { return Holds(ItemsData::ITEM_ID_GOLD_DG_TICKET); }},
    {{EContents::WitchEquipment_Staff, EContents::WitchEquipment_Staff, "Screen/AdviceMergeStaff"},
     [] { return CanMerge(EEquipmentType::Staff); }},
    {{EContents::WitchEquipment_Book, EContents::WitchEquipment_Book, "Screen/AdviceMergeBook"},
     [] { return CanMerge(EEquipmentType::Book); }},
    {{EContents::WitchEquipment_Staff, EContents::WitchEquipment_Staff, "Screen/AdviceStaff"},
     [] { return CanStrengthen(EEquipmentType::Staff); }},
    {{EContents::PetManagement, EContents::PetLevelup, "Screen/AdvicePets"}, CanRaisePets},
    {{EContents::WitchEquipment_Book, EContents::WitchEquipment_Book, "Screen/AdviceBook"},
     [] { return CanStrengthen(EEquipmentType::Book); }},
    {{EContents::Lab, EContents::Lab, "Screen/AdviceLab"}, kzNotifyManager::CheckNotifyLab},
    {{EContents::WitchManagement, EContents::WitchManagement, "Screen/AdviceTrain"},
     [] { return WitchsData::Instance()->AvailableLevelup(); }},
};

}  // namespace

GrowthAdvice GrowthAdvice::Best() {
    for (const Rule& rule : Rules)
        if (ContentsLock::CheckConditionOnly(rule.advice.Way) &&
            ContentsLock::CheckConditionOnly(rule.advice.Place) && rule.holds())
            return rule.advice;
    return {EContents::None, EContents::None, "Screen/DefeatHint"};
}

}  // namespace Kazven
