#pragma once

#include "foundation/enums/EContents.h"

#include <string>

namespace Kazven::ShortcutManager {

// Whether the player may open that content; otherwise a toast can tell why not.
bool CheckCondition(EContents contents, bool showToastWhyImpossible);
// The same with the reason as text.
bool CheckConditionGetReason(EContents contents, std::string& reason);

}  // namespace Kazven::ShortcutManager
