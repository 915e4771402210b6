#include "stats/skills/SkillsData.h"

#include "data/framework/LoadRows.h"
#include "engine/core/Log.h"

namespace Kazven::Data {

ENGINE_COMPONENT(SkillsData);

engine::Task<> SkillsData::InitializeAsync() {
    if (SkillInfoDic.Empty()) co_await LoadRows(SkillInfoDic, "SkillTable");
    if (mBuffTable.Empty())
        for (const Row& row : co_await CsvReader::LoadTable("BuffTable")) {
            try {
                auto buff = std::make_shared<BuffInfo>(row);
                if (buff->display) LIST_SHOW_BUFF_INFO.push_back(buff);
                if (!mBuffTable.Add(buff->id, buff)) row.Fail("id", "stands twice");
            } catch (const TableError& failure) {
                engine::Log::Info("BuffTable", std::string("a row is left out: ") + failure.what());
            }
        }
    if (GlobalBuffInfoDic.Empty()) co_await LoadRows(GlobalBuffInfoDic, "GlobalBuffTable");
}

const SkillInfo& SkillsData::FindSkillInfo(int skillId) const {
    if (const auto* info = SkillInfoDic.Find(skillId)) return **info;
    throw TableError("SkillTable has no skill " + std::to_string(skillId));
}
BuffInfo* SkillsData::FindBuffInfo(int buffId) const { return mBuffTable.FindPointee(buffId); }
const GlobalBuffInfo* SkillsData::FindGlobalBuffInfo(int infoId) const {
    return GlobalBuffInfoDic.FindPointee(infoId);
}

}  // namespace Kazven::Data
