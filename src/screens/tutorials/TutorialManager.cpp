#include "screens/tutorials/TutorialManager.h"

#include <algorithm>
#include <map>

#include "battle/core/GameManager.h"
#include "battle/hud/CharacterSkillBtn.h"
#include "battle/hud/CharacterSkillPlate.h"
#include "combatants/skills/IActiveSkill.h"
#include "combatants/units/CharacterBehaviour.h"
#include "data/framework/ResHelper.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/SettingData.h"
#include "data/stages/StagesData.h"
#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/InputGates.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/IngameUtil.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "screens/battle/UIGame.h"
#include "screens/tutorials/AchiveFloatingBtn.h"
#include "screens/tutorials/TutorialFloatingBtn.h"
#include "screens/tutorials/TutorialsData.h"
#include "screens/tutorials/UIDialogue.h"
#include "screens/tutorials/kzTutoBase.h"
#include "ui/Toasts.h"
#include "ui/UIManager.h"

namespace Kazven {

using namespace Data;

ENGINE_COMPONENT(TutorialManager);

namespace {

constexpr int FirstStepWithRedDots = 51;
constexpr double TimeToWatch = 25;  // seconds of the fight between two tours; with bosses, up to a minute

// A copy of a template of the scene, below a layer.
template <class T>
T* Make(const engine::Ref<engine::SceneObject>& prefab, const engine::Ref<engine::SceneObject>& layer) {
    if (!prefab || !layer) return nullptr;
    return engine::Instantiate(*prefab, layer.get()).template GetComponent<T>();
}

// The screen on top is the one that a tour is about, or one that its steps know.
bool IsAboutTopScreen(const ContentsTutorialGroupInfo& tour) {
    const UI::KazvenUI* top = UIManager::Instance()->Stack.Peek();
    if (!top || !UIManager::IsExistUI(tour.existUIName)) return false;
    std::string_view name = top->Owner().OriginalName();
    return name == tour.existUIName ||
           std::ranges::any_of(TutorialsData::Instance()->GetContentsTutoInfoList(tour.type),
                               [&](const auto& step) { return step->param2 == name; });
}

const Ingame::IActiveSkill* FirstSkill() {
    const auto& screen = GameManager::Instance()->RefUIGame;
    if (!screen || !screen->RefCharacterSkillPlate) return nullptr;
    const auto& buttons = screen->RefCharacterSkillPlate->characterSkillBtnList;
    return buttons.empty() ? nullptr : buttons.front()->GetSkill().get();
}
// Nobody is called away from a boss. What a tour of the fight speaks of is there: the boss, or a skill to cast.
bool SuitsFight(const ContentsTutorialGroupInfo& tour) {
    bool isBossThere = StagesData::Instance()->ChallengeStage;
    if (isBossThere != (tour.type == EContentsTutoType::ChallengeBoss)) return false;
    return tour.type != EContentsTutoType::PetSkill || (FirstSkill() && !SettingData::AutoSkill());
}
// Whoever has done by himself what a tour leads to needs none. Those that bring a gift come all the same.
bool IsKnown(const ContentsTutorialGroupInfo& tour) {
    static const std::map<EContentsTutoType, EBehaviour> Deeds{
        {EContentsTutoType::WitchStaff, EBehaviour::staff_lv_up},
        {EContentsTutoType::WitchBook, EBehaviour::book_lv_up},
        {EContentsTutoType::PetSkill, EBehaviour::use_skill},
        {EContentsTutoType::Tower, EBehaviour::play_tower},
        {EContentsTutoType::GoldDungeon, EBehaviour::play_gold_dg},
        {EContentsTutoType::ExpDungeon, EBehaviour::play_exp_dg},
        {EContentsTutoType::AttrDungeon, EBehaviour::play_attr},
        {EContentsTutoType::PetGrowth, EBehaviour::pet_growth_up},
        {EContentsTutoType::Expedition, EBehaviour::start_expedition},
        {EContentsTutoType::Lab_Research, EBehaviour::end_lab_research},
        {EContentsTutoType::PetPotential, EBehaviour::pet_potential_roll},
        {EContentsTutoType::TimeAttack, EBehaviour::play_timeattack},
    };
    auto deed = Deeds.find(tour.type);
    return deed != Deeds.end() && BehaviourTracker::Get(deed->second) > 0;
}
// A tour that ends at the price of a level waits until the best staff or book can have one.
bool IsPayable(const ContentsTutorialGroupInfo& tour) {
    const bool isStaff = tour.type == EContentsTutoType::WitchStaffLevelup;
    if (!isStaff && tour.type != EContentsTutoType::WitchBookLevelup) return true;
    auto best =
        EquipmentsData::Instance()->GetHighEquipment(isStaff ? EEquipmentType::Staff : EEquipmentType::Book);
    return best && best->AvailableLevelup(false);
}
// Soon; until then no other takes its place.
bool IsReady(const ContentsTutorialGroupInfo& tour) {
    return tour.type != EContentsTutoType::PetSkill || FirstSkill()->cCool <= 0;
}

void CheckButtonLock() {
    if (const auto& screen = GameManager::Instance()->RefUIGame) screen->CheckButtonLock();
}

}  // namespace

void TutorialManager::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("DialoguePrefab", DialoguePrefab)("FloatingBtnPrefab", FloatingBtnPrefab)("AchiveFloatingBtnPrefab",
                                                                                AchiveFloatingBtnPrefab)(
        "TutorialDoneFloatingPrefab", TutorialDoneFloatingPrefab)("LayerTutorial", LayerTutorial)(
        "LayerDialog", LayerDialog)("LayerDone", LayerDone);
}

