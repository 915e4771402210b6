#include "data/profile/Ticket.h"

#include <stdexcept>

#include "data/framework/SavedFields.h"
#include "engine/data/Format.h"
#include "foundation/ServerClock.h"

namespace Kazven::Data {

bool Ticket::ReadyToCharge() const { return NextChargeTime > ServerClock::NOW(); }

void Ticket::Calculate() {
    if (Count == Max) return;
    engine::DateTime now = ServerClock::NOW();
    // One that is further off than a whole gap was set by a clock that was ahead.
    NextChargeTime = std::min(NextChargeTime, now + ChargeDuration);
    // The schedule goes on from the moment each one was due, not from now.
    while (now > NextChargeTime) {
        Count = std::min(Count + 1, Max);
        if (Count == Max) return;
        NextChargeTime = NextChargeTime + ChargeDuration;
    }
}

bool Ticket::Use() {
    if (Count <= 0) return false;
    --Count;
    engine::DateTime now = ServerClock::NOW();
    if (now > NextChargeTime) NextChargeTime = now + ChargeDuration;
    return true;
}

std::string Ticket::CountMaxStr() const { return engine::Format("{0}/{1}", Count, Max); }

std::optional<std::string> Ticket::RemainTimeStr() const {
    if (Count >= Max) return "";
    engine::TimeSpan left = NextChargeTime - ServerClock::NOW();
    if (left.ticks < 0) return std::nullopt;
    return engine::Format("{0:D2}:{1:D2}:{2:D2}", left.Days() * 24 + left.Hours(), left.Minutes(),
                          left.Seconds());
}

void Ticket::ConvertDataForSaving() {
    ChargeGapStr = engine::Format("{0}", ChargeDuration);
    NextChargeTimeBinary = NextChargeTime.ticks;
}

void Ticket::ConvertDataForUsing() {
    NextChargeTime = {NextChargeTimeBinary};
    if (ChargeGapStr.empty()) return;
    auto gap = engine::TimeSpan::Parse(ChargeGapStr);
    if (!gap) throw std::invalid_argument("'" + ChargeGapStr + "' is no gap between tickets");
    ChargeDuration = *gap;
}

engine::ValueMap Ticket::ToDictionary() const {
    return {{"ChargeGapStr", ChargeGapStr},
            {"Count", std::to_string(Count)},
            {"Max", std::to_string(Max)},
            {"NextChargeTimeBinary", std::to_string(NextChargeTimeBinary)}};
}

void Ticket::Parse(const engine::ValueMap& dicData) {
    NeedSaved(dicData, "ChargeGapStr", ChargeGapStr);
    NeedSaved(dicData, "Count", Count);
    NeedSaved(dicData, "Max", Max);
    NeedSaved(dicData, "NextChargeTimeBinary", NextChargeTimeBinary);
}

}  // namespace Kazven::Data
