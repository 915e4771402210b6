#pragma once

#include "foundation/enums/EBehaviour.h"

namespace Kazven::kzQuestUtil {

// Whether there is a place where such a quest is advanced, and the way there.
bool IsShortCutQuest(EBehaviour behaviour);
void QuestShortcut(EBehaviour behaviour);

}  // namespace Kazven::kzQuestUtil