engine::Task<> TutorialManager::Initialize() {
    CheckButtonLock();
    co_return;
}
void TutorialManager::StartTutorial() {
    // The last time may have ended while these waited.
    for (EBehaviour reason : {EBehaviour::condition_summon_staff, EBehaviour::condition_summon_book,
                              EBehaviour::condition_collection})
        TutorialsData::CheckContentsTuto(reason);
    if (!TutorialsData::Instance()->IsDoneTutorial())
        TutorialsData::Instance()->SetTutorialInfo();
    else if (TutorialManager* self = Existing())
        self->StartAchiveFloating();
}

// --- the guide

void TutorialManager::DoStep() {
    const TutorialsData& data = *TutorialsData::Instance();
    if (data.IsDoneTutorial()) {
        mCurrStepInfo = nullptr;
        if (isPlayingDialogue_) ReleaseDialogue();
        return CompleteTutorial();
    }
    mCurrStepInfo = data.mBasicTutorialList[static_cast<size_t>(data.TutorialProgressInstance->CurrTutoStep)];
    if (!mFloatingBtn) mFloatingBtn = Make<UI::TutorialFloatingBtn>(FloatingBtnPrefab, LayerTutorial);
    if (mFloatingBtn) mFloatingBtn->SetInfo(mCurrStepInfo);
    RefreshProgressUI(false);
    CheckButtonLock();
}

void TutorialManager::RefreshProgressUI(bool showToast) {
    if (!mFloatingBtn || !mCurrStepInfo) return;
    const TutorialsData& data = *TutorialsData::Instance();
    mFloatingBtn->SetCount(data.TutorialProgressInstance->CurrProgress, mCurrStepInfo->questValue);
    if (!data.CheckClearCurrTuto(mCurrStepInfo.get())) return;
    mFloatingBtn->AchieveGoal();
    if (showToast) ShowTutorialDone(UI::ETutorialDoneFloatingType::Guide);
}

void TutorialManager::CompleteTutorial() {
    engine::Destroy(mFloatingBtn ? &mFloatingBtn->Owner() : nullptr);
    engine::Destroy(_tutoDoneFloating ? &_tutoDoneFloating->Owner() : nullptr);
    StartAchiveFloating();
}

