#include "screens/tutorials/kzTutoBase.h"

#include <charconv>
#include <stdexcept>

#include "data/framework/SaveSchedule.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/data/Numbers.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/EnumHelper.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/menus/Locker.h"
#include "screens/tutorials/TourView.h"
#include "screens/tutorials/TutorialsData.h"
#include "screens/tutorials/UIDialogue.h"
#include "ui/UIManager.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven {

using engine::SceneObject;

ENGINE_COMPONENT(kzTutoBase);

namespace {

constexpr double LongestStep = 15;   // seconds
constexpr double TimeToFill = 0.05;  // seconds; a screen fills its lists in the frame after it was opened

// The object itself or one below it, inactive ones too.
SceneObject* FindChild(SceneObject* parent, std::string_view name) {
    if (!parent || parent->OriginalName() == name) return parent;
    for (SceneObject* child : parent->Children())
        if (SceneObject* found = FindChild(child, name)) return found;
    return nullptr;
}
SceneObject* FindActive(std::string_view name, const std::vector<SceneObject*>& among) {
    for (SceneObject* object : among) {
        if (!object->IsActive()) continue;
        if (object->OriginalName() == name) return object;
        if (SceneObject* found = FindActive(name, object->Children())) return found;
    }
    return nullptr;
}

}  // namespace

kzTutoBase::kzTutoBase() {
    Offer("SelectObject", [this](const StepInfo& info) { SelectObject(info); });
    Offer("SelectLocker", [this](const StepInfo& info) { SelectLocker(info); });
}

// --- from step to step

void kzTutoBase::Init(const Data::ContentsTutorialGroupInfo& group) {
    back_ = engine::GateGuard(engine::Gate::Back);
    view_ = GetComponent<TourView>();
    _dialogue = Owner().GetComponentInChildren<UI::UIDialogue>(true);
    if (_dialogue) _dialogue->ReplaceListenerBtnNext([this] { NextStep(); });
    if (GetRect()) GetRect()->Stretch();
    for (SceneObject* child : Owner().Children()) child->SetActive(false);
    _infoList = Data::TutorialsData::Instance()->GetContentsTutoInfoList(group.type);
    _idx = 0;
    SetInfo();
}

void kzTutoBase::SetInfo() {
    waiting_.Stop();
    _blockNext = false;
    if (_idx >= _infoList.size()) return DoneTuto();
    try {
        ShowStep();
    } catch (const std::exception& failure) {
        engine::Log::Error(ClassName(), failure.what());
        DoneTuto();
    }
}

void kzTutoBase::ShowStep() {
    _curInfo = _infoList[_idx];
    auto show = [this](engine::Ref<SceneObject>& shown, const std::string& name) {
        if (shown) shown->SetActive(false);
        shown = name.empty() ? nullptr : Owner().Find(name);
        if (!name.empty() && !shown) Fail("nothing is called " + name);
        if (shown) shown->SetActive(true);
    };
    show(_curObj, _curInfo->prefab);
    show(_curObj_Sub, _curInfo->prefab_sub);
    engine::Ref<SceneObject> before = std::exchange(target_, nullptr);
    if (view_) view_->PointAtNothing(_curInfo->dialogPos);
    Say(_curInfo->dialogKey);

    if (_curInfo->funcName.empty()) return;
    auto function = functions_.find(_curInfo->funcName);
    try {
        if (function == functions_.end()) Fail("there is no function " + _curInfo->funcName);
        if (_curInfo->prefab.empty()) target_ = before;  // what it may press
        function->second(*_curInfo);
    } catch (const std::exception& failure) {
        // The step stays, and a tap leads on.
        engine::Log::Error(ClassName(), failure.what());
        _blockNext = false;
    }
}

void kzTutoBase::Say(int dialogKey) {
    if (!_dialogue) return;
    _dialogue->Owner().SetActive(dialogKey != 0);
    if (dialogKey == 0) return;
    const Data::DialogueInfo* line = Data::TutorialsData::Instance()->GetContentsTutoDialogueInfo(dialogKey);
    if (!line) Fail("there is no line " + std::to_string(dialogKey));
    _dialogue->Owner().SetAsLastSibling();
    _dialogue->LeadsOn = true;
    _dialogue->Play(*line);
}

void kzTutoBase::OnClickNext() {
    if (_blockNext) return;
    if (_curInfo && _curInfo->dialogKey != 0 && _dialogue)
        _dialogue->HandleBtnNext();
    else
        NextStep();
}
bool kzTutoBase::WaitsForTarget() const {
    return target_ && _idx + 1 < _infoList.size() && !(_dialogue && _dialogue->IsTyping());
}
void kzTutoBase::NextStep() { Jump(1); }
void kzTutoBase::Jump(int steps) {
    _idx += static_cast<size_t>(steps);
    SetInfo();
}
void kzTutoBase::DoneTuto() { engine::Destroy(Owner()); }

void kzTutoBase::LateUpdate() {
    const SaveSchedule* saving = SaveSchedule::Existing();
    if (saving && (saving->FORCE_EXIT || saving->DUPLICATE_LOGIN)) return DoneTuto();
    // What is urgent lies below the tour, which makes way until the player has answered.
    if (view_) view_->Show(!UIManager::ExistUrgentMessage());
}

// --- functions that many tours share

