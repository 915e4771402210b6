#pragma once

#include <functional>
#include <optional>
#include <string>

#include "foundation/enums/EBehaviour.h"

namespace Kazven::kzQuestUtil {

// The present value of a behaviour that is a state: a level, a number of things owned, a best stage. Counted
// actions have none.
std::optional<int> GetBehaviourValue(EBehaviour behaviour, int keyId);

// The text of a goal; empty for behaviours that are never shown.
std::string GetQuestDesc(EBehaviour type, const std::string& locKey, int keyId, int value);

// Whether there is a place where such a quest is advanced, and the way there.
bool IsShortCutQuest(EBehaviour behaviour);
void QuestShortcut(EBehaviour behaviour, int keyId);

// Kinds of notices that something is done.
ENGINE_ENUM(ETutorialDoneFloatingType, Guide, Portrait, PortraitFrame, PortraitTitle)

// What the guide knows; set by it, else 0 and no text.
struct ProgressSources {
    std::function<bool()> IsDoneTutorial;
    std::function<int()> TutorialStep;
    std::function<std::optional<int>(int step)> TutorialStepNumber;  // the number shown for a step
    std::function<std::optional<std::string>(int step)> TutorialStepDesc;
    std::function<void(ETutorialDoneFloatingType kind)> ShowTutorialDone;
};
ProgressSources& Sources();

}  // namespace Kazven::kzQuestUtil
