#include "data/goals/MiscellaneousData.h"

#include "data/framework/CsvReader.h"
#include "data/goals/kzQuestUtil.h"

namespace Kazven::Data {

ENGINE_COMPONENT(MiscellaneousData);

ContentsLockInfo::ContentsLockInfo(const Row& row)
    : contents(row.NeedEnum<EContents>("contents")),
      type(row.Enum<EBehaviour>("type")),
      keyId(row.Int("key_id")),
      value(row.Int("value")),
      descKey(row.Text("desc_key")) {}

std::string ContentsLockInfo::Desc() const { return kzQuestUtil::GetQuestDesc(type, descKey, keyId, value); }

LimitationInfo::LimitationInfo(const Row& row)
    : category(row.NeedEnum<ELimitationCategory>("category")),
      highestStage(row.NeedInt("highest_stage")),
      lv(row.NeedInt("lv")),
      inuse(row.NeedInt("inuse")),
      research(row.Int("research")),
      mainStageAttr(row.Attr("mainstage_attr")) {
    row.Need({"mainstage_attr"});
}

engine::Task<> MiscellaneousData::InitializeAsync() {
    ContentsLockInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("ContentsLockTable")) {
        ContentsLockInfo lock(row);
        if (ContentsLockInfoDic.Contains(lock.contents)) row.Fail("contents", "stands twice");
        ContentsLockInfoDic.Add(lock.contents, lock);
    }
    LimitationInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("LimitationTable")) {
        LimitationInfo info(row);
        LimitationInfoDic[info.category].push_back(info);
    }
}

}  // namespace Kazven::Data