void kzTutoBase::OfferGoto(const std::string& name, EContents contents) {
    Offer(name, [this, contents](const StepInfo&) {
        if (!ShortcutManager::GotoContents(contents, {}, true, true))
            Fail("cannot open " + engine::EnumName(contents));
        if (auto* field = UI::UIGame::Present()) field->HandleBtnClose();  // its buttons do so, too
        MoveOnSoon();
    });
}
void kzTutoBase::OfferPress(const std::string& name) {
    Offer(name, [this](const StepInfo&) {
        auto* button = target_ ? target_->GetComponentInChildren<engine::Button>() : nullptr;
        if (!button) Fail("there is nothing to press");
        button->OnClick();
        MoveOnSoon();
    });
}
void kzTutoBase::OfferTab(const std::string& name, int tab) {
    Offer(name, [this, tab](const StepInfo& info) {
        GetUI<UI::UITab_2>(info).ActiveTab(tab);
        MoveOnSoon();
    });
}
void kzTutoBase::OfferCheckTab(int tab) {
    Offer("CheckTab", [this, tab](const StepInfo& info) {
        const auto& tabs = GetUI<UI::UITab_2>(info);
        if (tabs.Index() == tab) return Jump(2);
        if (!tabs.Button(tab)) Fail("there is no tab " + std::to_string(tab));
        MoveToObject(tabs.Button(tab)->Owner());
    });
}
void kzTutoBase::OfferCheckScreens(const std::string& name, int steps) {
    Offer(name, [this, steps](const StepInfo&) {
        if (!UIManager::ExistStackUI()) Jump(steps);
    });
}
void kzTutoBase::OfferCloseScreens(const std::string& name) {
    Offer(name, [this](const StepInfo&) {
        UIManager::CloseAll();
        MoveOnSoon();
    });
}
void kzTutoBase::OfferMenu() {
    Offer("CheckMenuOpen", [this](const StepInfo&) {
        const UI::UIGame& screen = BattleScreen();
        if (screen.RefMenuAnim && screen.RefMenuAnim->GetBool("Enable")) return Jump(2);
        if (screen.ObjMenuSliderBtn) MoveToObject(*screen.ObjMenuSliderBtn);
    });
    Offer("OnClickMenu", [this](const StepInfo&) {
        UI::UIGame& screen = BattleScreen();
        screen.HandleSlider();
        WaitAndNext(screen.RefMenuAnim ? screen.RefMenuAnim->StateLength() : 0);
    });
}

void kzTutoBase::SelectObject(const StepInfo& info) {
    SceneObject* found = nullptr;
    for (const std::string& name : engine::Split(info.param1, ';'))
        found = found ? FindChild(found, name) : FindActive(name, engine::RootObjects());
    if (size_t place = 0; found && !info.param2.empty()) {
        const std::string& number = info.param2;
        auto read = std::from_chars(number.data(), number.data() + number.size(), place);
        if (read.ec == std::errc() && place < found->ChildCount()) found = &found->Child(place);
    }
    if (!found) Fail("cannot find " + info.param1);
    MoveToObject(*found);
}
void kzTutoBase::SelectLocker(const StepInfo& info) {
    auto contents = EnumHelper::ConvertStringToEnum<EContents>(info.param1);
    for (const auto& locker : BattleScreen().Owner().GetComponentsInChildren<UI::Locker>())
        if (locker->Contents == contents) return MoveToObject(locker->Owner());
}

// --- moves

void kzTutoBase::WaitAndNext(std::function<bool()> condition) {
    _blockNext = true;
    waiting_ = StartRoutine(Wait(std::move(condition), LongestStep));
}
void kzTutoBase::WaitAndNext(double seconds) {
    _blockNext = true;
    waiting_ = StartRoutine(Wait([] { return false; }, seconds));
}
void kzTutoBase::MoveOnSoon() { WaitAndNext(TimeToFill); }

engine::Task<> kzTutoBase::Wait(std::function<bool()> condition, double longest) {
    // Nothing opens while an urgent message does.
    co_await engine::Until([&] {
        if (UIManager::ExistUrgentMessage()) return false;
        longest -= engine::Time::Delta();
        return longest <= 0 || condition();
    });
    // The next step ends this routine.
    _blockNext = false;
    NextStep();
}

void kzTutoBase::MoveToObject(SceneObject& target) {
    target_ = target;
    if (_dialogue) _dialogue->LeadsOn = _idx + 1 == _infoList.size();
    if (view_) view_->PointAt(target);
}
void kzTutoBase::MoveToRow(engine::RecyclingList& list, int index) {
    list.MoveTo(index);
    SceneObject* row = list.RowOf(index);
    if (!row) Fail("the list has no row " + std::to_string(index));
    MoveToObject(*row);
}

SceneObject& kzTutoBase::Screen(const StepInfo& info) {
    SceneObject* screen = UIManager::GetUI(info.param1);
    if (!screen) Fail(info.param1 + " is not open");
    return *screen;
}
UI::UIGame& kzTutoBase::BattleScreen() {
    UI::UIGame* screen = UI::UIGame::Present();
    if (!screen) Fail("there is no battle screen");
    return *screen;
}
void kzTutoBase::Fail(const std::string& problem) { throw std::runtime_error(problem); }

}  // namespace Kazven
