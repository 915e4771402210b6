#include "progress/hints/kzNotifyManager.h"

#include <algorithm>

#include "data/goals/ContentsLock.h"
#include "data/profile/PostData.h"
#include "data/profile/UserData.h"
#include "items/collection/CollectionData.h"
#include "items/equipment/Equipment.h"
#include "items/equipment/EquipmentsData.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "progress/events/TotalEventsData.h"
#include "progress/quests/QuestsData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::kzNotifyManager {

using namespace Data;

namespace {

bool Holds(int itemId, double count = 1) { return ItemsData::Instance()->UseableItem(itemId, count); }

bool CheckEquipments(EEquipmentType type) {
    const auto* owned = EquipmentsData::Instance()->EquipmentObjectDic.Find(type);
    return owned && std::ranges::any_of(
                        *owned, [](const auto& entry) { return CheckNotifyWitchEquipment(*entry.second); });
}
// A ticket of a dungeon that is still closed waits for its day.
bool MayEnter(EContents dungeon, int ticket) {
    return Holds(ticket) && ContentsLock::CheckConditionOnly(dungeon);
}
bool CheckEquipmentSummon(int ticket, EUserSummonLevelType level) {
    return Holds(ItemsData::ITEM_ID_DIAMOND, Const::SUMMON_EQUIP_DIA_COST) || Holds(ticket) ||
           UserData::Instance()->AvailableGetSummonLevelReward(level);
}

}  // namespace

bool CheckNotify(EContents type) {
    switch (type) {
        case EContents::WitchManagement: return CheckNotifyWitchManagement();
        case EContents::WitchEquipment_Staff: return CheckNotifyWitchStaff();
        case EContents::WitchEquipment_Book: return CheckNotifyWitchBook();
        case EContents::PetManagement: return CheckNotifyPetManagement();
        case EContents::Summon: return CheckNotifySummon();
        case EContents::Lab: return CheckNotifyLab();
        case EContents::BattleContents: return CheckNotifyContents();
        case EContents::Shop: return CheckNotifyShop();
        case EContents::Quest: return CheckNotifyQuest();
        case EContents::Post: return CheckNotifyPost();
        case EContents::Inventory: return CheckNotiInventory();
        case EContents::Expedition: return CheckNotiExpedition();
        case EContents::Collection: return CheckNotiCollection();
        case EContents::TotalEvent: return CheckNotifyEvent();
        default: return false;
    }
}

// --- the witch

bool CheckNotifyWitchManagement() {
    return CheckNotifyWitchBook() || CheckNotifyWitchStaff() || CheckNotifyWitchStepup();
}
bool CheckNotifyWitchBook() { return CheckEquipments(EEquipmentType::Book); }
bool CheckNotifyWitchStaff() { return CheckEquipments(EEquipmentType::Staff); }
bool CheckNotifyWitchStepup() {
    const WitchsData& witchs = *WitchsData::Instance();
    return witchs.AvailableStepUp() &&
           Holds(ItemsData::ITEM_ID_ARCANE_STONE,
                 witchs.GetWitchStepInfo(witchs.CurrentWitch()->WitchStep + 1)->cost);
}
bool CheckNotifyWitchEquipment(const Equipment& data) {
    return CheckNotifyWitchEquipment_Merge(data) || CheckNotifyWitchEquipment_Levelup(data) ||
           CheckNotifyWitchEquipment_Equip(data);
}
bool CheckNotifyWitchEquipment_Merge(const Equipment& data) { return data.AvailableMerge(false, 1); }
bool CheckNotifyWitchEquipment_Levelup(const Equipment& data) {
    return WitchsData::Instance()->CurrentWitch()->Worn(data.EquipmentType()).get() == &data &&
           data.AvailableLevelup(false);
}
bool CheckNotifyWitchEquipment_Equip(const Equipment& data) {
    return EquipmentsData::Instance()->GetHighEquipment(data.EquipmentType()).get() == &data &&
           IsBetterThanWorn(data);
}
bool IsBetterThanWorn(const Equipment& data) {
    auto worn = WitchsData::Instance()->CurrentWitch()->Worn(data.EquipmentType());
    return !worn || (worn.get() != &data && data.CompareStat(*worn));
}
bool HasBetterThanWorn(EEquipmentType type) {
    auto best = EquipmentsData::Instance()->GetHighEquipment(type);
    return best && IsBetterThanWorn(*best);
}

// --- pets and summons

bool CheckNotifyPetManagement() {
    return ContentsLock::CheckConditionOnly(EContents::PetElite) &&
           PetsData::Instance()->AvailableUpgradePet();
}
bool CheckNotifySummon() {
    return CheckNotifySummonBook() || CheckNotifySummonStaff() || CheckNotifySummonPet();
}
bool CheckNotifySummonBook() {
    return CheckEquipmentSummon(ItemsData::ITEM_ID_SUMMON_BOOK_TICKET,
                                EUserSummonLevelType::Equip_Summon_Book);
}
bool CheckNotifySummonStaff() {
    return CheckEquipmentSummon(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET,
                                EUserSummonLevelType::Equip_Summon_Staff);
}
bool CheckNotifySummonPet() {
    return Holds(ItemsData::ITEM_ID_DIAMOND, Const::DIA_COST_ONE) || Holds(ItemsData::ITEM_ID_SUMMON_TICKET);
}
bool CheckNotifyPickupSummon() {
    return Holds(ItemsData::ITEM_ID_PICKUP_SUMMON_TICKET, Const::PICKUP_SUMMON_TICKET_COST);
}

// --- laboratory, dungeons, everything else

bool CheckNotifyLab() { return LabsData::Instance()->AvailableLab(); }
bool CheckNotifyResearch() { return LabsData::Instance()->AvailableLabResearch(); }
bool CheckNotifyAlchemy() { return LabsData::Instance()->AvailableLabAlchemy(); }
bool CheckNotifyContents() {
    return CheckNotifyAttrDG() || MayEnter(EContents::GoldDungeon, ItemsData::ITEM_ID_GOLD_DG_TICKET) ||
           MayEnter(EContents::ExpDungeon, ItemsData::ITEM_ID_EXP_DG_TICKET) ||
           MayEnter(EContents::TimeAttack, ItemsData::ITEM_ID_TIMEATTACK_TICKET);
}
bool CheckNotifyAttrDG() { return MayEnter(EContents::AttrDungeon, ItemsData::ITEM_ID_ATTR_DG_TICKET); }
bool CheckNotifyShop() { return ItemsData::Instance()->HasFreeAdItem(); }
bool CheckNotifyQuest() { return QuestsData::Instance()->HaveReward(); }
bool CheckNotifyPost() { return !PostData::Instance()->GetListPostBox().empty(); }
bool CheckNotifyEvent() { return TotalEventsData::Instance()->CheckEventAvailable(); }
bool CheckNotiInventory() { return ItemsData::Instance()->AvailableUseItemBox(); }
bool CheckNotiExpedition() { return ExpeditionData::Instance()->CheckAvailableExpedition(); }
bool CheckNotifyExpedition() { return ExpeditionData::Instance()->ExpeditionInstance->IsCanGetReward(); }
bool CheckNotiCollection() { return CollectionData::Instance()->CheckCollection(); }

}  // namespace Kazven::kzNotifyManager
