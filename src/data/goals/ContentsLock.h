#pragma once

#include <string>

#include "foundation/enums/EContents.h"

namespace Kazven::ContentsLock {

// Whether the player may open that content; otherwise a toast can tell why not.
bool CheckCondition(EContents contents, bool showToastWhyImpossible);
inline bool CheckConditionOnly(EContents contents) { return CheckCondition(contents, false); }
// The same with the reason as text.
bool CheckConditionGetReason(EContents contents, std::string& reason);

}  // namespace Kazven::ContentsLock
