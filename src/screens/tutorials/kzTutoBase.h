#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/input/InputGates.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"
#include "foundation/enums/EContents.h"
#include "screens/tutorials/TutorialInfos.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::UI {
class UIDialogue;
class UIGame;
class UITab_2;
}  // namespace Kazven::UI

namespace Kazven {

class TourView;

// A guided tour: it goes through the steps of its table. A step points at something, says a line and calls a
// function by its name; a tap leads on, or the function does. The tour holds whatever it has stopped or shut, so
// that all of it comes back with its end, for whatever reason. Urgent messages hide it until they are answered.
//
// A tour with functions of its own is a subclass that names them in its constructor, put together from the moves
// below. Its template is a copy of Tour with that class.
class kzTutoBase : public engine::Component {
public:
    kzTutoBase();

    void Init(const Data::ContentsTutorialGroupInfo& group);
    void OnClickNext();  // the player's tap
    void NextStep();     // in any case
    void DoneTuto();
    bool IsWaiting() const { return _blockNext; }
    // All is said, and the next step presses for the player what this one points at.
    bool WaitsForTarget() const;
    bool Offers(const std::string& function) const { return functions_.contains(function); }
    const Data::ContentsTutorialInfo* CurrentInfo() const { return _curInfo.get(); }
    engine::SceneObject* Target() const { return target_.get(); }

    void LateUpdate() override;

protected:
    using StepInfo = Data::ContentsTutorialInfo;
    using Function = std::function<void(const StepInfo& info)>;

    // --- functions that many tours share. Those that open something move on once it is filled

    void Offer(const std::string& name, Function function) { functions_[name] = std::move(function); }
    // Opens a content, with all other screens closed.
    void OfferGoto(const std::string& name, EContents contents);
    // Presses for the player what the step before has pointed at.
    void OfferPress(const std::string& name);
    // Chooses a tab of the screen param1.
    void OfferTab(const std::string& name, int tab);
    // "CheckTab" points at that tab; when it is chosen already, the step that would choose it is passed over, too.
    void OfferCheckTab(int tab);
    // Waits for a tap while a screen is open; otherwise it goes on by so many steps.
    void OfferCheckScreens(const std::string& name, int steps);
    void OfferCloseScreens(const std::string& name);
    // "CheckMenuOpen" and "OnClickMenu": the same as with a tab for the side menu of the battle screen.
    void OfferMenu();

    // --- moves. Each throws when what it needs is not there; then the step stays, and a tap leads on

    // Moves on as soon as the condition holds, at the latest after some seconds; taps wait.
    void WaitAndNext(std::function<bool()> condition);
    void WaitAndNext(double seconds);
    void MoveOnSoon();  // once what a step has opened is filled
    void Jump(int steps);
    void MoveToObject(engine::SceneObject& target);
    void MoveToRow(engine::RecyclingList& list, int index);  // scrolls to it
    // A part of the screen param1.
    template <class T>
    static T& GetUI(const StepInfo& info) {
        if (T* part = Screen(info).template GetComponentInChildren<T>(true)) return *part;
        Fail("this is not part of " + info.param1);
    }
    static UI::UIGame& BattleScreen();
    [[noreturn]] static void Fail(const std::string& problem);

private:
    void SetInfo();
    void ShowStep();
    void Say(int dialogKey);
    void SelectObject(const StepInfo& info);
    void SelectLocker(const StepInfo& info);
    static engine::SceneObject& Screen(const StepInfo& info);
    engine::Task<> Wait(std::function<bool()> condition, double longest);

    std::map<std::string, Function> functions_;
    std::vector<std::shared_ptr<const StepInfo>> _infoList;
    size_t _idx = 0;
    std::shared_ptr<const StepInfo> _curInfo;
    engine::Ref<engine::SceneObject> _curObj, _curObj_Sub;
    engine::Ref<engine::SceneObject> target_;
    bool _blockNext = false;
    engine::Ref<TourView> view_;
    engine::Ref<UI::UIDialogue> _dialogue;
    engine::Routine waiting_;
    engine::GateGuard back_;
};

}  // namespace Kazven
