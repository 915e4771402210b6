#include <algorithm>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "data/profile/UserResetData.h"
#include "engine/core/Log.h"
#include "foundation/Const.h"
#include "foundation/ContainerExtension.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

namespace {

// The column in whose share of the weights the draw falls. The end of the range belongs to the last one: who
// has paid always draws something.
const std::string* DrawColumn(const engine::OrderedMap<std::string, float>& weights) {
    float total = 0;
    for (const auto& [column, weight] : weights) total += weight;
    float draw = engine::Random::Range(0.0f, total);
    float sum = 0;
    const std::string* last = nullptr;
    for (const auto& [column, weight] : weights) {
        if (weight <= 0) continue;
        last = &column;
        if ((sum += weight) > draw) break;
    }
    return last;
}

}  // namespace

SummonLevel* EquipmentsData::SummonLevelOf(EEquipmentType type) {
    if (type == EEquipmentType::Staff) return &UserData::UserStat().SummonLv_Equip_Staff;
    return type == EEquipmentType::Book ? &UserData::UserStat().SummonLv_Equip_Book : nullptr;
}
UserReset* EquipmentsData::AdvertsOf(EEquipmentType type) {
    return UserResetData::Instance()->GetUserResetInstance(
        type == EEquipmentType::Staff ? UserResetData::STAFF_AD_SUMMON : UserResetData::BOOK_AD_SUMMON);
}

std::vector<std::shared_ptr<Equipment>> EquipmentsData::Summon(EEquipmentType type, int count,
                                                               bool checkCost) {
    SummonLevel* level = SummonLevelOf(type);
    if (!level || count < 1) return {};
    bool isStaff = type == EEquipmentType::Staff;
    if (checkCost) {
        auto& items = *ItemsData::Instance();
        auto reason = isStaff ? eItemLogResult::D_SUMMON_STAFF : eItemLogResult::D_SUMMON_BOOK;
        int ticket = isStaff ? ItemsData::ITEM_ID_SUMMON_STAFF_TICKET : ItemsData::ITEM_ID_SUMMON_BOOK_TICKET;
        if (!items.UseItem(ticket, Const::SUMMON_EQUIP_TICKET_COST * count, reason, true) &&
            !items.UseItem(ItemsData::ITEM_ID_DIAMOND, Const::SUMMON_EQUIP_DIA_COST * count, reason, true)) {
            Outer().ShowToastNotEnoughItem(ItemsData::ITEM_ID_DIAMOND);
            return {};
        }
    }
    std::vector<std::shared_ptr<Equipment>> drawn;
    for (int i = 0; i < count; ++i) {
        level->AddExp(1);  // first, so that a draw has the odds of the level that it reaches
        drawn.push_back(NewGacha(type));
    }
    BehaviourTracker::Append(isStaff ? EBehaviour::summon_staff : EBehaviour::summon_book, count, 0);
    return drawn;
}

std::vector<std::shared_ptr<Equipment>> EquipmentsData::SummonByAdvert(EEquipmentType type) {
    BehaviourTracker::Append(EBehaviour::watch_adv, 1, 0);
    if (UserReset* adverts = AdvertsOf(type)) adverts->Use();
    return Summon(type, 10, false);
}

std::vector<EquipmentOdds> EquipmentsData::GetSummonOdds(EEquipmentType type, int level) const {
    const auto& user = *UserData::Instance();
    const SummonLevel* reached = SummonLevelOf(type);
    const auto* levels = reached ? user.SummonLevelInfoDic.Find(reached->Type()) : nullptr;
    const SummonLevelInfo* row = levels ? levels->Find(level) : nullptr;
    const SummonItemInfo* goods = row ? user.SummonItemInfoDic.Find(reached->Type()) : nullptr;
    std::vector<EquipmentOdds> odds;
    if (!goods) return odds;
    double sum = 0;
    for (const auto& [column, weight] : row->diaProbGradeDic) {
        const int* id = weight > 0 ? goods->dicItemId.Find(column) : nullptr;
        const EquipmentInfo* info = id ? GetEquipmentInfoById(*id) : nullptr;
        if (!info) continue;
        odds.push_back({info, weight});
        sum += weight;
    }
    for (EquipmentOdds& outcome : odds) outcome.Share /= sum;
    std::ranges::sort(odds, {}, [](const EquipmentOdds& outcome) {
        return std::pair(-outcome.Info->grade, outcome.Info->id);
    });
    return odds;
}

