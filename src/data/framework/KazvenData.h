#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/framework/RecordSet.h"
#include "engine/routines/Task.h"
#include "foundation/MonoSingleton.h"
#include "foundation/Singleton.h"

namespace Kazven::Data {

// A component that start-up prepares: first all tables and starting records, one component after the other,
// then whatever needs the others.
class IData {
public:
    virtual ~IData() = default;
    virtual engine::Task<> InitializeAsync() = 0;
    virtual void AfterInitialize() {}
};

using RecordMarks = engine::OrderedMap<EDataType, RecordSet>;

// What saving and loading see of a data manager.
//
// Loading: for each kind whose node exists, BeforeDataLoad, LoadDataFromServer for every child, AfterWork; on
// the main thread, one kind after the other, at most once for each manager. A kind without a node keeps the
// starting records.
class IFreshData {
public:
    virtual ~IFreshData() = default;

    // Kinds loaded first, and those that need the first ones.
    virtual std::vector<EDataType> dataType_Normal() const { return {EDataType::None}; }
    virtual std::vector<EDataType> dataType_AfterLoad() const { return {EDataType::None}; }
    std::vector<EDataType> dataType_Total() const;

    RecordMarks Modifiyer_Dic;  // records to write
    RecordMarks Remove_Dic;     // records to delete

    // Marks for the next save. A key is marked one way at a time: the last call wins.
    void SaveData(const std::shared_ptr<BaseServerData>& data);
    void SaveData(BaseServerData& data) { SaveData(data.shared_from_this()); }
    void RemoveData(const std::shared_ptr<BaseServerData>& data);
    // Takes back the marks of all records with that key.
    void CancelSaveData(const BaseServerData& data);
    // Forgets all marks; saving has taken them over.
    void ClearFresh();
    // Takes the marks of a save that failed back, except for keys that were marked anew meanwhile.
    void ReturnMarks(const RecordMarks& unwritten, const RecordMarks& undeleted);

    virtual void BeforeDataLoad(EDataType type);
    // `key` names the record's node; `record` is nothing for a node that holds a plain value.
    virtual void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) = 0;
    virtual void AfterWork() {}
};

// The data managers that take part in saving and loading, in the order of their registration.
class InstanceDataManager : public Singleton<InstanceDataManager> {
public:
    // The first manager of a key stays as long as it lives.
    void TryAddManager(IFreshData& data, const std::string& key);
    // Before start-up begins anew with new managers.
    void Clear() { managers_.Clear(); }
    std::vector<IFreshData*> Managers() const;
    IFreshData* Find(const std::string& key) const;

private:
    engine::OrderedMap<std::string, engine::Ref<IFreshData>> managers_;
};

// Base of the data managers: each keeps the tables and the saved records of one subject.
template <class T>
class KazvenData : public MonoSingleton<T>, public IData, public IFreshData {
public:
    virtual std::string_view SaveKey() const { return ""; }
};

}  // namespace Kazven::Data
