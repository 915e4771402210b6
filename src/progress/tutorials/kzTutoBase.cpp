#include "progress/tutorials/kzTutoBase.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "battle/core/GameManager.h"
#include "battle/core/SaveSchedule.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/data/Texts.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/ui/Button.h"
#include "engine/ui/Cutout.h"
#include "foundation/EnumHelper.h"
#include "progress/tutorials/TutorialsData.h"
#include "screens/battle/hud/UIGame.h"
#include "screens/menus/UIDialogue.h"
#include "ui/ShortcutManager.h"
#include "ui/widgets/Locker.h"

namespace Kazven {

using engine::SceneObject;
using engine::Vec2;

ENGINE_COMPONENT(kzTutoBase);

namespace {

constexpr double LongestWait = 15;                 // seconds
constexpr float RingMargin = 16, FingerGap = 12;   // reference pixels
constexpr float HoleMargin = 10, HoleTime = 0.2f;  // reference pixels, seconds until the hole has closed in
constexpr float SheetMargin = 24;                  // to the edges of the screen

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

std::vector<std::string> Names(const std::string& list) {
    std::vector<std::string> names;
    for (size_t from = 0; from < list.size();) {
        size_t end = std::min(list.find(';', from), list.size());
        if (end > from) names.push_back(list.substr(from, end - from));
        from = end + 1;
    }
    return names;
}

}  // namespace

kzTutoBase::kzTutoBase() {
    Offer("SelectObject", [this](const StepInfo& info) { SelectObject(info); });
    Offer("SelectLocker", [this](const StepInfo& info) { SelectLocker(info); });
}
void kzTutoBase::Describe(engine::Fields& f) {
    f("Dimmer", Dimmer)("Pointer", Pointer)("Ring", Ring)("FingerDown", FingerDown)("FingerUp", FingerUp)(
        "Sheet", Sheet)
        .Operation("OnClickNext", &kzTutoBase::OnClickNext);
}

// --- from step to step

void kzTutoBase::Init(const Data::ContentsTutorialGroupInfo& group) {
    back_ = engine::GateGuard(engine::Gate::Back);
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
    if (Pointer) Pointer->SetActive(false);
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
    _dialogue->Play(*line);
    PlaceSheet({});
}

void kzTutoBase::OnClickNext() {
    if (_blockNext) return;
    if (_curInfo && _curInfo->dialogKey != 0 && _dialogue)
        _dialogue->HandleBtnNext();
    else
        NextStep();
}
void kzTutoBase::NextStep() { Jump(1); }
void kzTutoBase::Jump(int steps) {
    _idx += static_cast<size_t>(steps);
    SetInfo();
}
void kzTutoBase::DoneTuto() { engine::Destroy(Owner()); }

// --- moves

void kzTutoBase::OfferGoto(const std::string& name, EContents contents) {
    Offer(name, [this, contents](const StepInfo&) {
        if (!ShortcutManager::GotoContents(contents, {}, true, true))
            Fail("cannot open " + engine::EnumName(contents));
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

void kzTutoBase::WaitAndNext(std::function<bool()> condition) {
    _blockNext = true;
    waiting_ = StartRoutine(Wait(std::move(condition), LongestWait));
}
void kzTutoBase::WaitAndNext(double seconds) {
    _blockNext = true;
    waiting_ = StartRoutine(Wait([] { return false; }, seconds));
}
void kzTutoBase::MoveOnSoon() { WaitAndNext(0.05); }

engine::Task<> kzTutoBase::Wait(std::function<bool()> condition, double longest) {
    double end = engine::Time::SinceStart() + longest;
    co_await engine::Until([&] { return condition() || engine::Time::SinceStart() >= end; });
    // The next step ends this routine.
    _blockNext = false;
    NextStep();
}

UI::UIGame& kzTutoBase::BattleScreen() {
    const auto& screen = GameManager::Instance()->RefUIGame;
    if (!screen) Fail("there is no battle screen");
    return *screen;
}
void kzTutoBase::Fail(const std::string& problem) { throw std::runtime_error(problem); }

void kzTutoBase::SelectObject(const StepInfo& info) {
    SceneObject* found = nullptr;
    for (const std::string& name : Names(info.param1))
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

// --- what is pointed at

void kzTutoBase::MoveToObject(SceneObject& target) {
    target_ = target;
    shownAt_ = engine::Time::SinceStart();
    if (Dimmer) Dimmer->Hole = target;
    if (Pointer) {
        Pointer->SetActive(true);
        Pointer->SetAsLastSibling();
    }
    if (_dialogue) _dialogue->Owner().SetAsLastSibling();
    Follow();
}

void kzTutoBase::LateUpdate() {
    const SaveSchedule* saving = SaveSchedule::Existing();
    // What tells of it lies below the tour.
    if (saving && (saving->NetWorkDisConnect || saving->FORCE_EXIT || saving->DUPLICATE_LOGIN))
        return DoneTuto();
    Follow();
}

void kzTutoBase::Follow() const {
    if (!target_ || !target_->GetRect() || !GetRect() || !Pointer || !Pointer->IsActive()) return;
    engine::Rect world = target_->GetRect()->WorldRect();
    Vec2 low = GetTransform().LocalPoint(world.Min()), high = GetTransform().LocalPoint(world.Max());
    Vec2 size = high - low, middle = (low + high) * 0.5f;
    Pointer->GetRect()->SetLocalPosition(engine::Vec3(middle));

    auto opened = std::min(static_cast<float>(engine::Time::SinceStart() - shownAt_) / HoleTime, 1.0f);
    if (Dimmer) Dimmer->Margin = HoleMargin + (1 - opened) * std::max(size.x, size.y);
    if (Ring) Ring->GetRect()->SetSize(size + Vec2{RingMargin, RingMargin} * 2);
    float reach = size.y / 2 + RingMargin + FingerGap;
    bool fromBelow = middle.y + reach + (FingerDown ? FingerDown->GetRect()->Size().y : 0) >
                     GetRect()->LocalRect().Max().y;
    auto place = [&](const engine::Ref<SceneObject>& finger, bool shown, float side) {
        if (!finger) return;
        finger->SetActive(shown);
        finger->GetRect()->SetAnchoredPosition({0, side * (reach + finger->GetRect()->Size().y / 2)});
    };
    place(FingerDown, !fromBelow, 1);
    place(FingerUp, fromBelow, -1);
    PlaceSheet(middle);
}

// The table tells where the sheet lies from what is pointed at; it never leaves the screen.
void kzTutoBase::PlaceSheet(Vec2 middle) const {
    if (!Sheet || !Sheet->IsActive() || !_curInfo || !GetRect()) return;
    engine::Rect screen = GetRect()->LocalRect();
    Vec2 half = Sheet->GetRect()->Size() * 0.5f + Vec2{SheetMargin, SheetMargin};
    Vec2 wanted = middle + _curInfo->dialogPos;
    Vec2 low = screen.Min() + half, high = screen.Max() - half;
    Vec2 place{std::clamp(wanted.x, low.x, high.x), std::clamp(wanted.y, low.y, high.y)};
    Sheet->GetRect()->SetLocalPosition(engine::Vec3(place));
}

}  // namespace Kazven
