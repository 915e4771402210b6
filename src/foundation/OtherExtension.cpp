#include "foundation/OtherExtension.h"

#include "engine/objects/Scenes.h"
#include "foundation/KZLocalization.h"

namespace Kazven::OtherExtension {

namespace {

using engine::DateTime;
using engine::TimeSpan;

std::string Unit(const char* key, TimeSpan span) { return KZLocalization::ConstFormat(key, span); }

std::string AllUnits(TimeSpan span, const char* hourKey) {
    std::string text;
    auto add = [&](int count, const char* key) {
        if (count > 0 || !text.empty()) text += Unit(key, span) + " ";
    };
    add(span.Days(), "Day_Loc_n");
    add(span.Hours(), hourKey);
    add(span.Minutes(), "Minute_Loc_n");
    return text + Unit("Second_Loc_n", span);
}

std::string TwoUnits(TimeSpan span, const char* hourKey) {
    if (span.Days() > 0) return Unit("Day_Loc_n", span) + " " + Unit(hourKey, span);
    if (span.Hours() > 0) return Unit(hourKey, span) + " " + Unit("Minute_Loc_n", span);
    if (span.Minutes() > 0) return Unit("Minute_Loc_n", span) + " " + Unit("Second_Loc_n", span);
    return Unit("Second_Loc_n", span);
}

}  // namespace

std::string ToLocalString(TimeSpan span) { return AllUnits(span, "Hour_Loc_n"); }
std::string TOLocalStringSpendTime(TimeSpan span) { return AllUnits(span, "Hour_Spend_Loc_n"); }
std::string ToLocalStringShort(TimeSpan span) { return TwoUnits(span, "Hour_Loc_n"); }
std::string TOLocalStringSpendTimeShort(TimeSpan span) { return TwoUnits(span, "Hour_Spend_Loc_n"); }

std::string ToLocalStringTime(TimeSpan span) {
    if (span.Days() > 0) return engine::Format("{0:dd}:{0:hh}:{0:mm}:{0:ss}", span);
    if (span.Hours() > 0) return engine::Format("{0:hh}:{0:mm}:{0:ss}", span);
    if (span.Minutes() > 0) return engine::Format("{0:mm}:{0:ss}", span);
    return engine::Format("{0:ss}", span);
}

DateTime StartOfThisWeek(DateTime dt) { return dt.AddDays(-((dt.DayOfWeek() + 6) % 7)).Date(); }
DateTime StartOfNextWeek(DateTime dt) { return StartOfThisWeek(dt).AddDays(7); }
DateTime StartOfThisMonth(DateTime dt) { return dt.AddDays(1 - dt.Day()).Date(); }
DateTime StartOfNextMonth(DateTime dt) { return StartOfThisMonth(dt).AddMonths(1); }

void DestroyAllChild(engine::SceneObject& parent) {
    for (engine::SceneObject* child : parent.Children()) engine::Destroy(child);
}

}  // namespace Kazven::OtherExtension
