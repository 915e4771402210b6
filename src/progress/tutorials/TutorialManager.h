#pragma once

#include <functional>

#include "foundation/Singleton.h"

namespace Kazven {

namespace Data {
struct ContentsTutorialGroupInfo;
}

// The guide that leads a newcomer, and the tours of the game's contents.
class TutorialManager : public Singleton<TutorialManager> {
public:
    static bool IsPlayingDialogue() { return Instance()->isPlayingDialogue; }
    static bool IsPlayingContentsTuto() { return Instance()->isPlayingContentsTuto; }
    static void StartTutorial() { Call(Instance()->Start); }
    // The guide's buttons over the battle.
    static void SetActiveFloatingBtn(bool b) {
        if (const auto& show = Instance()->ShowButtons) show(b);
    }
    static void InitAchiveFloating() { Call(Instance()->RefreshGoal); }

    bool isPlayingDialogue = false, isPlayingContentsTuto = false;
    std::function<void()> Start, RefreshGoal;
    std::function<void(bool)> ShowButtons;

private:
    static void Call(const std::function<void()>& action) {
        if (action) action();
    }
};

}  // namespace Kazven
