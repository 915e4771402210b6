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
#include "progress/tutorials/TutorialInfos.h"

namespace engine {
class Cutout;
}

namespace Kazven::UI {
class UIDialogue;
class UIGame;
}  // namespace Kazven::UI

namespace Kazven {

// A guided tour: it goes through the steps of its table. A step points at something, says a line and calls a
// function by its name; a tap leads on, or the function does. The tour holds whatever it has stopped or shut, so
// that all of it comes back with its end, for whatever reason.
//
// A tour with functions of its own is a subclass that names them in its constructor, put together from the moves
// below.
class kzTutoBase : public engine::Component {
public:
    engine::Ref<engine::Cutout> Dimmer;                     // dark all around what is pointed at
    engine::Ref<engine::SceneObject> Pointer;               // ring and finger, in the middle of it
    engine::Ref<engine::SceneObject> Ring;                  // grows to the size of it
    engine::Ref<engine::SceneObject> FingerDown, FingerUp;  // from above; from below, at the upper edge
    engine::Ref<engine::SceneObject> Sheet;                 // what is said

    kzTutoBase();

    void Init(const Data::ContentsTutorialGroupInfo& group);
    void OnClickNext();  // the player's tap
    void NextStep();     // in any case
    void DoneTuto();
    bool IsWaiting() const { return _blockNext; }
    const Data::ContentsTutorialInfo* CurrentInfo() const { return _curInfo.get(); }
    engine::SceneObject* Target() const { return target_.get(); }

    void LateUpdate() override;
    void Describe(engine::Fields& f) override;

protected:
    using StepInfo = Data::ContentsTutorialInfo;
    using Function = std::function<void(const StepInfo& info)>;

    // --- moves. Each throws when what it needs is not there; then the step stays, and a tap leads on

    void Offer(const std::string& name, Function function) { functions_[name] = std::move(function); }
    // Opens a content, with all other screens closed.
    void OfferGoto(const std::string& name, EContents contents);
    // Presses for the player what the step before has pointed at.
    void OfferPress(const std::string& name);
    // Moves on as soon as the condition holds, at the latest after some seconds; taps wait.
    void WaitAndNext(std::function<bool()> condition);
    void WaitAndNext(double seconds);
    void MoveOnSoon();  // once what a step has opened is filled
    void Jump(int steps);
    void MoveToObject(engine::SceneObject& target);
    static UI::UIGame& BattleScreen();
    [[noreturn]] static void Fail(const std::string& problem);

    void SelectObject(const StepInfo& info);
    void SelectLocker(const StepInfo& info);

private:
    void SetInfo();
    void ShowStep();
    void Say(int dialogKey);
    void Follow() const;  // what is pointed at: popups grow, lists scroll
    void PlaceSheet(engine::Vec2 middle) const;
    engine::Task<> Wait(std::function<bool()> condition, double longest);

    std::map<std::string, Function> functions_;
    std::vector<std::shared_ptr<const StepInfo>> _infoList;
    size_t _idx = 0;
    std::shared_ptr<const StepInfo> _curInfo;
    engine::Ref<engine::SceneObject> _curObj, _curObj_Sub;
    engine::Ref<engine::SceneObject> target_;
    double shownAt_ = 0;  // seconds since the start
    bool _blockNext = false;
    engine::Ref<UI::UIDialogue> _dialogue;
    engine::Routine waiting_;
    engine::GateGuard back_;
};

}  // namespace Kazven
