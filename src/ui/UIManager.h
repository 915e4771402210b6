#pragma once

#include <array>
#include <functional>
#include <string>

#include "data/framework/Reward.h"
#include "engine/data/DateTime.h"
#include "engine/input/InputGates.h"
#include "foundation/Singleton.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

class UIPolicyAgreePopup;

// Opens and closes screens, and shows messages.
class UIManager : public Singleton<UIManager> {
public:
    using Callback = std::function<void()>;

    // --- screens

    // A copy of the template on the layer of its type. Nothing while the network is lost, or when it lies on
    // the stack already.
    static KazvenUI* Open(const std::string& address, EUIOpenType type, bool useStack = true);
    template <class T>
    static T* Open(const std::string& address, EUIOpenType type, bool useStack = true) {
        return dynamic_cast<T*>(Open(address, type, useStack));
    }
    static void Close();
    static void CloseAll();
    static bool ExistStackUI() { return Instance()->Stack.Count() > 0; }

    UIStack Stack;
    bool BlockESC = false, OnpauseBlockESC = false;  // the back key does nothing
    static void BlockClose(bool blocked) { Instance()->Hold(engine::Gate::Closing, blocked); }
    static void BlockTouch(bool enabled) { Instance()->Hold(engine::Gate::Touches, !enabled); }
    // Nothing can be touched or closed, as while a store purchase is under way.
    static void AllBlock(bool blocked);
    bool Blocked = false;

    // --- messages

    static void ShowToast(const std::string& text, bool overlap);
    static void ShowToastNotEnoughItem(int itemId);  // "Not enough <name of the item>"
    // Without `cancel` there is one button.
    static void ShowPopupMessage(const std::string& text, Callback ok = {}, Callback cancel = {});
    // Only one way is left; it is taken when the popup closes in whatever way.
    static void ShowForceDisconnectPopupMessage(const std::string& text, Callback end);
    static void ShowNeedUpdatePopup(const std::string& version);
    static void ShowNetworkLost();
    // What cannot be left out has failed: again, or quit.
    static void ShowRetry(const std::string& text, Callback retry);

    // Messages of the rules come through here from now on.
    static void Install();

    // --- filled by screens that are still to come

    // Shows what time away has brought.
    std::function<void(engine::TimeSpan away, const Data::OfflineRewardInfo& info)> OpenUIOfflineReward;
    std::function<void()> RefreshTopBar;         // counts and the stage
    std::function<void()> RefreshIngameMessage;  // the operator's banner
    // A line over the battlefield for each gain of the stage.
    std::function<void(int itemId, double count)> ShowStageRewardText;

private:
    void Hold(engine::Gate gate, bool hold);
    static engine::SceneObject& Layer(int order);

    std::array<engine::GateGuard, 4> gates_;
    double toastAt_ = 0;  // seconds since the start
};

}  // namespace Kazven::UI

namespace Kazven {
using UI::UIManager;
}
