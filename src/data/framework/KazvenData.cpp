#include "data/framework/KazvenData.h"

#include <set>

namespace Kazven::Data {

std::vector<EDataType> IFreshData::dataType_Total() const {
    std::vector<EDataType> all = dataType_Normal();
    std::vector<EDataType> later = dataType_AfterLoad();
    all.insert(all.end(), later.begin(), later.end());
    return all;
}

void IFreshData::SaveData(const std::shared_ptr<BaseServerData>& data) {
    EDataType type = data->DataType();
    if (type == EDataType::None) return;
    if (RecordSet* removals = Remove_Dic.Find(type)) removals->RemoveKey(data->UID());
    Modifiyer_Dic[type].Add(data);
}

void IFreshData::RemoveData(const std::shared_ptr<BaseServerData>& data) {
    EDataType type = data->DataType();
    if (type == EDataType::None) return;
    CancelSaveData(*data);
    Remove_Dic[type].Add(data);
}

void IFreshData::CancelSaveData(const BaseServerData& data) {
    if (RecordSet* changes = Modifiyer_Dic.Find(data.DataType())) changes->RemoveKey(data.UID());
}

void IFreshData::ClearFresh() {
    Modifiyer_Dic.Clear();
    Remove_Dic.Clear();
}

void IFreshData::ReturnMarks(const RecordMarks& unwritten, const RecordMarks& undeleted) {
    std::set<std::pair<EDataType, std::string>> markedAnew;
    for (const RecordMarks* marks : {&Modifiyer_Dic, &Remove_Dic})
        for (const auto& [type, records] : *marks)
            for (const auto& record : records) markedAnew.emplace(type, record->UID());

    auto putBack = [&](const RecordMarks& from, RecordMarks& into) {
        for (const auto& [type, records] : from)
            for (const auto& record : records)
                if (!markedAnew.contains({type, record->UID()})) into[type].Add(record);
    };
    putBack(unwritten, Modifiyer_Dic);
    putBack(undeleted, Remove_Dic);
}

void IFreshData::BeforeDataLoad(EDataType type) {
    if (RecordSet* changes = Modifiyer_Dic.Find(type)) *changes = {};
}

void InstanceDataManager::TryAddManager(IFreshData& data, const std::string& key) {
    if (!Find(key)) managers_.Set(key, data);
}

std::vector<IFreshData*> InstanceDataManager::Managers() const {
    std::vector<IFreshData*> living;
    for (const auto& [key, manager] : managers_)
        if (manager) living.push_back(manager.get());
    return living;
}

IFreshData* InstanceDataManager::Find(const std::string& key) const { return managers_.FindPointee(key); }

}  // namespace Kazven::Data
