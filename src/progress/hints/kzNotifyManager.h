#pragma once

#include "foundation/enums/EContents.h"
#include "foundation/enums/EEquipmentType.h"

namespace Kazven::Data {
class Equipment;
}

// Whether something can be done behind a button, as the player's things are now. Screens ask when they refresh.
namespace Kazven::kzNotifyManager {

bool CheckNotify(EContents type);

bool CheckNotifyWitchManagement();
bool CheckNotifyWitchBook();
bool CheckNotifyWitchStaff();
bool CheckNotifyWitchStepup();
bool CheckNotifyWitchEquipment(const Data::Equipment& data);
bool CheckNotifyWitchEquipment_Merge(const Data::Equipment& data);
// Only of what is worn: stones are scarce, and the rest of the bag would always ask for them.
bool CheckNotifyWitchEquipment_Levelup(const Data::Equipment& data);
// The best one of its kind, and better than what is worn.
bool CheckNotifyWitchEquipment_Equip(const Data::Equipment& data);
bool IsBetterThanWorn(const Data::Equipment& data);
bool HasBetterThanWorn(EEquipmentType type);
bool CheckNotifyPetManagement();
bool CheckNotifySummon();
bool CheckNotifySummonBook();
bool CheckNotifySummonStaff();
bool CheckNotifySummonPet();
bool CheckNotifyPickupSummon();
bool CheckNotifyLab();
bool CheckNotifyResearch();
bool CheckNotifyAlchemy();
bool CheckNotifyContents();
bool CheckNotifyAttrDG();
constexpr bool CheckNotifyTower() { return false; }
bool CheckNotifyShop();
bool CheckNotifyQuest();
bool CheckNotifyPost();
bool CheckNotifyEvent();
bool CheckNotiInventory();
bool CheckNotiExpedition();
bool CheckNotifyExpedition();
bool CheckNotiCollection();

}  // namespace Kazven::kzNotifyManager
