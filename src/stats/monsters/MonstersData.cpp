#include "stats/monsters/MonstersData.h"

#include "data/framework/LoadRows.h"

namespace Kazven::Data {

ENGINE_COMPONENT(MonstersData);

engine::Task<> MonstersData::InitializeAsync() {
    if (MonsterInfoDic.Empty()) co_await LoadRows(MonsterInfoDic, "MonsterTable");
}

const MonsterInfo& MonstersData::FindTableInfo(int id) const {
    if (const auto* info = MonsterInfoDic.Find(id)) return **info;
    throw TableError("MonsterTable has no monster " + std::to_string(id));
}

}  // namespace Kazven::Data
