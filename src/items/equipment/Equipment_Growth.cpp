
#include "data/goals/BehaviourTracker.h"
#include "foundation/KZUtils.h"
#include "foundation/LogManager.h"
#include "foundation/OuterServices.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"

namespace Kazven::Data {

namespace {

void ToastIf(bool wanted, const char* key) {
    if (wanted) KZUtils::Tell(key);
}

}  // namespace

bool Equipment::AvailableLevelup(bool showTooltip) const {
    const double* price = IsMaxLv() ? nullptr : EquipmentsData::Instance()->FindLevelupCost(Lv, Info->grade);
    if (!price) {
        ToastIf(showTooltip, "MAX_PARTS_LV");
        return false;
    }
    bool affordable = ItemsData::Instance()->UseableItem(CostId(), *price);
    if (!affordable && showTooltip) Outer().ShowToastNotEnoughItem(CostId());
    return affordable;
}

void Equipment::Levelup() {
    const double* price = IsMaxLv() ? nullptr : EquipmentsData::Instance()->FindLevelupCost(Lv, Info->grade);
    if (!price ||
        !ItemsData::Instance()->UseItem(CostId(), *price, eItemLogResult::D_LEVELUP_EQUIPMENT, true))
        return;
    ForceLevelup();
    if (EquipmentType() == EEquipmentType::Book) BehaviourTracker::Append(EBehaviour::book_lv_up, 1, 0);
    if (EquipmentType() == EEquipmentType::Staff) BehaviourTracker::Append(EBehaviour::staff_lv_up, 1, 0);
    LogManager::AddLog(Id, 1, Lv - 1, Lv, eItemLogResult::SUCCESS_LEVELUP_EQUIPMENT);
    EquipmentsData::Instance()->CheckHighEquipment(std::static_pointer_cast<Equipment>(shared_from_this()));
}

void Equipment::ForceLevelup() {
    ++Lv;
    SetTableInfo(Info);
    EquipmentsData::Instance()->SaveData(*this);
    GlobalBuffManager::Instance()->ComputeEquipmentUnit(*this);
}

bool Equipment::AvailableMerge(bool showToast, int cnt) const {
    if (!EquipmentsData::Instance()->GetEquipmentInfoById(Info->nextGradeId) || Info->CostStack < 1) {
        ToastIf(showToast, "MAX_GRADE_EQUIPMENT");
        return false;
    }
    bool enough = cnt > 0 && Stack / Info->CostStack >= cnt;
    ToastIf(showToast && !enough, "NOT_ENOUGH_EQUIPMENT");
    return enough;
}

bool Equipment::TakeForMerge(bool showToast, int cnt) {
    if (!AvailableMerge(showToast, cnt)) return false;
    Stack -= cnt * Info->CostStack;
    EquipmentsData::Instance()->AddEquipment(Info->nextGradeId, cnt, eItemLogResult::I_MERGE_EQUIPMENT, true);
    EquipmentsData::Instance()->SaveData(*this);
    return true;
}

int Equipment::MergeStaff(bool showToast, int cnt) {
    if (!TakeForMerge(showToast, cnt)) return 0;
    BehaviourTracker::Append(EBehaviour::staff_merge, cnt, 0);
    BehaviourTracker::Append(EBehaviour::equip_merge, cnt, 0);
    return Info->nextGradeId;
}
int Equipment::MergeBook(bool showToast, int cnt) {
    if (!TakeForMerge(showToast, cnt)) return 0;
    BehaviourTracker::Append(EBehaviour::book_merge, cnt, 0);
    BehaviourTracker::Append(EBehaviour::equip_merge, cnt, 0);
    return Info->nextGradeId;
}
int Equipment::MergeGem(bool showToast, int cnt) {
    return TakeForMerge(showToast, cnt) ? Info->nextGradeId : 0;
}

int Equipment::Merge(bool showToast, int cnt) {
    switch (EquipmentType()) {
        case EEquipmentType::Staff: return MergeStaff(showToast, cnt);
        case EEquipmentType::Book: return MergeBook(showToast, cnt);
        case EEquipmentType::Gem: return MergeGem(showToast, cnt);
        default: return 0;
    }
}

// --- all equipment at once

bool EquipmentsData::AvailableEquipLevelup() const {
    return AnyOwned([](const Equipment& equipment) { return equipment.AvailableLevelup(false); });
}

bool EquipmentsData::AvailableAllMerge(EEquipmentType type) const {
    return AnyOwned([=](const Equipment& equipment) {
        return equipment.EquipmentType() == type && equipment.AvailableMerge(false, 1);
    });
}
bool EquipmentsData::AvailableAllMerge() const {
    return AnyOwned([](const Equipment& equipment) { return equipment.AvailableMerge(false, 1); });
}

engine::OrderedMap<int, int> EquipmentsData::MergeAll(EEquipmentType type, int& rewardCnt) {
    rewardCnt = 0;
    engine::OrderedMap<int, int> merged;
    // In table order, so that what one merge yields is merged again by the next.
    for (const auto& [id, info] : EquipmentInfoDic) {
        auto owned = info->equipType == type ? GetEquipmentObjectById(id) : nullptr;
        int merges = owned && info->CostStack > 0 ? owned->Stack / info->CostStack : 0;
        int next = merges > 0 ? owned->Merge(false, merges) : 0;
        if (next == 0) continue;
        merged[next] += merges;
        rewardCnt += info->mergerReward * merges;
    }
    return merged;
}

Reward EquipmentsData::GiveMergeReward(EEquipmentType type, int mergeCount) {
    int stone = type == EEquipmentType::Book    ? ItemsData::ITEM_ID_BOOK_LEVELUP_STONE
                : type == EEquipmentType::Staff ? ItemsData::ITEM_ID_STAFF_LEVELUP_STONE
                                                : 0;
    Reward reward(stone, mergeCount);
    ItemsData::Instance()->AcquireReward(reward, eItemLogResult::I_EQUIP_MERGE);
    return reward;
}

}  // namespace Kazven::Data
