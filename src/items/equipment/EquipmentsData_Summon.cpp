#include "data/profile/UserData.h"
#include "foundation/KZUtils.h"
#include "items/equipment/EquipmentsData.h"

#include <algorithm>

namespace Kazven::Data {

namespace {

// The column in whose share of the weights the draw falls. The end of the range belongs to the last one: who has paid
// always draws something.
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

std::shared_ptr<Equipment> EquipmentsData::NewGacha(EEquipmentType type) {
    if (type != EEquipmentType::Staff && type != EEquipmentType::Book) return nullptr;
    bool isStaff = type == EEquipmentType::Staff;
    auto kind = isStaff ? EUserSummonLevelType::Equip_Summon_Staff : EUserSummonLevelType::Equip_Summon_Book;
    auto& user = *UserData::Instance();
    const Statistics& statistics = UserData::UserStat();
    int level = (isStaff ? statistics.SummonLv_Equip_Staff : statistics.SummonLv_Equip_Book).Level;

    const auto* levels = user.SummonLevelInfoDic.Find(kind);
    const SummonLevelInfo* row = levels ? levels->Find(level) : nullptr;
    const SummonItemInfo* goods = user.SummonItemInfoDic.Find(kind);
    const std::string* column = row ? DrawColumn(row->diaProbGradeDic) : nullptr;
    const int* id = goods && column ? goods->dicItemId.Find(*column) : nullptr;
    std::shared_ptr<Equipment> drawn = id ? MakeEquipment(*id) : nullptr;
    if (drawn) AddEquipment(*id, 1, eItemLogResult::I_ADD_EQUIPMENT, true);
    return drawn;
}

namespace {

template <class Matches>
int RandomId(const engine::OrderedMap<int, std::shared_ptr<const EquipmentInfo>>& rows, Matches matches) {
    std::vector<int> ids;
    for (const auto& [id, info] : rows)
        if (matches(*info)) ids.push_back(id);
    return ids.empty() ? 0 : ids[static_cast<size_t>(KZUtils::GetRandomIdx(static_cast<int>(ids.size())))];
}

}  // namespace

int EquipmentsData::GetRankBoxItemId(EItemRank rank) const {
    return RandomId(EquipmentInfoDic, [=](const EquipmentInfo& info) {
        return info.itemRank == rank && info.equipType != EEquipmentType::Gem;
    });
}
int EquipmentsData::GetRankBoxItemId(EItemRank rank, EEquipmentType type) const {
    if (type == EEquipmentType::Rune) return 0;
    return RandomId(EquipmentInfoDic,
                    [=](const EquipmentInfo& info) { return info.itemRank == rank && info.equipType == type; });
}

std::shared_ptr<Equipment> EquipmentsData::Gacha(EEquipmentType type) {
    if (type != EEquipmentType::Staff && type != EEquipmentType::Book) return nullptr;
    auto rows = GetEquipmentInfoListByType(type);
    std::erase_if(rows, [](const EquipmentInfo* info) { return info->itemRank != EItemRank::D; });
    if (rows.empty()) return nullptr;
    int id = (*std::ranges::min_element(rows, {}, &EquipmentInfo::grade))->id;
    AddEquipment(id, 1, eItemLogResult::I_ADD_EQUIPMENT, true);
    return MakeEquipment(id);
}

}  // namespace Kazven::Data
