#pragma once

#include <string>

#include "foundation/enums/EContents.h"

namespace Kazven::ShortcutManager {

// Whether the player may open that content; otherwise a toast can tell why not.
bool CheckCondition(EContents contents, bool showToastWhyImpossible);
// The same with the reason as text.
bool CheckConditionGetReason(EContents contents, std::string& reason);

}  // namespace Kazven::ShortcutManager
