#pragma once

#include <string>

#include "data/framework/KazvenData.h"
#include "engine/data/DateTime.h"

namespace Kazven::Data {

class Row;

// An event during which slain monsters drop an item.
struct DropEvent {
    int id = 0, type = 0;
    int dropItemId = 0;
    std::string dropItemImg;
    float dropRate = 0;  // chance for each monster, 0 to 1
    engine::DateTime startTime, endTime;
    int plusItem = 0;  // who holds it gets one more for each drop
    int offlineRewardCntPerMinute = 0;
    int minCount = 0, maxCount = 0;

    explicit DropEvent(const Row& row);
    bool IsValidEvent() const;
    bool IsRateCheck() const;
    int dropItemCount() const;  // drawn anew each time
};

class DropEventsData : public MonoSingleton<DropEventsData>, public IData {
public:
    engine::OrderedMap<int, DropEvent> DropEventInfoDic, TutoEventInfoDic, AllDropEventInfoDic;
    engine::Task<> InitializeAsync() override;
};

}  // namespace Kazven::Data
