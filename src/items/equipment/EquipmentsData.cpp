#include "items/equipment/EquipmentsData.h"

#include <algorithm>

#include "data/framework/LoadRows.h"
#include "data/goals/BehaviourTracker.h"
#include "foundation/LogManager.h"
#include "stats/GlobalBuffManager.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

ENGINE_COMPONENT(EquipmentsData);

engine::Task<> EquipmentsData::InitializeAsync() {
    mTableInit = false;
    co_await LoadRows(EquipmentInfoDic, "EquipmentTable");
    ArrangeBoxPool();
    ArrangeGachaPool();
    EquipmentLevelDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("EquipmentLevelupTable")) {
        EquipmentLevelupInfo info(row);
        EquipmentLevelDic.Add(info.Lv, info);
    }
    EquipmentObjectDic.Clear();
    for (auto type : {EEquipmentType::Staff, EEquipmentType::Book, EEquipmentType::Gem})
        EquipmentObjectDic.Add(type, {});
    HighEquipmentDic.Clear();
    NewAddedEquipmentList.clear();

    AddEquipment(mDefaultStaff, 1, eItemLogResult::UNKNOWN, false);
    AddEquipment(mDefaultBook, 1, eItemLogResult::UNKNOWN, false);
    auto witch = WitchsData::Instance()->CurrentWitch();
    for (int id : {mDefaultStaff, mDefaultBook})
        if (auto owned = GetEquipmentObjectById(id); owned && witch) witch->EquipmentItem(*owned);

    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
    mTableInit = true;
}

void EquipmentsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type != EDataType::Equipment) return;
    auto loaded = std::make_shared<Equipment>();
    loaded->Parse(record.GetMap());
    const auto* info = EquipmentInfoDic.Find(loaded->Id);
    if (!info) return;
    loaded->SetTableInfo(*info);
    auto& owned = EquipmentObjectDic[loaded->EquipmentType()][loaded->Id];
    auto& best = HighEquipmentDic[loaded->EquipmentType()];
    if (best && best == owned) best = loaded;  // one made at start-up gives its place to the saved one
    owned = loaded;
    CheckHighEquipment(loaded);
}

void EquipmentsData::AddEquipment(int equipmentId, int count, eItemLogResult log, bool useLog) {
    if (const auto* info = EquipmentInfoDic.Find(equipmentId)) AddEquipment(*info, count, log, useLog);
}

void EquipmentsData::AddEquipment(const std::shared_ptr<const EquipmentInfo>& info, int count,
                                  eItemLogResult log, bool useLog) {
    auto& owned = EquipmentObjectDic[info->equipType][info->id];
    if (owned) {
        owned->Stack += count;
    } else {
        owned = std::make_shared<Equipment>(info);
        owned->Stack = count;
        if (mTableInit) {
            GlobalBuffManager::Instance()->ComputeEquipmentUnit(*owned);
            GlobalBuffManager::Instance()->ComputeWitchSkinBuffRuntime();
        }
    }
    std::shared_ptr<Equipment> record = owned;
    SaveData(record);
    NewAddedEquipmentList.insert(info->id);
    BehaviourTracker::Append(EBehaviour::have_equipment_id, 1, info->id);
    bool isCommon = log == eItemLogResult::I_MERGE_EQUIPMENT || log == eItemLogResult::I_ADD_EQUIPMENT;
    if (useLog && (!isCommon || record->Rank() >= EItemRank::S))
        LogManager::AddLog(info->id, 1, record->Stack - 1, record->Stack, log);
    CheckHighEquipment(record);
}

void EquipmentsData::CheckHighEquipment(const std::shared_ptr<Equipment>& data) {
    auto& best = HighEquipmentDic[data->EquipmentType()];
    if (!best || data->CompareStat(*best)) best = data;
}

std::shared_ptr<Equipment> EquipmentsData::GetHighEquipment(EEquipmentType type) const {
    return HighEquipmentDic.Get(type);
}

const EquipmentInfo* EquipmentsData::GetEquipmentInfoById(int id) const {
    return EquipmentInfoDic.FindPointee(id);
}

std::vector<const EquipmentInfo*> EquipmentsData::GetEquipmentInfoListByType(EEquipmentType type) const {
    std::vector<const EquipmentInfo*> rows;
    for (const auto& [id, info] : EquipmentInfoDic)
        if (info->equipType == type) rows.push_back(info.get());
    return rows;
}

const EquipmentInfo* EquipmentsData::GetEquipmentInfoByTypeGrade(EEquipmentType type, int grade) const {
    auto rows = GetEquipmentInfoListByType(type);
    auto found = std::ranges::find(rows, grade, &EquipmentInfo::grade);
    return found == rows.end() ? nullptr : *found;
}

std::shared_ptr<Equipment> EquipmentsData::GetEquipmentObjectById(int id) const {
    for (const auto& [type, owned] : EquipmentObjectDic)
        if (const auto* equipment = owned.Find(id)) return *equipment;
    return nullptr;
}

double EquipmentsData::GetEquipmenttack(int id) const {
    auto owned = GetEquipmentObjectById(id);
    return owned ? owned->Stack : 0;
}

std::shared_ptr<Equipment> EquipmentsData::GetMaxGradeEquipment(EEquipmentType type) const {
    std::shared_ptr<Equipment> best;
    if (const auto* owned = EquipmentObjectDic.Find(type))
        for (const auto& [id, equipment] : *owned)
            if (!best || equipment->Info->grade > best->Info->grade) best = equipment;
    return best;
}

std::shared_ptr<Equipment> EquipmentsData::MakeEquipment(int equipmentId) const {
    const auto* info = EquipmentInfoDic.Find(equipmentId);
    return info ? std::make_shared<Equipment>(*info) : nullptr;
}

const double* EquipmentsData::FindLevelupCost(int lv, int grade) const {
    const EquipmentLevelupInfo* row = EquipmentLevelDic.Find(lv);
    return row ? row->CostGoldDic.Find(grade) : nullptr;
}
double EquipmentsData::GetEquipmentLevelupCost(int lv, int grade) const {
    const double* price = FindLevelupCost(lv, grade);
    return price ? *price : 0;
}

bool EquipmentsData::AnyOwned(const std::function<bool(const Equipment&)>& matches) const {
    for (const auto& [type, owned] : EquipmentObjectDic)
        for (const auto& [id, equipment] : owned)
            if (matches(*equipment)) return true;
    return false;
}

bool EquipmentsData::CheckRefine(int value) const {
    return AnyOwned([=](const Equipment& equipment) { return equipment.Lv >= value; });
}
bool EquipmentsData::CheckBestGrade(int value) const {
    return AnyOwned([=](const Equipment& equipment) { return equipment.Info->grade >= value; });
}
bool EquipmentsData::CheckBestGrade(EEquipmentType type, int value) const {
    return AnyOwned([=](const Equipment& e) { return e.EquipmentType() == type && e.Info->grade >= value; });
}

std::string EquipmentsData::GetEquipmentRankStr(int value) const {
    for (const auto& [id, info] : EquipmentInfoDic)
        if (info->grade >= value) return engine::EnumName(info->itemRank);
    return "";
}

}  // namespace Kazven::Data
