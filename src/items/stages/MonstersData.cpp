#include "items/stages/MonstersData.h"

#include "data/framework/CsvReader.h"

namespace Kazven::Data {

ENGINE_COMPONENT(MonstersData);

engine::Task<> MonstersData::InitializeAsync() {
    if (!MonsterInfoDic.Empty()) co_return;
    for (const Row& row : co_await CsvReader::LoadTable("MonsterTable"))
        if (!MonsterInfoDic.Add(row.NeedInt("id"), std::make_shared<const MonsterInfo>(row)))
            row.Fail("id", "stands twice");
}

const MonsterInfo& MonstersData::FindTableInfo(int id) const {
    if (const auto* info = MonsterInfoDic.Find(id)) return **info;
    throw TableError("MonsterTable has no monster " + std::to_string(id));
}

}  // namespace Kazven::Data
