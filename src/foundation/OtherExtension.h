#pragma once

#include <string>
#include <string_view>

#include "engine/data/DateTime.h"

namespace engine {
class LineLayout;
class RectTransform;
class SceneObject;
}  // namespace engine

namespace Kazven::OtherExtension {

// --- spans of time as players read them

std::string ToLocalString(engine::TimeSpan span);           // all units from the largest one on
std::string TOLocalStringSpendTime(engine::TimeSpan span);  // the same for time that has passed
std::string ToLocalStringShort(engine::TimeSpan span);      // the two largest units
std::string TOLocalStringSpendTimeShort(engine::TimeSpan span);
std::string ToLocalStringTime(engine::TimeSpan span);  // "01:02:03"

// --- days on which things start again

engine::DateTime StartOfThisWeek(engine::DateTime dt);  // weeks begin on Monday
engine::DateTime StartOfNextWeek(engine::DateTime dt);
engine::DateTime StartOfThisMonth(engine::DateTime dt);
engine::DateTime StartOfNextMonth(engine::DateTime dt);

// --- objects

void DestroyAllChild(engine::SceneObject& parent);
// Lays the children out once, now. They keep their places until the next time, whatever is added or moved.
void SetLayout(engine::LineLayout& layoutGroup, engine::RectTransform& rectTransform);

// How long something took; told by builds with SHOW_LOG only.
void Log(engine::TimeSpan stopwatch, std::string_view category);

}  // namespace Kazven::OtherExtension
