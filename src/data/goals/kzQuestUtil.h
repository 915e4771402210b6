#pragma once

#include <optional>
#include <string>

#include "foundation/enums/EBehaviour.h"

namespace Kazven::kzQuestUtil {

// The present value of a behaviour that is a state: a level, a number of things owned, a best stage. Counted
// actions have none.
std::optional<int> GetBehaviourValue(EBehaviour behaviour, int keyId);

// The text of a goal; empty for behaviours that are never shown.
std::string GetQuestDesc(EBehaviour type, const std::string& locKey, int keyId, int value);

}  // namespace Kazven::kzQuestUtil