bool TutorialManager::IsViewRedPointCondition() {
    const TutorialsData* data = TutorialsData::Existing();
    const TutorialStepInfo* step = data ? data->CurrentStep() : nullptr;
    return !step || step->step >= FirstStepWithRedDots;
}

void TutorialManager::ShowTutorialDone(UI::ETutorialDoneFloatingType type) {
    if (!_tutoDoneFloating)
        _tutoDoneFloating = Make<UI::kzTutorialDoneFloating>(TutorialDoneFloatingPrefab, LayerDone);
    if (_tutoDoneFloating) _tutoDoneFloating->Show(type);
}

// --- the followed quest

void TutorialManager::StartAchiveFloating() {
    if (!mAchiveFloatingBtn)
        mAchiveFloatingBtn = Make<UI::AchiveFloatingBtn>(AchiveFloatingBtnPrefab, LayerTutorial);
    if (mAchiveFloatingBtn) mAchiveFloatingBtn->Initialize();
}
void TutorialManager::InitAchiveFloating() {
    if (Existing() && Existing()->mAchiveFloatingBtn) Existing()->mAchiveFloatingBtn->Initialize();
}
void TutorialManager::AddAchiveFloatingCompleteQuest(const std::shared_ptr<Quest>& quest) {
    if (Existing() && Existing()->mAchiveFloatingBtn) Existing()->mAchiveFloatingBtn->AddClearQuest(quest);
}
void TutorialManager::RemoveAchiveFloatingCompleteQuest(const std::shared_ptr<Quest>& quest) {
    if (Existing() && Existing()->mAchiveFloatingBtn) Existing()->mAchiveFloatingBtn->RemoveClearQuest(quest);
}
void TutorialManager::CompleteAchiveFloating() {
    engine::Destroy(mAchiveFloatingBtn ? &mAchiveFloatingBtn->Owner() : nullptr);
}

void TutorialManager::SetActiveFloatingBtn(bool b) {
    const TutorialManager* self = Existing();
    if (self && self->mFloatingBtn) self->mFloatingBtn->SetActive(b);
    if (self && self->mAchiveFloatingBtn) self->mAchiveFloatingBtn->SetActive(b);
}
void TutorialManager::LanguageRefresh() {
    if (mFloatingBtn && mCurrStepInfo) mFloatingBtn->SetInfo(mCurrStepInfo);
    InitAchiveFloating();
}
void TutorialManager::SetClearTuto() {
    if (!mCurrStepInfo) return;
    TutorialsData::Instance()->TutorialProgressInstance->CurrProgress = mCurrStepInfo->questValue;
    RefreshProgressUI(false);
    UIManager::ShowToast("setting clear");
}

// --- dialogues

void TutorialManager::PlayDialog(Lines lines, bool isUIDialog) {
    mCustomDialogList = std::move(lines);
    mCustomDialogIdx = 0;
    isUIDialog_ = isUIDialog;
    ShowDialogLine();
}
void TutorialManager::ShowDialogLine() {
    if (mCustomDialogIdx >= mCustomDialogList.size()) return ReleaseDialogue();
    if (!mUIDialogue) {
        mUIDialogue = isUIDialog_ ? UIManager::Open<UI::UIDialogue>("UIDialogue", UI::EUIOpenType::POPUP)
                                  : Make<UI::UIDialogue>(DialoguePrefab, LayerDialog);
        if (!mUIDialogue) return ReleaseDialogue();
        IngameUtil::EnableMainCamera(false);
        mUIDialogue->SetBtnSkip(false);
        mUIDialogue->ReplaceListenerBtnNext([this] { NextDialog(); });
    }
    isPlayingDialogue_ = true;
    mUIDialogue->Play(*mCustomDialogList[mCustomDialogIdx]);
}
void TutorialManager::NextDialog() {
    ++mCustomDialogIdx;
    ShowDialogLine();
}
void TutorialManager::ReleaseDialogue() {
    if (mUIDialogue) {
        if (isUIDialog_)
            UIManager::Close();
        else
            engine::Destroy(mUIDialogue->Owner());
        mUIDialogue = nullptr;
        IngameUtil::EnableMainCamera(true);
    }
    if (!std::exchange(isPlayingDialogue_, false)) return;
    GameManager& game = *GameManager::Instance();
    game.SetDragonStateAll(Ingame::EDragonState::Attack);
    game.SetDragonFiringAll(true);
    game.SetMonsterFiringAll(true);
}

