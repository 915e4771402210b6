#include "items/inventory/DropEventsData.h"

#include "data/framework/CsvReader.h"
#include "engine/core/Random.h"
#include "foundation/ServerClock.h"

namespace Kazven::Data {

ENGINE_COMPONENT(DropEventsData);

DropEvent::DropEvent(const Row& row)
    : id(row.NeedInt("id")),
      type(row.Int("type")),
      dropItemId(row.NeedInt("dropItemId")),
      dropItemImg(row.Text("dropItemImg")),
      dropRate(row.Float("dropRate")),
      startTime(row.Date("startTime").value_or(engine::DateTime{})),
      endTime(row.Date("endTime").value_or(engine::DateTime::MaxValue())),
      plusItem(row.Int("plus_item")),
      offlineRewardCntPerMinute(row.Int("offline_reward_cnt_per_minute")),
      minCount(row.NeedInt("minCount")),
      maxCount(row.NeedInt("maxCount")) {
    row.Need({"type", "dropItemImg", "dropRate", "startTime", "endTime"});
}

bool DropEvent::IsValidEvent() const {
    engine::DateTime now = ServerClock::NOW();
    return startTime < now && now < endTime;
}
bool DropEvent::IsRateCheck() const { return engine::Random::Value() < dropRate; }
int DropEvent::dropItemCount() const {
    return minCount >= maxCount ? minCount : engine::Random::Range(minCount, maxCount + 1);
}

engine::Task<> DropEventsData::InitializeAsync() {
    TutoEventInfoDic.Clear();
    DropEventInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("DropEventTable")) {
        DropEvent event(row);
        if (DropEventInfoDic.Contains(event.id)) row.Fail("id", "stands twice");
        DropEventInfoDic.Add(event.id, event);
    }
}

}  // namespace Kazven::Data
