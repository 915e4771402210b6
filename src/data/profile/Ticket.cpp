#include "data/profile/Ticket.h"

#include <cstdio>
#include <stdexcept>

#include "data/framework/SavedFields.h"
#include "engine/data/Format.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven::Data {

namespace {

// "1.00:00:00" or "00:30:00".
engine::TimeSpan ParseGap(const std::string& text) {
    int days = 0, hours = 0, minutes = 0, seconds = 0;
    size_t dot = text.find('.');
    bool hasDays = dot < text.find(':');
    const char* time = text.c_str() + (hasDays ? dot + 1 : 0);
    bool read = (!hasDays || std::sscanf(text.c_str(), "%d.", &days) == 1) &&
                std::sscanf(time, "%d:%d:%d", &hours, &minutes, &seconds) == 3;
    if (!read) throw std::invalid_argument("'" + text + "' is no gap between tickets");
    return engine::TimeSpan::Of(days, hours, minutes, seconds);
}

}  // namespace

bool Ticket::ReadyToCharge() const { return NextChargeTime > VirtualServerManager::NOW(); }

void Ticket::Calculate() {
    if (Count == Max) return;
    // The schedule goes on from the moment each one was due, not from now.
    for (engine::DateTime now = VirtualServerManager::NOW(); now > NextChargeTime;) {
        Count = std::min(Count + 1, Max);
        if (Count == Max) return;
        NextChargeTime = NextChargeTime + ChargeDuration;
    }
}

bool Ticket::Use() {
    if (Count <= 0) return false;
    --Count;
    engine::DateTime now = VirtualServerManager::NOW();
    if (now > NextChargeTime) NextChargeTime = now + ChargeDuration;
    return true;
}

std::string Ticket::CountMaxStr() const { return engine::Format("{0}/{1}", Count, Max); }

std::optional<std::string> Ticket::RemainTimeStr() const {
    if (Count >= Max) return "";
    engine::TimeSpan left = NextChargeTime - VirtualServerManager::NOW();
    if (left.ticks < 0) return std::nullopt;
    return engine::Format("{0:D2}:{1:D2}:{2:D2}", left.Days() * 24 + left.Hours(), left.Minutes(),
                          left.Seconds());
}

engine::ValueMap Ticket::ToDictionary() const {
    return {{"ChargeGapStr", engine::Format("{0}", ChargeDuration)},
            {"Count", std::to_string(Count)},
            {"Max", std::to_string(Max)},
            {"NextChargeTimeBinary", std::to_string(NextChargeTime.ticks)}};
}

void Ticket::Parse(const engine::ValueMap& dicData) {
    std::string gap;
    NeedSaved(dicData, "ChargeGapStr", gap);
    NeedSaved(dicData, "Count", Count);
    NeedSaved(dicData, "Max", Max);
    NeedSaved(dicData, "NextChargeTimeBinary", NextChargeTime.ticks);
    if (!gap.empty()) ChargeDuration = ParseGap(gap);
}

}  // namespace Kazven::Data
