#pragma once

#include "data/framework/Reward.h"
#include "engine/data/DateTime.h"
#include "foundation/Singleton.h"

#include <functional>

namespace Kazven::UI {

// Opens screens. What rules ask of it before a screen can answer does nothing.
class UIManager : public Singleton<UIManager> {
public:
    // "Not enough <name of the item>".
    static void ShowToastNotEnoughItem(int itemId);

    // While a store purchase is under way, nothing can be touched or closed and a small indicator turns.
    static void AllBlock(bool blocked) { Instance()->Blocked = blocked; }
    bool Blocked = false;

    // Shows what time away has brought.
    std::function<void(engine::TimeSpan away, const Data::OfflineRewardInfo& info)> OpenUIOfflineReward;
    // The top bar shows counts and the stage.
    std::function<void()> RefreshTopBar;
    // A line over the battlefield for each gain of the stage.
    std::function<void(int itemId, double count)> ShowStageRewardText;
};

}  // namespace Kazven::UI

namespace Kazven {
using UI::UIManager;
}
