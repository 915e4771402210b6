#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/core/Log.h"
#include "foundation/KZComparer.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

namespace {

// A whole number between two bounds, both included.
double DrawCount(double min, double max) {
    int from = ToCount(min), to = ToCount(max);
    return to <= from
               ? from
               : from + std::floor(engine::Random::DoubleValue() * (static_cast<double>(to) - from + 1));
}

Reward Resolved(const Reward& reward) {
    if (reward.min_max_type == ERewardMinMaxType::NONE) return reward;
    return {reward.id, ItemsData::CountOf(reward)};
}

template <class T>
const T& Need(const std::shared_ptr<const T>* info, int id) {
    if (!info) throw std::runtime_error("there is no item " + std::to_string(id));
    return **info;
}

// Whatever fails, only the one reward is lost, and the player is told.
void FailReward(const std::string& why) {
    engine::Log::Error("ItemsData", "a reward could not be granted: " + why);
    KZUtils::PopupError(eERROR_CODE::FAIL_ACQUIRE_REWARD);
}

}  // namespace

double ItemsData::CountOf(const Reward& reward) {
    return reward.min_max_type == ERewardMinMaxType::USE_MIN_MAX
               ? DrawCount(reward.min_count, reward.max_count)
               : reward.count;
}

void ItemsData::AcquireReward(const Reward& reward, eItemLogResult reason, bool useLog, Caps caps,
                              bool bStageReward) {
    if (reward.id != 0) AcquireReward(reward.id, CountOf(reward), reason, useLog, caps, bStageReward);
}

void ItemsData::AcquireReward(const std::vector<Reward>& rewardArary, eItemLogResult reason, bool useLog,
                              Caps caps, bool bStageReward) {
    for (const Reward& reward : rewardArary) AcquireReward(reward, reason, useLog, caps, bStageReward);
}

void ItemsData::AcquireReward(int itemId, double count, eItemLogResult reason, bool useLog, Caps caps,
                              bool bStageReward) {
    const ItemInfo* info = FindItemInfo(itemId);
    if (!info) return FailReward("there is no item " + std::to_string(itemId));
    AcquireReward(info->itemType, itemId, count, reason, useLog, caps, bStageReward);
}

void ItemsData::AcquireReward(EItemType itemType, int itemId, double count, eItemLogResult reason,
                              bool useLog, Caps caps, bool bStageReward) {
    try {
        Grant(itemType, itemId, count, reason, useLog, caps, bStageReward);
    } catch (const std::exception& failure) {
        FailReward(failure.what());
    }
}

void ItemsData::Grant(EItemType itemType, int itemId, double count, eItemLogResult reason, bool useLog,
                      Caps caps, bool bStageReward) {
    switch (itemType) {
        case EItemType::Equipment:
            EquipmentsData::Instance()->AddEquipment(itemId, ToCount(count), reason, useLog);
            if (bStageReward) StagesData::Instance()->AppendStageClearReward(itemId, count);
            break;
        case EItemType::Pet:
            PetsData::Instance()->AddPetObj(itemId, ToCount(count), reason, useLog, true);
            if (bStageReward) StagesData::Instance()->AppendStageClearReward(itemId, count);
            break;
        case EItemType::WitchSkin: WitchsData::Instance()->AddWitchSkin(itemId, reason, useLog); break;
        case EItemType::ShopProduct:
        case EItemType::None:
        case EItemType::Rune: break;
        case EItemType::Bundle:
        case EItemType::RankBox:
        case EItemType::TimeGold:
            AddItem(itemId, count, reason, useLog, caps, bStageReward);
            Outer().CheckContentsTuto(EBehaviour::condition_inventory);
            break;
        default: AddItem(itemId, count, reason, useLog, caps, bStageReward);
    }
}

std::vector<Reward> ItemsData::UnpackageRewards(const std::vector<Reward>& rewardArray, eItemLogResult reason,
                                                bool useLog, bool bMerge) {
    std::vector<Reward> list;
    for (const Reward& reward : rewardArray) UnpackCore(reward, list);
    if (bMerge) list = ArrangeReward(list);
    AcquireReward(list, reason, useLog);
    return list;
}

std::vector<Reward> ItemsData::ArrangeReward(const std::vector<Reward>& rewardList) const {
    engine::OrderedMap<int, Reward> merged;
    for (const Reward& entry : rewardList) {
        Reward fixed = Resolved(entry);
        if (Reward* known = merged.Find(entry.id))
            *known = Reward(entry.id, known->count + fixed.count);
        else
            merged.Add(entry.id, fixed);
    }
    std::vector<Reward> arranged;
    for (const auto& [id, reward] : merged) arranged.push_back(reward);
    std::ranges::sort(arranged, KZComparer::By<KZComparer::CompareReward>());
    return arranged;
}