// --- tours

bool TutorialManager::IsPlayingContentsTuto() {
    return Existing() && (Existing()->tour_ || Existing()->loading_.IsRunning());
}

void TutorialManager::AddContentsTutoQueue(Tour group) {
    // One whose template is not there would be played and paid for nothing.
    if (!engine::Get<engine::Catalogue>().Find(group->prefabKey)) return;
    if (std::ranges::any_of(waiting_, [&](const Tour& tour) { return tour->type == group->type; })) return;
    // What the guide asks for now comes first.
    bool isGoal = group->conditionType == EBehaviour::tutorial_step;
    waiting_.insert(isGoal ? waiting_.begin() : waiting_.end(), std::move(group));
    if (!queue_) queue_ = StartRoutine(C_ContentsTutoQueue());
}
engine::Task<> TutorialManager::C_ContentsTutoQueue() {
    const GameManager& game = *GameManager::Instance();
    double watched = TimeToWatch;  // since a tour has called the player away
    bool callsAway = false;        // a boss is something to watch, and doesn't wait
    auto mayStart = [&](const Tour& tour) {
        if (tour->isExistUI)
            return IsAboutTopScreen(*tour) && !UIManager::ExistUrgentMessage() && IsPayable(*tour);
        bool isTime = watched >= TimeToWatch || tour->type == EContentsTutoType::ChallengeBoss;
        return isTime && game.CheckStartStage() && !UIManager::IsCovered() && SuitsFight(*tour);
    };
    co_await engine::RealSeconds(1);
    while (!waiting_.empty() || IsPlayingContentsTuto() || watched < TimeToWatch) {
        if (tour_ && callsAway)
            watched = 0;
        else if (!UIManager::ExistStackUI())
            watched += engine::Time::Delta();
        std::erase_if(waiting_, [](const Tour& tour) { return IsKnown(*tour); });
        auto next = std::ranges::find_if(waiting_, mayStart);
        if (next != waiting_.end() && IsReady(**next) && game.Popups.empty() && !game.isReserveUI() &&
            !game.isContentsBlock() && !game.SleepMode && !IsPlayingContentsTuto()) {
            Tour tour = *next;
            waiting_.erase(next);
            callsAway = tour->type != EContentsTutoType::ChallengeBoss;
            // A player who has been faster needs it later, if at all: it is lined up again.
            if (TutorialsData::MeetsCondition(*tour)) OpenContentsTuto(std::move(tour));
        }
        co_await engine::NextFrame();
    }
}

void TutorialManager::OpenContentsTuto(Tour group) {
    if (!IsPlayingContentsTuto()) loading_ = StartRoutine(LoadTour(std::move(group)));
}
engine::Task<> TutorialManager::LoadTour(Tour group) {
    // Nobody touches anything until the tour stands; then it holds the gates itself.
    engine::GateGuard back(engine::Gate::Back), touches(engine::Gate::Touches);
    ItemsData::Instance()->AcquireReward(group->rewardList, eItemLogResult::I_CONTENTS_TUTO_REWARD, true,
                                         Caps::Apply);
    TutorialsData::Instance()->DoneContentsTuto(group->type);
    GameManager::ForceSave();
    engine::SceneObject* object =
        co_await AssetCatalogManager::InstantiateAsync(group->prefabKey, LayerDialog);
    tour_ = object ? object->GetComponent<kzTutoBase>() : nullptr;
    if (tour_) {
        tour_->Init(*group);
    } else {
        engine::Log::Error("TutorialManager", "no tour in the template " + group->prefabKey);
        engine::Destroy(object);
    }
}

}  // namespace Kazven