bool EquipmentsData::ClaimSummonLevel(EEquipmentType type, int level) {
    SummonLevel* reached = SummonLevelOf(type);
    if (!reached || reached->IsGetReward(level)) return false;
    const auto rewards = UserData::Instance()->GetSummonLevelRewardList(reached->Type());
    const Reward* reward = rewards.Find(level);
    if (!reward) return false;
    if (reached->Level < level) {
        KZUtils::Tell("NOT_ENOUGH_SUMMON_LEVEL");
        return false;
    }
    reached->GetReward(level);
    ItemsData::Instance()->AcquireReward(*reward, eItemLogResult::I_SUMMON_LEVEL_REWARD);
    return true;
}

std::shared_ptr<Equipment> EquipmentsData::NewGacha(EEquipmentType type) {
    const SummonLevel* level = SummonLevelOf(type);
    if (!level) return nullptr;
    const auto& user = *UserData::Instance();
    const auto* levels = user.SummonLevelInfoDic.Find(level->Type());
    const SummonLevelInfo* row = levels ? levels->Find(level->Level) : nullptr;
    const SummonItemInfo* goods = user.SummonItemInfoDic.Find(level->Type());
    const std::string* column = row ? DrawColumn(row->diaProbGradeDic) : nullptr;
    const int* id = goods && column ? goods->dicItemId.Find(*column) : nullptr;
    std::shared_ptr<Equipment> drawn = id ? MakeEquipment(*id) : nullptr;
    if (drawn) AddEquipment(*id, 1, eItemLogResult::I_ADD_EQUIPMENT, true);
    return drawn;
}

void EquipmentsData::ArrangeBoxPool() {
    m_totalBoxPool.Clear();
    m_boxPool.Clear();
    for (const auto& [id, info] : EquipmentInfoDic) {
        m_boxPool[info->equipType][info->itemRank].push_back(info.get());
        if (info->equipType != EEquipmentType::Gem) m_totalBoxPool[info->itemRank].push_back(info.get());
    }
}

int EquipmentsData::GetRankBoxItemId(EItemRank rank) const {
    const auto* rows = m_totalBoxPool.Find(rank);
    return rows ? ContainerExtension::GetRandom(*rows)->id : 0;
}
int EquipmentsData::GetRankBoxItemId(EItemRank rank, EEquipmentType type) const {
    const RankPool* pool = type == EEquipmentType::Rune ? nullptr : m_boxPool.Find(type);
    const auto* rows = pool ? pool->Find(rank) : nullptr;
    return rows ? ContainerExtension::GetRandom(*rows)->id : 0;
}

void EquipmentsData::ArrangeGachaPool() {
    m_gachaPool.Clear();
    for (EEquipmentType type : {EEquipmentType::Staff, EEquipmentType::Book}) {
        RankPool& pool = m_gachaPool[type];
        for (const EquipmentInfo* info : GetEquipmentInfoListByType(type))
            pool[info->itemRank].push_back(info);
        for (auto& [rank, rows] : pool) std::ranges::stable_sort(rows, {}, &EquipmentInfo::grade);
    }
}

std::shared_ptr<Equipment> EquipmentsData::Gacha(EEquipmentType type) {
    return DrawByRank(type, SummonLevel::CurrentDiaSummonProbRank(),
                      SummonLevel::CurrentDiaSummonProbGrade());
}
std::shared_ptr<Equipment> EquipmentsData::Gacha_Gold(EEquipmentType type) {
    return DrawByRank(type, SummonLevel::CurrentGoldSummonProbRank(),
                      SummonLevel::CurrentGoldSummonProbGrade());
}

std::shared_ptr<Equipment> EquipmentsData::DrawByRank(EEquipmentType type, std::span<const float> rankWeights,
                                                      std::span<const float> gradeWeights) {
    const RankPool* pool = m_gachaPool.Find(type);
    if (!pool) return nullptr;
    const auto* rows = pool->Find(static_cast<EItemRank>(KZUtils::GetRandomIdx(rankWeights)));
    if (!rows) {
        engine::Log::Error("EquipmentsData", "EQ Summon Error!!!!!!!!!!!!!!!!!!!!!");
        return nullptr;
    }
    auto place = static_cast<size_t>(KZUtils::GetRandomIdx(gradeWeights));
    if (place >= rows->size()) return nullptr;
    int id = (*rows)[place]->id;
    AddEquipment(id, 1, eItemLogResult::I_ADD_EQUIPMENT, true);
    return MakeEquipment(id);
}

}  // namespace Kazven::Data