std::vector<Reward> ItemsData::AcquireBoxItem(const std::vector<Reward>& rewardArr, bool arrange) {
    std::vector<Reward> list;
    for (const Reward& reward : rewardArr) UnpackBox(reward, list);
    return arrange ? ArrangeReward(list) : list;
}
std::vector<Reward> ItemsData::AcquireBoxItem(const ItemInfo& info, double cnt, bool arrange) {
    return AcquireBoxItem(std::vector{Reward(info.id, cnt)}, arrange);
}

std::vector<Reward> ItemsData::OpenBoxes(const ItemInfo& info, int count) {
    if (count < 1 || IsChoiceBox(info.id) || !UseItem(info.id, count, eItemLogResult::D_USE_ITEM_BOX, true))
        return {};
    std::vector<Reward> goods = AcquireBoxItem(info, count, true);
    AcquireReward(goods, eItemLogResult::I_USE_ITEM_BOX);
    BehaviourTracker::Append(EBehaviour::bundle_open, count, 0);
    SaveSchedule::ForceSave();
    return goods;
}

std::vector<Reward> ItemsData::AcquireIngameAdReward(int count) {
    std::vector<Reward> diamonds{{ITEM_ID_DIAMOND, static_cast<double>(count)}};
    BehaviourTracker::Append(EBehaviour::watch_adv, 1, 0);
    AcquireReward(diamonds, eItemLogResult::I_DUNGEON_AD_VIEW);
    SaveSchedule::ForceSave();
    return diamonds;
}

void ItemsData::UnpackCore(const Reward& reward, std::vector<Reward>& rewardList) {
    if (reward.id == 0 || reward.count == 0) return;
    Need(ItemInfoDic.Find(reward.id), reward.id);
    rewardList.push_back(Resolved(reward));
}

bool ItemsData::IsChoiceBox(int itemId) const {
    const ItemRankBoxInfo* box = ItemRankBoxInfoDic.FindPointee(itemId);
    return box && box->IsChoice();
}

void ItemsData::UnpackBox(const Reward& reward, std::vector<Reward>& rewardList) {
    if (reward.id == 0 || reward.count == 0) return;
    const ItemInfo& info = Need(ItemInfoDic.Find(reward.id), reward.id);
    if (IsChoiceBox(info.id)) return rewardList.push_back(Resolved(reward));
    switch (info.itemType) {
        case EItemType::TimeGold:
            for (double i = 0; i < reward.count; ++i) rewardList.push_back(UnpackTimeGold(info));
            break;
        case EItemType::RankBox:
            for (double i = 0; i < reward.count; ++i) rewardList.push_back(UnpackRankBox(info));
            break;
        case EItemType::Bundle:
            // Bundles may hold boxes, which are opened in turn.
            for (double i = 0; i < reward.count; ++i) UnpackBox(UnpackBundle(info), rewardList);
            break;
        default: rewardList.push_back(Resolved(reward));
    }
}

Reward ItemsData::UnpackBundle(const ItemInfo& itemInfo) {
    const ItemBundleInfo& bundle = Need(ItemBundleInfoDic.Find(itemInfo.id), itemInfo.id);
    const auto& entry = bundle.bundleList.at(static_cast<size_t>(KZUtils::GetRandomIdx(bundle.weightArray)));
    return {entry.itemId, DrawCount(entry.min, entry.max)};
}

Reward ItemsData::UnpackRankBox(const ItemInfo& itemInfo) {
    const ItemRankBoxInfo& box = Need(ItemRankBoxInfoDic.Find(itemInfo.id), itemInfo.id);
    auto index = static_cast<size_t>(KZUtils::GetRandomIdx(box.weightArray));
    auto& equipments = *EquipmentsData::Instance();
    switch (box.boxType) {
        case ERankBoxRewardType::Pet:
            return {PetsData::Instance()->GetRankBoxItemId(box.charRankList.at(index)), 1};
        case ERankBoxRewardType::Equipment:
            return {equipments.GetRankBoxItemId(box.itemRankList.at(index)), 1};
        case ERankBoxRewardType::Staff:
            return {equipments.GetRankBoxItemId(box.itemRankList.at(index), EEquipmentType::Staff), 1};
        case ERankBoxRewardType::Book:
            return {equipments.GetRankBoxItemId(box.itemRankList.at(index), EEquipmentType::Book), 1};
        default: return {};
    }
}

Reward ItemsData::UnpackTimeGold(const ItemInfo& itemInfo) {
    const auto* box = ItemTimeGoldDic.Find(itemInfo.id);
    if (!box) return {};
    auto& stages = *StagesData::Instance();
    // The last stage never counts, so the box of a player who has seen everything is worth the one before it.
    int stage =
        std::clamp(UserData::Instance()->HighestStage(), 0, std::max(stages.GetMaxStageCount() - 1, 0));
    const StageInfo* info = stages.GetMainStageInfo(std::max(stage, 1));
    double gold = 0;
    if (info)
        for (const Reward& reward : info->OfflineRewardArray)
            if (reward.id == ITEM_ID_GOLD) gold += reward.count;
    return {ITEM_ID_GOLD, std::floor(gold) * ((*box)->time * 60 / StageInfo::OfflinePeriod)};
}

}  // namespace Kazven::Data
