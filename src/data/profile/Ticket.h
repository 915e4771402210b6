#pragma once

#include <optional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/Value.h"

namespace Kazven::Data {

// A counter that gains one each time its gap has passed on the game's clock, up to a maximum.
class Ticket {
public:
    engine::DateTime NextChargeTime;  // the next one comes once the clock is past it
    engine::TimeSpan ChargeDuration;
    int Count = 0;
    int Max = 0;

    // The two times as they are saved. They follow the ones above only through the two conversions: before
    // saving, and after loading, which throws when the gap is no span of time.
    int64_t NextChargeTimeBinary = 0;
    std::string ChargeGapStr;
    void ConvertDataForSaving();
    void ConvertDataForUsing();

    bool ReadyToUse() const { return Count > 0; }
    bool ReadyToCharge() const;  // the next one is still to come
    // Adds what the time since then has brought.
    void Calculate();
    // Spends one. From a counter that did not wait for its next one, the gap starts now.
    bool Use();

    std::string CountMaxStr() const;  // "1/3"
    // "26:05:03" until the next one; empty for a full counter, nothing when it is due already.
    std::optional<std::string> RemainTimeStr() const;

    engine::ValueMap ToDictionary() const;
    // Throws when something is missing.
    void Parse(const engine::ValueMap& dicData);
};

}  // namespace Kazven::Data
